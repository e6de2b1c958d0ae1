/*
 * Paints a vehicle, exposes it as a use target and plays its arrival with the rider. Init ties the
 * view to a model, whose Changed event repaints it when the pattern differs, and Dispose undoes
 * the tie. PlayArrival is a coroutine that locks the interface, slides the vehicle in with the
 * character attached and unlocks everything at the end. Init has to come first, since painting and
 * arrival read the model.
 */
#include "battle/vehicles/TransportController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "platform/animation/Animator.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/Fields.h"
#include "rules/resources/LimitedResource.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModel.h"
#include "transport/TransportViews.h"
#include "ui/follow/Followers.h"
#include "ui/tweens/TweenVector3Animation.h"

namespace game {

namespace {

// The distance is how far behind its parking place the vehicle starts. Duration and delay, in
// seconds, go to the slide, and the delay also times the sound.
struct Arrival {
    const char* vehicleTrigger;
    const char* characterTrigger;
    const char* sound;
    float distance, duration, delay;
};

// Riding covers 8 in 1.7 s, about 4.7 per second, while pushing takes 3 s for 3, or 1 per second.
constexpr Arrival Riding{"Ride", "BikeRide", "sounds_other_chopper_stop", 8, 1.7f, 2};
constexpr Arrival Pushing{"Push", "BikePush", "sounds_other_chopper_fuel_off", 3, 3, 1.5f};

}  // namespace

void PaintTexture::Read(Fields& fields) {
    fields.Need("id", Id);
    fields.Need("texture", Texture);
}

void TransportContainer::Read(Fields& fields) {
    fields.Need("rootTransform", RootTransform);
    fields.Need("riderRoot", RiderRoot);
    fields.Need("animator", Animator);
    fields.Need("lineAnimation", LineAnimation);
    fields.Need("useCollider", UseCollider);
    fields.Need("useTransform", UseTransform);
    fields.Need("obstacle", Obstacle);
    fields.Need("renderer", Renderer);
    fields.Need("textureList", TextureList);
    fields.Need("rideFx", RideFx);
    fields.Need("walkFx", WalkFx);
}

void TransportContainer::SetTexture(std::string_view id) {
    const auto paint = std::ranges::find(TextureList, id, &PaintTexture::Id);
    if (paint != TextureList.end()) Renderer->OwnMaterial().SetTexture(MainTexture, paint->Texture);
}

void TransportController::Init(GameManager& manager, BattleController& battleController,
                               game::TransportModel& transportModel, bool isSelf) {
    _manager = &manager;
    _battleController = &battleController;
    _transportModel = &transportModel;
    _isSelf = isSelf;
    transportModel.Changed.Add<&TransportController::OnModelChanged>(this);
    SetPaint();
}

void TransportController::Dispose() {
    StopRoutines();
    // The model is null if Init has not run or the model is already gone.
    if (_transportModel) _transportModel->Changed.Remove<&TransportController::OnModelChanged>(this);
    Container.LineAnimation->Stop();
}

TransportModel& TransportController::TransportModel() const { return *_transportModel; }
void TransportController::UseCollidersEnabled(bool state) { Container.UseCollider->SetEnabled(state); }
float TransportController::Radius() const { return Container.UseCollider->Radius(); }
Collider* TransportController::Collider() const { return Container.UseCollider.Get(); }
NavMeshObstacle* TransportController::Obstacle() const { return Container.Obstacle.Get(); }

const std::string& TransportController::ControllerTag() const {
    // Static because a reference is returned. TargetCheckerController does not list this tag as
    // moving, so the ground marker stays at one point.
    static const std::string tag = "transport";
    return tag;
}

void TransportController::SetPaint() {
    // Remembered so that OnModelChanged can tell a new pattern from other changes of the model and
    // skip the texture lookup for those.
    _cashedPaintPattern = _transportModel->PaintPattern();
    const TransportView& view = _manager->References().TransportViews()[_transportModel->Description().Id()];
    Container.SetTexture(view.PaintPatternViews()[_cashedPaintPattern].TextireKey());
}

void TransportController::OnModelChanged(game::TransportModel& model) {
    if (model.PaintPattern() != _cashedPaintPattern) SetPaint();
}

void TransportController::AnimateIncoming(CharacterController& character) {
    StartRoutine(PlayArrival(&character));
}

Routine TransportController::PlayArrival(Handle<CharacterController> character) {
    // Settled once for the whole arrival, so a change of fuel midway cannot mix the two sets of
    // triggers, sounds and effects.
    const bool isRide = _transportModel->Fuel().Amount() > 0;
    const Arrival& arrival = isRide ? Riding : Pushing;
    const CharacterContainer& rider = *character->CharacterContainer;
    // The captured references stay valid across the waits, because the locals live in the
    // coroutine's frame. Using one switch at both ends turns back on exactly what was turned off.
    const auto setInteractive = [&](bool state) {
        _battleController->BattleUiController->EnableUi(state);
        _battleController->BattleUiController->MiniMapEnabled(state);
        UseCollidersEnabled(state);
        character->AnimatorController().SetVisible(state);
    };

    setInteractive(false);
    Container.Animator->SetTrigger(AnimatorId(arrival.vehicleTrigger));
    rider.Animator->SetTrigger(AnimatorId(arrival.characterTrigger));
    const Handle<FollowObject> follow = rider.Transfrom->Add<FollowObject>();
    follow->Target = Container.RiderRoot;

    LineAnimation& slide = *Container.LineAnimation;
    // The parking place is the end of the slide. A ridden vehicle that is parked at x = 0 and
    // faces +x starts at x = -8.
    slide.To = Container.RootTransform->Position();
    slide.From = slide.To - Container.RootTransform->Forward() * arrival.distance;
    slide.Duration = arrival.duration;
    slide.Delay = arrival.delay;
    // Otherwise the vehicle could be seen at its destination before the slide begins.
    Container.RootTransform->SetPosition(slide.From);
    slide.Play();

    // Sound and effect begin half a second before the delay is over: after 1.5 s when riding,
    // after 1 s when pushing.
    co_await Seconds{arrival.delay - 0.5};
    character->IsCinematic = true;
    _manager->SoundManager->PlaySound(arrival.sound, true);
    SceneObject& effect = *(isRide ? Container.RideFx : Container.WalkFx);
    effect.SetActive(true);

    while (slide.IsPlaying()) co_await NextFrame{};
    // Has to wait for the end of the slide, or the character would be left behind on the way.
    follow->Destroy();
    Container.Animator->SetTrigger(AnimatorId("Idle"));
    rider.Animator->SetTrigger(AnimatorId("BikeStop"));

    co_await Seconds{2};
    effect.SetActive(false);
    // The interface stays locked for two seconds after the stop triggers, and the effect is off by
    // the time it returns.
    setInteractive(true);
    character->IsCinematic = false;
}

}  // namespace game
