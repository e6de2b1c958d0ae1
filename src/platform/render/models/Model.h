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

/// What a bone becomes when its figure falls: a capsule from its joint to `end`, along one of its own axes,
/// held by the nearest limb above it.
struct RagdollLimb {
    int bone = -1;
    Vector3 end{0, 0.3f, 0};
    float radius = 0.08f;
    float mass = 5;
    // How far it turns from its rest, in degrees about its own axes.
    Vector3 minAngles{0, 0, 0};
    Vector3 maxAngles{0, 0, 0};
};

/// What one file of content/models holds: shapes by name, and for what moves its bones and movements.
/// Everybody who loads the same path gets the same model. ModelReader tells how the files are written.
struct Model {
    std::map<std::string, MeshPtr, std::less<>> meshes;
    std::string mainMesh;  ///< the last mesh of the file: parts stand before what they make up
    Skeleton skeleton;
    std::vector<RagdollLimb> ragdoll;
    std::vector<AnimationClip> clips;

    /// "animals/deer" is content/models/animals/deer.model. A missing file gives none and a warning; a broken
    /// one is an error that names file and line.
    static std::shared_ptr<const Model> Load(std::string_view path);
    /// One mesh of a model: "people/person:boots"; without a name, the whole.
    static MeshPtr LoadMesh(std::string_view path);

    const AnimationClip* FindClip(std::string_view name) const;
};

using ModelPtr = std::shared_ptr<const Model>;

/// In templates a model is named by its path, a mesh as LoadMesh takes it.
void ReadField(const Fields& fields, const JsonValue& value, ModelPtr& member);
void ReadField(const Fields& fields, const JsonValue& value, MeshPtr& member);

}  // namespace platform
