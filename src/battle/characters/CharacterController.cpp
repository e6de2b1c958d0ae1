/*
 * Shows one CharacterModel in the battle scene: it turns the model's events into movement,
 * animation, sounds, action views, damage numbers and death. Init builds the helpers and
 * subscribes to the model; the handlers mostly store targets, which OnLateFrame then eases
 * towards, while OnFrame drives the current action view and the target checks. Death stops the
 * actions and the targeting but keeps the object as a corpse that can be used while it holds loot.
 * Dispose takes everything down once, in an order that lets no event reach a disposed part.
 */
#include "battle/characters/CharacterController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/avatars/DeathAnimationViews.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/hud/FloatingTexts.h"
#include "app/pools/ObjectsCacheManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/actions/MovementActionViews.h"
#include "battle/actions/ToolActionViews.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/equipment/EquipmentController.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/characters/CharacterSounds.h"
#include "battle/characters/CharacterStatusController.h"
#include "battle/characters/CharacterStealthView.h"
#include "battle/characters/CharacterWeaponView.h"
#include "battle/characters/DrawnBody.h"
#include "battle/targeting/CharacterMarkers.h"
#include "battle/targeting/TargetController.h"
#include "design/Factory.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "inventory/Inventories.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/rendering/ReflectionController.h"
#include "location/scene/rendering/effects/CommandBufferPixelate.h"
#include "platform/animation/Animator.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/physics/CharacterMover.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/Label.h"
#include "rules/IState.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

namespace game {

namespace {

constexpr int SneakMovementMode = 4;
constexpr float MaxGroundHeight = 0.2f;  // the top of a floor
constexpr float NameOffset = 16;         // pixels above the neck
// Of its fighter's distance from the camera. Nearer than them, or what stands behind or beside them would cut
// into the name.
constexpr float NameDistance = 0.78f;
constexpr float SpeechDuration = 2;

void SetActive(const Handle<SceneObject>& optionalPart, bool active) {
    if (optionalPart) optionalPart->SetActive(active);
}

bool IsBeyondBorder(const LocationDescription& location, Vector3 position, float margin) {
    return position.x >= location.MaxBorderX() + margin || position.x <= location.MinBorderX() - margin ||
           position.z >= location.MaxBorderZ() + margin || position.z <= location.MinBorderZ() - margin;
}

/// Null for a body that just collapses.
const DeathAnimationView* PickDeathAnimation(const References& references,
                                             const AvatarViewDescription& avatar,
                                             const WeaponDescription* weapon, bool fromBehind, int hitState) {
    const auto* set = references.AvatarDeathAnimationViews().Find(avatar.DeathAnimations());
    // Without a weapon there is no list to pick from, so a character that is already dead when it
    // is created collapses too.
    if (!set || !weapon) return nullptr;
    const auto names = set->Items().find(weapon->Id());
    if (names == set->Items().end() || names->second.empty()) return nullptr;
    // The key joins a random name from the weapon's list with the side of the blow: for a name
    // "fall", hit state 2 gives "fall_2" and a blow from behind gives "fall_b", whatever the hit
    // state.
    return references.DeathAnimationViews().Find(Random::Shared().Pick(names->second) + "_" +
                                                 (fromBehind ? "b" : std::to_string(hitState)));
}

}  // namespace

CharacterController::CharacterController() = default;
CharacterController::~CharacterController() = default;

void CharacterController::Read(Fields& fields) { fields.Need("container", CharacterContainer); }

CharacterModel& CharacterController::Model() const { return *_model; }

CharacterAnimatorController& CharacterController::AnimatorController() const {
    return *CharacterContainer->AnimatorController;
}

// The order matters. The stats are cached before anything reads them, the helpers exist before
// Kill can run, and OnInit comes after Kill, so that a derived class already sees the right answer
// from IsDead.
void CharacterController::Init(GameManager& manager, BattleController& battleController,
                               CharacterModel& model) {
    _manager = &manager;
    _battleController = &battleController;
    _model = &model;
    // Decided by identity, not by a property of the model: the player is the one model that the
    // battle names as its character.
    _isPlayer = &model == &battleController.Character();
    _avatarViewDescription = &manager.References().AvatarsView()[model.AvatarId()];
    _modelView = MakeOwned<CharacterModelView>(model);
    _sounds = MakeOwned<CharacterSounds>(*manager.SoundManager, *this);
    _moveSpeed = &model.Stats()["move_speed"];
    _moveSpeedModifier = &model.Stats()["move_speed_modifier"];
    _health = &model.Stats()["health"];
    AnimatorController().Init();
    AnimatorController().SetFullSpeed(float(_moveSpeed->Amount()));

    OnChangeRotation(model.Rotation());
    // The handler above sets just the target. Copying it makes the character appear already
    // turned, instead of swinging round from a default rotation in its first frames.
    _currentRotation = _targetRotation;
    CharacterContainer->Transfrom->SetLocalRotation(_currentRotation);
    CharacterContainer->Transfrom->SetLocalPosition(model.Position());
    // A character that is created beyond the leave line does not leave until it has been inside.
    _hysteresisZone = CheckLeavePosition(model.Position());

    _idleActionView =
        MakeOwned<IdleActionView>(manager, battleController, *this, model.Actions().DefaultAction());
    _currentActionView = _idleActionView.get();
    SubscribeToModel();
    _weapon = MakeOwned<CharacterWeaponView>(manager, battleController, *this);
    _stealth = MakeOwned<CharacterStealthView>(manager.References(), *this);
    InitTargeting();
    InitName();
    // Hidden before the health check, because Kill may switch one of the two icons on again.
    SetActive(CharacterContainer->MiniMapIconLoot, false);
    SetActive(CharacterContainer->MiniMapIconTombstone, false);

    // A corpse from the start: no weapon means no death animation, and the last argument silences
    // the death sound. The direction only has to be a usable vector here.
    if (_health->Amount() <= 0) Kill({0, 0, -1}, nullptr, 0, true);
    OnInit();
    // Kill stops the idle sounds, but for a corpse from the start it ran before this point, so
    // starting them here without the test would let the dead make noises.
    if (!_dead) {
        _idleSounds = StartRoutine(_sounds->PlayIdle());
        if (!AvatarView().MovementMode().empty()) {
            AnimatorController().SetMoveModes(Random::Shared().Pick(AvatarView().MovementMode()),
                                              SneakMovementMode);
        }
    }
    if (CommandBufferPixelate* pixelate = CharacterContainer->UrinePixelate.Get()) {
        const Handle<Camera>& camera = battleController.CameraSystemController->LocationCamera;
        pixelate->SetEnabled(false);
        pixelate->GameCamera = camera;
        pixelate->ReflectionCamera = camera->Object()->Find<ReflectionController>()->ReflectionCamera;
    }
    _characterStatus = MakeOwned<CharacterStatusController>(*this);
    // Raised last, because OnFrame, OnLateFrame and Dispose test it before they use the helpers
    // that are built above.
    _inited = true;
}

void CharacterController::SubscribeToModel() {
    using Self = CharacterController;
    CharacterModel& model = Model();
    _subscriptions.Add<&Self::OnChangePosition>(model.OnChangePosition, this);
    _subscriptions.Add<&Self::OnChangeRotation>(model.OnChangeRotation, this);
    _subscriptions.Add<&Self::OnHit>(model.OnHit, this);
    _subscriptions.Add<&Self::ActionsOnChanged>(model.Actions().Changed, this);
    _subscriptions.Add<&Self::OnStartFollow>(model.OnStartFollow, this);
    _subscriptions.Add<&Self::OnAnimated>(model.Animated, this);
    _subscriptions.Add<&Self::OnTalk>(model.Talk, this);
    // The drop comes after the death and turns the equipment into loot.
    _subscriptions.Add<&Self::CallOnUseless>(model.OnMakeDrop, this);
    // Health changes drive both the damage number and the death; OnHit only adds the bodily
    // reaction to a blow.
    _subscriptions.Add<&Self::OnHealthChanged>(_health->AmountChanged, this);
    _subscriptions.Add<&Self::OnClipEvent>(CharacterContainer->Animator->ClipEvent, this);
}

void CharacterController::InitTargeting() {
    const game::CharacterContainer& container = *CharacterContainer;
    container.UseMarckController->Init(*this);
    container.EnemyMarckController->Init(*this);
    container.DoorTriggerController->Init(*this);
    if (_isPlayer && container.InBushVisibleMarckController) container.InBushVisibleMarckController->Init();
    _useTargetChecker = MakeOwned<TargetCheckerController<IUseTargetController>>(
        *_battleController->UseTargetController, *container.UseMarckController, _isPlayer);
    _enemyTargetChecker = MakeOwned<TargetCheckerController<IEnemyTargetController>>(
        *_battleController->EnemyTargetController, *container.EnemyMarckController, _isPlayer);
}

void CharacterController::InitName() {
    const game::CharacterContainer& container = *CharacterContainer;
    // A template with a name label must also have NameTransform with a Canvas on it, since both
    // are used below without a test.
    if (!container.TextName) return;
    UpdateName();
    // PlaceName brings the name to 0.78 of the neck's distance. Shrinking it by the same factor
    // keeps the size it has on the screen.
    container.NameTransform->SetLocalScale(container.NameTransform->LocalScale() * NameDistance);
    _subscriptions.Add<&CharacterController::UpdateName>(Localisation::Instance().Changed, this);
    container.TextName->SetEnabled(!AvatarView().HideName());
    container.NameTransform->SetActive(!AvatarView().HideName());
    container.NameTransform->Find<Canvas>()->SetCamera(
        _battleController->CameraSystemController->LocationCamera.Get());
}

void CharacterController::UpdateName() {
    const std::string& name = Model().Name();
    const Localisation& texts = Localisation::Instance();
    // A name is translated only when the avatar does not mark it as localized and the texts know
    // it as a key; otherwise it is shown as it is.
    const bool isTerm = !AvatarView().NameIsLocalized() && texts.Contains(name);
    CharacterContainer->TextName->SetText(isTerm ? texts.Translate(name) : name);
}

void CharacterController::Dispose() {
    // The order of the tests matters: a call before Init leaves _disposed unset, so a later Init
    // can still be undone. A second call after a real one does nothing.
    if (!_inited || std::exchange(_disposed, true)) return;
    StopRoutines();
    // Handlers go before the parts they use, so a change in the model can no longer reach a view
    // that is being taken down.
    _subscriptions.Clear();
    DisposeActionView();
    // DisposeActionView leaves the pointer on the idle view when that is the current one, so it is
    // cleared here.
    _currentActionView = nullptr;
    _characterStatus->Dispose();
    _stealth->Dispose();
    _weapon->Dispose();

    const game::CharacterContainer& container = *CharacterContainer;
    container.UseMarckController->Dispose();
    container.EnemyMarckController->Dispose();
    container.DoorTriggerController->Dispose();
    if (container.InBushVisibleMarckController) container.InBushVisibleMarckController->Dispose();
    _useTargetChecker->Dispose();
    _enemyTargetChecker->Dispose();
    if (EquipmentController* weapon = AnimatorController().CurrentWeapon()) weapon->Dispose();
    if (container.UrinePixelate) container.UrinePixelate->Dispose();
}

// The frame.

void CharacterController::OnFrame() {
    // The dead are skipped here but not in OnLateFrame, where their move speed still eases out.
    if (!_inited || _disposed || _dead) return;
    if (IActionView* view = _currentActionView) {
        if (view->IsCompleted()) {
            // Only the pointer is dropped. A built view stays owned by _builtActionView, and its
            // Dispose runs when the model's action next changes or the character dies or is
            // disposed.
            _currentActionView = nullptr;
        } else {
            // Views start here and not in ActionsOnChanged, so an action that is replaced before
            // the next frame never starts its view.
            if (!view->IsPlaying()) view->Start();
            view->Update();
        }
    }
    _useTargetChecker->Update();
    _enemyTargetChecker->Update();
    _stealth->Update();
}

void CharacterController::OnLateFrame() {
    if (!_inited || _disposed || IsCinematic) return;
    const auto deltaTime = static_cast<float>(Time().delta);
    // A settled root is left alone: writing to it would move every bone and wake a sleeping ragdoll.
    if (_currentRotation != _targetRotation) {
        _currentRotation =
            NormalizedLerp(_currentRotation, _targetRotation, deltaTime * _rotationSpeedModifier);
        // Interpolation alone only creeps closer to the target. The snap below 0.1 makes the two
        // equal, which is what ends the writes to the root.
        if (AngleBetween(_currentRotation, _targetRotation) < 0.1f) _currentRotation = _targetRotation;
        CharacterContainer->Transfrom->SetLocalRotation(_currentRotation);
    }
    // Eased in every late frame, also for the dead, so a character killed while running slows down
    // in the animator instead of stopping with a jerk.
    _currentSpeed = Lerp(_currentSpeed, _targetSpeed, deltaTime * 10);
    AnimatorController().SetMoveSpeed(_currentSpeed);
    if (_dead) return;
    CharacterContainer->DrawnBody->Update(deltaTime, ShownHeading());
    PlaceName();
}

void CharacterController::PlaceName() {
    const game::CharacterContainer& container = *CharacterContainer;
    // The object is inactive when the avatar hides its name, and Kill switches it off as well, so
    // neither case costs a projection.
    if (!container.NameTransform || !container.NameTransform->IsActive()) return;
    const Camera& camera = *_battleController->CameraSystemController->LocationCamera;
    const Vector3 neck = camera.WorldToScreen(container.NeckTransform->Position());
    container.NameTransform->SetRotation(camera.Object()->Rotation());
    // Scaling the depth keeps the point on the same line of sight. A neck at pixel (400, 300) and
    // depth 20 puts the name at pixel (400, 316) and depth 15.6.
    container.NameTransform->SetPosition(
        camera.ScreenToWorld({neck.x, neck.y + NameOffset, neck.z * NameDistance}));
}

// Movement.

void CharacterController::OnChangeRotation(Vector3 rotation) {
    // Kill makes the target equal to the current rotation. A later turn of the model must not undo
    // that, or the corpse would spin on the ground.
    if (!_dead) _targetRotation = FromEuler(rotation);
}

// Without `sync` the root stays where it is and only the check for leaving runs.
void CharacterController::OnChangePosition(Vector3 oldPosition, Vector3 newPosition, bool sync) {
    if (sync) {
        // The model decides where the character is; the mover only finds the height of the ground there.
        const auto deltaTime = static_cast<float>(Time().delta);
        CharacterMover& mover = *CharacterContainer->CharacterMove;
        // The step is divided by the frame time to give the mover a speed, so a frame of zero
        // length, as when time stands still, has to be left out.
        if (deltaTime > 0 && mover.IsRunning()) mover.Move((newPosition - oldPosition) / deltaTime);
        SceneObject& root = *CharacterContainer->Transfrom;
        // x and z come straight from the model, whatever stopped the mover on its way. Only the
        // height it found survives, held between 0 and the top of a floor: 0.35 becomes 0.2 and
        // -0.1 becomes 0.
        root.SetLocalPosition(
            {newPosition.x, std::clamp(root.LocalPosition().y, 0.0f, MaxGroundHeight), newPosition.z});
    }
    CheckLeaving(oldPosition, newPosition);
}

/// Whoever strikes looks at the body that is seen, though either of the two may be shown beside its model.
/// Area attacks keep the direction of their mark on the ground.
std::optional<float> CharacterController::ShownHeading() const {
    const CharacterController* target = Target.Item().Get();
    if (!target) return std::nullopt;
    const DrawnBody& body = *CharacterContainer->DrawnBody;
    const DrawnBody& targetBody = *target->CharacterContainer->DrawnBody;
    // With both bodies at their models there is nothing to correct, so no heading is given.
    if (body.Offset() == Vector3(0, 0, 0) && targetBody.Offset() == Vector3(0, 0, 0)) return std::nullopt;
    const std::string& attack = Model().Weapon().AttackActionDescription().Type();
    if (attack != "simple" && attack != "follow_attack") return std::nullopt;
    const Vector3 to = Flattened(targetBody.Object()->Position() - body.Object()->Position());
    // Two bodies almost on the same spot have no steady direction between them, and the heading
    // would flicker from frame to frame.
    return Length(to) > 0.1f ? std::optional(Heading(to)) : std::nullopt;
}

void CharacterController::CheckLeaving(Vector3 oldPosition, Vector3 newPosition) {
    // After a departure, or a start outside, the character is ignored until a single step takes it
    // from beyond the border to inside it. The border lies within the leave line, so walking to
    // and fro across that line does not report leaving again.
    if (_hysteresisZone) {
        if (!CheckBorderPosition(newPosition) && CheckBorderPosition(oldPosition)) _hysteresisZone = false;
        return;
    }
    // It is the step across the line that counts, not being outside, and a body without health
    // never leaves.
    if (!CheckLeavePosition(newPosition) || CheckLeavePosition(oldPosition) || _health->Amount() <= 0) return;
    // Set before the battle is told, so that a position change during that call cannot report the
    // same departure twice.
    _hysteresisZone = true;
    if (_isPlayer) return _battleController->PlayerCharacterLeaveLocation();
    _battleController->CharacterLeaveLocation(Model());  // destroys this view; its memory lasts the frame
    OnCharacterLeaveLocation();
}

Routine CharacterController::WaitLeave() {
    constexpr double Pause = 5, DissolveTime = 2;
    co_await Seconds{Pause};
    Material& body = CharacterContainer->MeshRenderer->OwnMaterial();
    body.EnableKeyword(ShaderName("DISSOLVE"));
    // Half a second into the loop the shader gets 0.5 / 2 = 0.25. The loop ends when 2 seconds are
    // reached, and the character then leaves without another wait.
    for (double elapsed = 0; elapsed < DissolveTime; elapsed += Time().delta) {
        body.SetFloat(ShaderName("_Dissolve"), static_cast<float>(elapsed / DissolveTime));
        co_await NextFrame{};
    }
    _battleController->CharacterLeaveLocation(Model());
}

bool CharacterController::CheckLeavePosition(Vector3 position) const {
    const LocationDescription& location = _battleController->Location().Description();
    // Others must go three times as far out as the player. With a border at x = 50 and a leave
    // border of 2, the player leaves at 52 and another character at 56.
    return IsBeyondBorder(location, position, location.LeaveBorder() * (_isPlayer ? 1 : 3));
}

bool CharacterController::CheckBorderPosition(Vector3 position) const {
    return IsBeyondBorder(_battleController->Location().Description(), position, 0);
}

void CharacterController::UpdateSpeed() {
    const auto boots = static_cast<float>(_moveSpeedModifier->Amount());
    const float fullSpeed = boots * static_cast<float>(_moveSpeed->Amount());
    // The animator works with a share of the full speed. With a move speed of 5 and a modifier of
    // 1.2 the full speed is 6, so a current speed of 3 gives 0.5. The test avoids a division by
    // zero when either stat is 0.
    _targetSpeed = fullSpeed > 0 ? Model().CurrentSpeed() / fullSpeed : 0;
    // The exchange remembers the modifier, so the animator hears of it only when it differs from
    // the last one.
    if (std::exchange(_bootsSpeed, boots) != boots) AnimatorController().SetBootsSpeed(boots);
}

IState* CharacterController::StealthState() const { return _stealth->StealthState(); }
bool CharacterController::CheckStealth() const { return _stealth->CheckStealth(); }
void CharacterController::SetStealthState(bool value) { _stealth->SetStealthState(value); }

// Actions.

void CharacterController::DisposeActionView() {
    // The idle view is made once in Init and used again after each action, so it is disposed but
    // neither destroyed nor forgotten.
    if (_currentActionView == _idleActionView.get()) return _idleActionView->Dispose();
    _currentActionView = nullptr;
    // Moving the view into a local gives up the member before Dispose runs and destroys the view
    // at the end of the statement.
    if (const Owned<IActionView> view = std::move(_builtActionView)) view->Dispose();
}

// The old view is always taken down before the new one is built, so the two never hold the
// animator or a scene object at the same time. An action with ModelAction set gets no view of its
// own.
void CharacterController::ActionsOnChanged(EntityActions& actions, EntityAction& action) {
    DisposeActionView();
    if (&action == &actions.DefaultAction()) {
        _currentActionView = _idleActionView.get();
    } else if (!action.ModelAction()) {
        _builtActionView = FactoryManager::Factory().Build<IActionView>(action.Type(), *_manager,
                                                                        *_battleController, *this, action);
        _currentActionView = _builtActionView.get();
    }
}

void CharacterController::UpdateCurrentWeapon(bool broken) { _weapon->Update(broken); }

bool CharacterController::IsUsingTool() const {
    // The cast also copes with having no current view: a null pointer stays null and the answer is
    // false.
    return dynamic_cast<const ToolActionView*>(_currentActionView) != nullptr;
}

void CharacterController::ResourceGather(bool toolIsBroken) {
    // Played before the early return, so the blow that breaks the tool is heard like any other.
    AnimatorController().PlayToolSfx();
    if (!toolIsBroken) return;
    AnimatorController().BreakTool(_battleController->LocationController->Container.LocationTransform.Get());
    AnimatorController().SetTool("");
}

void CharacterController::TargetHit(bool blankShot) {
    AnimatorController().PlayWeaponSfx(Target.Item().Get(), blankShot);
}

void CharacterController::PlayEmotion(const std::string& emotionId) {
    const ContentView& view = _manager->References().ContentViews()[emotionId];
    // A content view without an index of its own falls back to 0.
    AnimatorController().ShowEmotion(RawNodeExtension::GetInt(view.ParamsNode(), "emotion_index", 0));
    if (!view.Sound().empty()) _manager->SoundManager->PlaySound(view.Sound());
}

void CharacterController::OnAnimated(int animationCode, int index) {
    AnimatorController().StartAction(animationCode, index, 1);
}

void CharacterController::OnTalk(const std::string& phrase, NotifyHudType hudType) {
    // All that the player says shares one bubble, over their root.
    SceneObject& speaker = _isPlayer ? *Object() : CharacterContainer->BodyTransform();
    _battleController->BattleUiController->Speech(speaker, hudType, NotifyHudPriority::Normal, phrase,
                                                  SpeechDuration);
}

// Sounds.

void CharacterController::PlaySound(std::string_view soundName) const { _sounds->Play(soundName); }

void CharacterController::PlayRandomSound(const std::vector<std::string>& soundNames) const {
    _sounds->PlayRandom(soundNames);
}

void CharacterController::PlaySoundStep(int moveMode) { _sounds->PlayStep(moveMode); }
void CharacterController::OnStartFollow() { _sounds->PlayAggression(); }

// Names come from the animation clips. Steps pass the move mode, 1 for walking and 2 for running,
// and a name that is not listed here is ignored.
void CharacterController::OnClipEvent(const std::string& name) {
    if (name == "step_walk") PlaySoundStep(1);
    if (name == "step_run") PlaySoundStep(2);
    if (name == "shake") ShakeCamera(1);
}

void CharacterController::ShakeCamera(float shakePower) {
    constexpr float Range = 25;
    CameraSystemController& camera = *_battleController->CameraSystemController;
    const float distance =
        Distance(CharacterContainer->Transfrom->Position(), camera.Transform()->Position());
    // The strength falls off in a straight line from the rig's root. At a distance of 10 it is (25
    // - 10) / 25 = 0.6 of the power, and from 25 on it is 0.
    camera.Shake(Clamp01((Range - distance) / Range) * shakePower, 0.15f, 10);
}

// Wounds and death.

void CharacterController::OnHit(CharacterModel& character, int, Vector3 sourcePosition,
                                const WeaponDescription*, int, const std::string& avatarId) {
    if (avatarId.empty()) return;
    const Vector3 away = character.Position() - sourcePosition;
    AnimatorController().StartHitReaction(away);
    // The player's body does not recoil, and neither does a corpse; the animator's reaction above
    // is given to both.
    if (!_isPlayer && !_dead) CharacterContainer->DrawnBody->Recoil(away);
}

void CharacterController::OnHealthChanged(IResource&, double oldAmount, double newAmount) {
    const CharacterModel& model = Model();
    // Any further change at or below zero comes here again, and Kill returns at once for a
    // character that is already dead.
    if (newAmount <= 0)
        Kill(model.Position() - model.LastHitPosition(), model.LastWeapon(), model.LastHitState(), false);
    // Positive for a loss and negative for healing. A loss from 10 to 7.5 gives 2.5 and shows as
    // "2.5", since the number is shown without its sign.
    const double change = oldAmount - newAmount;
    if (change == 0) return;

    // The pool may hand out nothing. The number is then left out, but the sound of pain below
    // still plays.
    if (auto* number =
            _manager->CacheManager->Take<UiHpHudController>(CacheType::Object, UiHpHudController::PoolKey)) {
        const BattleUiContainer& ui = _battleController->BattleUiController->Container;
        const HpHudType damage = _isPlayer ? HpHudType::Damage : HpHudType::DamageSelf;
        number->Init(*_manager, &CharacterContainer->BodyTransform(), *ui.MainCanvas, *ui.MainCamera);
        number->Show(FormatTrimmed(std::abs(change), 2), 24, 0, 1, change < 0 ? HpHudType::Heal : damage);
    }
    if (change > 0) PlayRandomSound(AvatarView().GetDamage());
}

// `direction` points from the last hit towards the character, and `isFirst` is true for one that
// is dead on arrival. The dead flag is set before the listeners of OnDead run, so whoever asks
// from there already gets the answers for a corpse.
void CharacterController::Kill(Vector3 direction, const WeaponDescription* lastWeapon, int lastHitState,
                               bool isFirst) {
    if (_dead) return;
    _stealth->DrawInBushVisibleState(true);
    SetActive(CharacterContainer->NameTransform, false);
    _dead = true;
    // Stops a turn that is under way. With both rotations equal, OnLateFrame no longer writes to
    // the root.
    _targetRotation = _currentRotation;
    _targetSpeed = 0;
    // A dead character's queue never moves on, so nothing else would take a drawn arrow or a progress bar
    // down.
    DisposeActionView();
    CallOnDead();
    if (!isFirst) PlaySound(AvatarView().DeathSound());

    // A character that faces +z and is hit from behind has the direction (0, 0, 1). Against its
    // backward vector (0, 0, -1) that makes 180 degrees, so the blow came from behind; one from
    // the front makes 0.
    const bool fromBehind = AngleBetween(direction, -CharacterContainer->Transfrom->Forward()) > 90;
    AnimatorController().PlayDeath(
        PickDeathAnimation(_manager->References(), AvatarView(), lastWeapon, fromBehind, lastHitState));
    _idleSounds.Stop();
}

void CharacterController::CallOnDead() {
    OnDead.Raise(*this);
    SetActive(CharacterContainer->MiniMapIconLive, false);
    // Shows the icon for what the corpse holds at this moment. The same method runs again on the
    // model's drop, when the loot may have changed.
    CallOnUseless();
    CharacterContainer->CharacterMove->SetEnabled(false);
}

bool CharacterController::InventoryIsEmpty() const { return Model().Inventories().IsEmpty(); }
void CharacterController::CallOnUseless() { UpdateMiniMapIcon(CheckInventory()); }

void CharacterController::UpdateMiniMapIcon(bool active) {
    const game::CharacterContainer& container = *CharacterContainer;
    // Only one of the two icons is touched, chosen by whether a player made the character.
    SetActive(Model().IsPlayerCreated() ? container.MiniMapIconTombstone : container.MiniMapIconLoot, active);
}

SceneObject* CharacterController::GetUseTransform() const {
    // The living are approached at their root, a corpse at its own use point, which is the root as
    // well if the template names none.
    return (_dead ? CharacterContainer->DeathTransfrom : CharacterContainer->Transfrom).Get();
}

SceneObject* CharacterController::GetMarkerTransform() const {
    // Above the living the marker follows the body as it is drawn, which may stand beside the
    // root; on a corpse it sits where the use point is.
    return _dead ? GetUseTransform() : &CharacterContainer->BodyTransform();
}

bool CharacterController::CheckUse() const { return _dead && CheckInventory(); }

const std::string& CharacterController::AttackTag() const {
    // Static because the method returns a reference, which has to outlive the call.
    static const std::string Enemy = "enemy";
    const std::string& tag = AvatarView().AttackControllerTag();
    // A friend who is in the "fighting" state counts as an enemy for as long as the state lasts,
    // and as a friend again afterwards.
    const bool strikesBack = tag == "friend" && Model().States().Values()["fighting"].Activated();
    return strikesBack ? Enemy : tag;
}

bool CharacterController::CheckEnemyAttack() const {
    if (_dead) return false;
    // Being spared matters only while the player's "auto" state is active: a deer or a friend is
    // then no target, but can be attacked by hand. A friend who strikes back has the tag "enemy"
    // and is not spared at all.
    const bool isSpared = Model().AvatarId() == "deer" || AttackTag() == "friend";
    return !isSpared || !_battleController->Character().States().Values()["auto"].Activated();
}

}  // namespace game
