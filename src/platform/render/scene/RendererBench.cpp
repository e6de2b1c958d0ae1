/*
 * Measures how much processor time the main thread spends on rendering one camera over a crowded
 * scene. The set-up builds the scene and runs one whole frame; the loop then moves the characters
 * and renders, adding up only the time of the render call less the driver's part. The average is
 * held against a limit of 1 ms.
 */
#include "platform/base/random/Random.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

namespace platform {
namespace {

/// Main-thread cost of one camera, without the driver's share, for 1,000 props of eight kinds and 25
/// characters in view. Shadows and reflections each add about one more camera.
void RendererFullLocation(benchmark::State& state) {
    // The renderer draws nothing without a window. Declared before the world, it is also destroyed
    // after it.
    Window window("bench", 320, 180);
    World world;
    // The fixed seed gives the same sequence of positions in each run, which keeps results
    // comparable.
    Random random(1);
    const auto material = std::make_shared<Material>("Vornk/Surface");
    const char* kinds[] = {"nature/birch", "nature/spruce",    "nature/boulder", "nature/thicket",
                           "things/fence", "nature/dead_tree", "things/crate",   "things/chest"};
    const auto place = [&](SceneObject* object) {
        object->SetPosition({random.Float(-12, 12), 0, random.Float(-12, 12)});
    };
    for (int i = 0; i < 1000; ++i) {
        auto* thing = world.Make("Thing")->Add<MeshRenderer>();
        thing->SetMesh(Model::LoadMesh(kinds[i % 8]));
        thing->SetSharedMaterial(material);
        place(thing->Object());
    }
    std::vector<SceneObject*> characters;
    for (int i = 0; i < 25; ++i) {
        auto* character = world.Make("Character")->Add<SkinnedMeshRenderer>();
        character->SetModel(*Model::Load("people/person"));
        character->SetSharedMaterial(material);
        characters.push_back(character->Object());
    }
    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->Object()->SetEuler({50, 0, 0});
    // Moving 30 units back along its own forward axis aims the camera at the origin, around which
    // everything is placed.
    camera->Object()->SetPosition(camera->Object()->Forward() * -30.0f);
    // One frame before the loop keeps first-time work out of the measurement, and taking the
    // statistics discards what the set-up added to them.
    world.Frame(0.03);
    TakeDrawStats();

    double own = 0;
    for (auto _ : state) {
        for (SceneObject* character : characters) place(character);
        // The clock starts after the characters are placed, so moving them is not part of the sum,
        // though it is part of the time that the benchmark library reports.
        const double start = ThreadSeconds();
        camera->Render();
        own += ThreadSeconds() - start - TakeDrawStats().driverSeconds;
    }
    // Seconds become milliseconds per iteration: 0.5 s over 1,000 iterations is 0.5 ms.
    bench::Target::AtMost(state, own * 1000 / double(state.iterations()), 1);
}
BENCHMARK(RendererFullLocation)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
