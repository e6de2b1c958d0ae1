#include "app/loading/Prewarm.h"

#include "platform/base/LiveHeap.h"
#include "platform/render/scene/Drawable.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/ModelPreview.h"

namespace game {

Routine Prewarm(SceneObject* scene) {
    World& world = scene->GetWorld();
    Renderer& renderer = world.Single<Renderer>();
    if (!renderer.enabled) co_return;

    co_await NextFrame{};  // the scene's first frame is long enough as it is
    SceneObject* samples = Template::Make(world, "rendering/Prewarm", scene);
    if (!samples) co_return;
    for (Drawable* drawable : samples->FindChild("Dissolving")->FindAllBelow<Drawable>())
        drawable->OwnMaterial().EnableKeyword("DISSOLVE");
    renderer.Prewarm();
    samples->Destroy();

    co_await NextFrame{};
    for (ModelPreview* preview : scene->FindAllBelow<ModelPreview>(Inactive::Include)) preview->Prewarm();
    for (Canvas* canvas : scene->FindAllBelow<Canvas>(Inactive::Include)) canvas->Prewarm();

    co_await NextFrame{};
    TrimHeap();  // loading and compiling leave tens of megabytes of free pages behind
}

}  // namespace game
