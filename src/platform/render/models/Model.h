#pragma once

#include "platform/render/Mesh.h"
#include "platform/render/models/AnimationClip.h"
#include "platform/render/models/Skeleton.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Fields;
class JsonValue;

/// A bone's ragdoll capsule, from its joint to `end` along a local axis, jointed to the nearest limb above
/// it.
struct RagdollLimb {
    int bone = -1;
    Vector3 end{0, 0.3f, 0};
    float radius = 0.08f;
    float mass = 5;
    // Joint limits in degrees from the rest pose.
    Vector3 minAngles{0, 0, 0};
    Vector3 maxAngles{0, 0, 0};
};

/// The contents of a .model file (format: ModelReader): named meshes, skeleton, ragdoll and clips. Cached and
/// shared.
struct Model {
    std::map<std::string, MeshPtr, std::less<>> meshes;
    std::string mainMesh;  ///< the last mesh of the file
    Skeleton skeleton;
    std::vector<RagdollLimb> ragdoll;
    std::vector<AnimationClip> clips;

    /// "animals/deer" loads content/models/animals/deer.model. A missing file warns and returns null; a
    /// malformed one throws with file and line.
    static std::shared_ptr<const Model> Load(std::string_view path);
    /// "people/person:boots" names one mesh; without a name, the main mesh.
    static MeshPtr LoadMesh(std::string_view path);

    const AnimationClip* FindClip(std::string_view name) const;
};

using ModelPtr = std::shared_ptr<const Model>;

/// In templates a model is named by its path, a mesh as LoadMesh takes it.
void ReadField(const Fields& fields, const JsonValue& value, ModelPtr& member);
void ReadField(const Fields& fields, const JsonValue& value, MeshPtr& member);

}  // namespace platform
