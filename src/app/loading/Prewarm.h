#pragma once

#include "design/Namespace.h"
#include "platform/scene/Routine.h"

namespace platform {
class SceneObject;
}

namespace game {

/// Does behind the loading screen what would otherwise stall a frame of play: it has the driver compile the
/// scene's shader variants, allocates the render textures of model previews, and rasterises the sprites and
/// glyphs of closed dialogs. A routine of the scene's root. Takes a few frames, and does nothing in a run
/// that is not drawn.
///
/// Materials that no object has when a scene starts, such as those of effects, belong in the template
/// "rendering/Prewarm".
Routine Prewarm(SceneObject* scene);

}  // namespace game
