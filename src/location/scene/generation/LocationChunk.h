#pragma once

#include "design/Namespace.h"
#include "platform/render/Mesh.h"
#include "platform/scene/SceneObject.h"

#include <map>

namespace platform {
class MeshRenderer;
}

namespace game {

/// One square of the ground with what stands on it. Owned by LocationTerrain.
struct LocationChunk {
    Vector3 Center() const { return Obj->Position(); }

    /// The batch of one resource or bush kind, created at the first call: the objects are its children, and
    /// its renderer draws all of them in one draw call.
    MeshRenderer& ResourcesChunk(const std::string& kind, std::string_view layer);
    /// Merges the batch again, leaving out what has been gathered. Nothing happens when there is none.
    void CombineResourceChunk(std::string_view kind) const;
    /// Moves the blades whose tips are in a rectangle of world (x, z) below the ground (`flex`) or back up.
    void FlexGrass(const Rect& zone, bool flex) const;

    Handle<SceneObject> Obj;
    int X = 0, Z = 0;
    /// Scenery outside the playable area.
    bool IsBorder = false;
    /// In the outermost playable ring.
    bool IsFrontier = false;
    std::map<std::string, Handle<MeshRenderer>, std::less<>> ResourcesChunks{};
    /// Null in a grassless zone.
    MeshPtr GrassMesh{};
};

}  // namespace game
