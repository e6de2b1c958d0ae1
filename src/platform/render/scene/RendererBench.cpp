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

/// A thousand things of eight kinds and 25 figures, all in view: what the main thread does for a camera
/// besides the driver's own work. Shadows and reflections come on top, each like one more camera.
void RendererFullPlace(benchmark::State& state) {
    Window context("bench", 320, 180);
    World world;
    Random random(1);
    const auto material = std::make_shared<Material>("Vornk/Surface");
    const char* kinds[] = {"nature/birch", "nature/spruce", "nature/rock",  "nature/bush",
                           "things/fence", "nature/log",    "nature/stump", "things/chest"};
    const auto place = [&](SceneObject* object) {
        object->SetPosition({random.Float(-12, 12), 0, random.Float(-12, 12)});
    };
    for (int i = 0; i < 1000; ++i) {
        auto* thing = world.Make("Thing")->Add<MeshRenderer>();
        thing->SetMesh(Model::LoadMesh(kinds[i % 8]));
        thing->SetSharedMaterial(material);
        place(thing->Object());
    }
    std::vector<SceneObject*> figures;
    for (int i = 0; i < 25; ++i) {
        auto* figure = world.Make("Figure")->Add<SkinnedMeshRenderer>();
        figure->SetModel(*Model::Load("people/person"));
        figure->SetSharedMaterial(material);
        figures.push_back(figure->Object());
    }
    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->Object()->SetEuler({50, 0, 0});
    camera->Object()->SetPosition(camera->Object()->Forward() * -30.0f);
    world.Frame(0.03);
    TakeDrawStats();

    double own = 0;
    for (auto _ : state) {
        for (SceneObject* figure : figures) place(figure);
        const double start = ThreadSeconds();
        camera->Render();
        own += ThreadSeconds() - start - TakeDrawStats().driverSeconds;
    }
    bench::Target::AtMost(state, own * 1000 / double(state.iterations()), 1);
}
BENCHMARK(RendererFullPlace)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
