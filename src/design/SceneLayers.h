#pragma once

namespace game {

/// Names the scene layers, which culling masks and raycasts use. Called once, before the first template is
/// instantiated; tests that need a layer call it too.
void NameSceneLayers();

}  // namespace game
