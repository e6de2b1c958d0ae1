/*
 * Times two loads on a world: a settled frame of 2000 objects with one small callback each, and a
 * herd of 10,000 objects with five components each, made from a template and destroyed again.
 */
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

#include <filesystem>
#include <fstream>

namespace platform {
namespace {

struct Runner : Component {
    void Read(Fields& fields) override {
        fields.Get("speed", speed);
        fields.Get("target", target);
    }
    void OnFrame() override { distance += speed * static_cast<float>(Time().delta); }
    float speed = 1;
    float distance = 0;
    Handle<SceneObject> target;
};

/// Nothing happens but the callback that each object has.
void WorldIdleFrame(benchmark::State& state) {
    World world;
    for (int i = 0; i < 2000; ++i) world.Make("runner")->Add<Runner>();
    // Starts the components and sorts them into the callback lists before the timing begins, so
    // the loop sees settled frames.
    world.Frame(0.03);
    for (auto _ : state) world.Frame(0.03);
    bench::Target::Time(state, 0.2);
}
BENCHMARK(WorldIdleFrame)->Unit(benchmark::kMillisecond);

/// A herd comes out of one file and goes again.
void TemplateMakeAndDestroy(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "template-bench";
    std::filesystem::create_directories(folder / "templates");
    std::ofstream(folder / "templates/Deer.json") << R"({ "name": "Deer", "Runner": { "speed": 3 },
        "Runner#2": { "speed": 2, "target": "." }, "Runner#3": {}, "Runner#4": {}, "Runner#5": {} })";
    const auto before = Resources::Root();
    // The root is shared by the whole process, so the old one is put back at the end.
    Resources::SetRoot(folder);
    // The template refers to the component by its name, so the type has to be registered before
    // the first Make.
    ComponentTypes::All().Add<Runner>();
    World world;
    std::vector<SceneObject*> herd;
    for (auto _ : state) {
        for (int i = 0; i < 10'000; ++i) herd.push_back(Template::Make(world, "Deer"));
        world.Frame(0.03);
        for (SceneObject* deer : herd) deer->Destroy();
        // Destroy leaves the memory to the end of a frame, so this second frame brings the freeing
        // into the measured time.
        world.Frame(0.03);
        herd.clear();
    }
    Resources::SetRoot(before);
    std::filesystem::remove_all(folder);
    bench::Target::Time(state, 30);
}
BENCHMARK(TemplateMakeAndDestroy)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
