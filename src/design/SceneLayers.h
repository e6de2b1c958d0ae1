#pragma once

namespace game {

/// Names the layers that the game's objects lie on: cameras choose by them what they see, rays what stops
/// them. Once, before the first template is made; tests of whatever asks for a layer call it too.
void NameSceneLayers();

}  // namespace game
