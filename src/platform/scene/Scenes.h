#pragma once

#include "platform/base/Life.h"
#include "platform/scene/Routine.h"
#include "platform/scene/SceneObject.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

/// The scenes of one world: `world.Single<Scenes>()`. Each is a file of `content/scenes/` that is loaded next
/// to what is there already.
///
/// Nothing happens in the frame of the call, and an operation is done in the frame after its work at the
/// earliest: at least one whole frame lies between leaving one place and entering the next.
class Scenes : public Tracked {
 public:
    explicit Scenes(World& world);

    std::shared_ptr<Operation> Load(std::string name);
    std::shared_ptr<Operation> Unload(std::string name);
    /// Lets go of templates, pictures and sounds that nothing uses any more.
    std::shared_ptr<Operation> ReleaseUnused();

    /// The topmost object of a loaded scene; none otherwise.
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
