/*
 * Queues scene loads, unloads and resource releases and carries them out in the world's input
 * step, in the order of the requests. Each request becomes a Work that Step advances by one stage
 * per call, while the caller polls the returned Operation. Loaded roots are remembered by name,
 * and an entry whose root has been destroyed counts as absent.
 */
#include "platform/scene/Scenes.h"

#include "platform/base/Event.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

/// Waits one frame, works in the next, is done in the one after.
struct Scenes::Work : Operation {
    enum class Stage { Asked, Worked, Done };

    explicit Work(std::function<void()> toRun) : run(std::move(toRun)) {}
    bool IsDone() const override { return stage == Stage::Done; }
    // The stages 0, 1 and 2 give 0, 0.5 and 1.
    float Progress() const override { return static_cast<float>(stage) / 2; }

    std::function<void()> run;
    Stage stage = Stage::Asked;
};

Scenes::Scenes(World& world) : _world(world) {
    // The step captures this object, which must therefore stay alive as long as the world runs its
    // steps.
    world.AddStep(Stage::Input, [this] { Step(); });
}

std::shared_ptr<Operation> Scenes::Add(std::function<void()> run) {
    return _work.emplace_back(std::make_shared<Work>(std::move(run)));
}

void Scenes::Step() {
    // A copy, because the work may queue more and reallocate the list. What it adds starts with
    // the next step.
    const std::vector<std::shared_ptr<Work>> present = _work;
    for (const auto& work : present) {
        if (work->stage == Work::Stage::Asked) {
            Guarded("a scene operation", work->run);
            // Advances even if the work threw, so that whoever waits for it is not left waiting.
            work->stage = Work::Stage::Worked;
        } else {
            work->stage = Work::Stage::Done;
        }
    }
    std::erase_if(_work, [](const auto& work) { return work->IsDone(); });
}

std::shared_ptr<Operation> Scenes::Load(std::string name) {
    return Add([this, name = std::move(name)] {
        if (SceneObject* root = Template::MakeScene(_world, name)) _scenes.emplace_back(name, root);
    });
}

std::shared_ptr<Operation> Scenes::Unload(std::string name) {
    return Add([this, name = std::move(name)] {
        if (SceneObject* root = Find(name)) root->Destroy();
        // Also drops the entries of scenes whose root was destroyed in another way.
        std::erase_if(_scenes, [](const auto& scene) { return !scene.second; });
    });
}

std::shared_ptr<Operation> Scenes::ReleaseUnused() { return Add(&Resources::ReleaseUnused); }

SceneObject* Scenes::Find(std::string_view name) const {
    // If a scene was loaded twice, the oldest living one is found, so each Unload removes one of
    // them.
    const auto it =
        std::ranges::find_if(_scenes, [&](const auto& scene) { return scene.first == name && scene.second; });
    return it == _scenes.end() ? nullptr : it->second.Get();
}

}  // namespace platform
