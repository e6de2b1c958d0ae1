#pragma once

#include "platform/base/Life.h"
#include "platform/scene/Routine.h"
#include "platform/scene/SceneObject.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

/// Additive loading of the files in `content/scenes/`: `world.Single<Scenes>()`.
///
/// An operation runs in the frame after the call and completes in the one after that, so at least one whole
/// frame lies between unloading one location and loading the next.
class Scenes : public Tracked {
 public:
    explicit Scenes(World& world);

    std::shared_ptr<Operation> Load(std::string name);
    std::shared_ptr<Operation> Unload(std::string name);
    /// Evicts unused templates, textures and sounds from the caches.
    std::shared_ptr<Operation> ReleaseUnused();

    /// The root object of a loaded scene, or null.
    SceneObject* Find(std::string_view name) const;

 private:
    struct Work;
    std::shared_ptr<Operation> Add(std::function<void()> run);
    void Step();

    World& _world;
    std::vector<std::shared_ptr<Work>> _work;
    std::vector<std::pair<std::string, Handle<SceneObject>>> _scenes;
};

}  // namespace platform
