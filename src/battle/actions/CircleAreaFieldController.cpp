/*
 * Runs one ground warning from a pooled object. Init builds the sector mesh, restores the colours
 * and starts a growth tween; the end of the tween starts Fade, which disposes of the field.
 * Prepare stops both stages and resets the looks. The recorded default colours outlast the
 * separate uses, and the use count marks which use is current.
 */
#include "battle/actions/CircleAreaFieldController.h"

#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "ui/tweens/TweenVector3Animation.h"

namespace game {

namespace {
const ShaderName TintColor("_TintColor");
constexpr float FadeSpeed = 5;  // per second
}  // namespace

void CircleAreaFieldContainer::Read(Fields& fields) {
    fields.Need("scaleAnimation", ScaleAnimation);
    fields.Need("maxCircleTransform", MaxCircleTransform);
    fields.Get("currentCircleTransform", CurrentCircleTransform);
    fields.Need("renderers", Renderers);
    fields.Get("playerColor", PlayerColor);
}

void CircleAreaFieldController::Init(GameManager& manager, bool isPlayer, Vector3 position, Vector3 rotation,
                                     double duration, float radius, float angle) {
    InnerInit(manager);
    const auto mesh = std::make_shared<Mesh>(ProceduralHelper::GenerateCircleMesh(angle, 0.1f, 1.01f));
    for (const Handle<MeshRenderer>& renderer : Container.Renderers) {
        renderer->SetMesh(mesh);
        // Recorded on the first use only: later the materials may carry the player's colour, which
        // would then pass for the default.
        if (_useCount == 0) _defaultColors.push_back(renderer->OwnMaterial().GetColor(TintColor));
    }
    ++_useCount;
    _isPlayer = isPlayer;
    SetOpacity(1);

    Object()->SetPosition(position);
    Object()->SetEuler(rotation);
    Container.MaxCircleTransform->SetLocalScale(Vector3(radius));
    ScaleAnimation& growth = *Container.ScaleAnimation;
    // A reused field still has the size of its last run, so growth is put back to its beginning.
    growth.Object()->SetLocalScale(growth.From);
    growth.Duration = static_cast<float>(duration);
    growth.To = Vector3(radius);
    growth.AddOnFinish([this](TweenAnimation&) { StartRoutine(Fade()); });
    growth.Play();
}

Routine CircleAreaFieldController::Fade() {
    for (float t = 0; t < 1;) {
        // At 5 per second the fade takes 0.2 seconds: frames of 0.05 seconds give opacities of
        // 0.75, 0.5, 0.25 and 0.
        t += static_cast<float>(Time().delta) * FadeSpeed;
        SetOpacity(1 - Clamp01(t));
        co_await NextFrame{};
    }
    Dispose();
}

void CircleAreaFieldController::SetOpacity(float opacity) {
    for (size_t i = 0; i < _defaultColors.size(); ++i) {
        Color color = _isPlayer ? Container.PlayerColor : _defaultColors[i];
        // The renderer's own alpha is kept even under the player's colour: 0.5 at half opacity
        // gives 0.25.
        color.a = _defaultColors[i].a * opacity;
        Container.Renderers[i]->OwnMaterial().SetColor(TintColor, color);
    }
}

void CircleAreaFieldController::Prepare() {
    // Growth and fade stop first, since either could still alter the colours reset below.
    Container.ScaleAnimation->Stop();
    StopRoutines();
    for (const Handle<MeshRenderer>& renderer : Container.Renderers) renderer->SetMesh(nullptr);
    SetOpacity(1);
    PoolItemController::Prepare();
}

}  // namespace game
