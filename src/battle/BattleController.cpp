/*
 * Builds a running location out of the saved models and takes it down again. Init revives the
 * player if needed, enters the location, spawns the player and then the other characters, and
 * finally starts the offer, the sounds and the loading pause. After that the scene is driven by
 * events: changes in the location's character list make or destroy views, and the player's death
 * stops the systems and is recorded in the preferences. The next Init that has to revive the
 * player reads that record. Dispose undoes the set-up, also one that stopped halfway.
 */
#include "battle/BattleController.h"

#include "actors/Characters.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "app/AudioViews.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/GoToShopDialog.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/loading/LoadManager.h"
#include "app/loading/Prewarm.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/save/LocationsManager.h"
#include "app/scenes/GameSceneManager.h"
#include "app/services/AnalyticsManager.h"
#include "app/start/IStartScenario.h"
#include "battle/BattleSystems.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/BuilderControllerBase.h"
#include "battle/SpawnSlots.h"
#include "battle/animation/CharacterGenerationController.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/FightSpacing.h"
#include "battle/targeting/TargetController.h"
#include "battle/vehicles/LocationVehicles.h"
#include "builder/model/BuilderModel.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "inventory/progress/ActionDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "location/scene/LocationController.h"
#include "location/scene/rendering/SunLightSystem.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/random/Random.h"
#include "platform/navigation/WorldQueries.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/Preferences.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportModels.h"
#include "world/IEngine.h"
#include "world/player/Player.h"

namespace game {

namespace {

// Preferences that carry a death over to the offer after the revival.
constexpr std::string_view DeathCountKey = "death_count", DeathReasonKey = "death_reason";
// Saved as a plain number, so reordering the values would change the meaning of a reason that is
// already stored.
enum DeathReason { Needs, Bot, Animal, Monster };

// Needs is the reason when no avatar is recorded as the last one to act on the character. The
// count goes from 1000 to 1001 and then falls back to 10, which still fits the rhythm of five in
// ShowReviveOffer.
void RecordDeath(Preferences& preferences, const References& references, const CharacterModel& character) {
    const int count = preferences.GetInt(DeathCountKey, 0);
    preferences.SetInt(DeathCountKey, count <= 1000 ? count + 1 : 10);

    DeathReason reason = Needs;
    if (!character.LastAvatarId().empty()) {
        const AvatarViewDescription& killer = references.AvatarsView()[character.LastAvatarId()];
        reason = killer.IsBot() ? Bot : killer.IsAnimal() ? Animal : Monster;
    }
    preferences.SetInt(DeathReasonKey, reason);
}

/// Every character carries two marker triggers, which would otherwise be tested against all it walks past.
void SetUpCollisionMatrix(Physics& physics) {
    const int markers = LayerByName("CharacterMarkers"), zones = LayerByName("TargetZones");
    // The loop also covers the marker layer itself, so two markers ignore each other and only the
    // pair with the target zones stays on.
    for (int layer = 0; layer < 32; ++layer) physics.SetLayersCollide(markers, layer, layer == zones);
    // A falling body does not block the living.
    physics.SetLayersCollide(LayerByName("Ragdoll"), LayerByName("ShadowCasterDynamic"), false);
}

}  // namespace

// Defined here because the header only declares FightSpacing, and a unique_ptr needs the complete
// type to destroy it.
BattleController::BattleController() = default;
BattleController::~BattleController() = default;

// The keys are the field names in the scene file, so renaming one here means renaming it there.
void BattleController::Read(Fields& fields) {
    fields.Need("audioListener", _audioListener);
    fields.Need("ui", BattleUiController);
    fields.Need("objectPool", ObjectPool);
    fields.Need("dialogs", DialogsController);
    fields.Need("location", LocationController);
    fields.Need("camera", CameraSystemController);
    fields.Need("useTarget", UseTargetController);
    fields.Need("enemyTarget", EnemyTargetController);
    fields.Need("sunLight", SunLightController);
    fields.Need("builder", BuilderController);
    fields.Need("characterGeneration", CharacterGenerationController);
}

void BattleController::Init(GameManager& manager) {
    _player = &Player::Of(manager.Player());
    _manager = &manager;  // from here on Dispose has something to undo
    GlobalMapMovement& movement = _player->GlobalMapMovement();
    // Added before the revival and before the location is entered, so that a return home raised by
    // either is already heard.
    _subscriptions.Add<&BattleController::OnReturnedHome>(movement.ReturnedHome, this);
    // Remembered now, because after the revival the health no longer shows that the player had
    // died. The offer near the end of Init depends on it.
    const bool fromRevive = !HasHealth(_player->Character());
    if (fromRevive) _player->ReviveCharacter();
    // Fetched after the revival, which replaces the character object; an earlier pointer would
    // keep the dead one.
    _character = _player->SharedCharacter();

    CharacterGenerationController->Init();
    ObjectPool->FillScreenPool();
    manager.CacheManager->Add(CacheType::Object, *ObjectPool);
    // Sets _location and _systems and initialises the location controller, all of which the
    // spawning below uses.
    EnterLocation();

    const LocationViewDescription& view = manager.References().LocationsView()[_location->Description().Id()];
    // Has to be the first spawn: PlayerView returns the first entry of _characters, and the camera
    // is given that view a few lines below.
    SpawnPlayer(view);
    // Serves characters that join later. Those already in the location are spawned by
    // SpawnLocationCharacters.
    _subscriptions.Add<&BattleController::OnCharacterAdded>(_location->Characters().Created, this);
    _location->Characters().Removed.Add(this, [this](auto&, CharacterModel& it) { OnCharacterRemoved(it); });
    _vehicles = MakeOwned<LocationVehicles>(manager, *this);
    _spacing = std::make_unique<FightSpacing>(*this);
    CameraSystemController->Init(PlayerView());
    BattleUiController->Init(manager, *this);
    DialogsController->Init(manager, this);
    manager.ModelView.DialogsModel.SetDialogs(DialogsController.Get());
    SpawnLocationCharacters(view);

    _player->RegularReward();
    _subscriptions.Add<&BattleController::OnPlayerHealthChanged>(_character->Stats()["health"].AmountChanged,
                                                                 this);
    _subscriptions.Add<&BattleController::OnFoundamentAdded>(_location->BuilderModel().Foundaments().Added,
                                                             this);
    _subscriptions.Add<&BattleController::OnLevelChanged>(
        _player->Resources().Get<ExperienceResource>("experience").LevelChanged, this);
    BattleUiModelView.UiSelection.SetItem(UiState::Main);
    // Needs the HUD to be initialised, since the offer dialogs are taken from its container.
    if (fromRevive) ShowReviveOffer();
    StartSounds(view);

    manager.ModalDialogsManager->ConnectionLostDialog->SetInitedPlayer();
    if (_isHome) _player->Transport().ResetRide();
    movement.SetCurrentLevelAsPrev();
    StartRoutine(PauseWhileLoading());
    StartRoutine(Prewarm(Object()));
    // Comes last, so listeners find the views, the HUD and the sounds in place. The engine may
    // still be paused at this point.
    OnInited.Raise();
}

/// The first loading screen stays up long enough for a wolf to kill a player who cannot act yet.
Routine BattleController::PauseWhileLoading() {
    _manager->Engine->SetInPause(true);
    while (_manager->GameSceneManager->IsSwitching()) co_await NextFrame{};
    _manager->Engine->SetInPause(false);
}

// Turns the player's place on the map into the current location model and starts what runs on it.
// The order matters: the systems come before the location controller, which receives their
// actions, and that controller comes before the builder, which receives it in turn.
void BattleController::EnterLocation() {
    const GlobalMapMovement& movement = _player->GlobalMapMovement();
    const std::string& mapLocationId = movement.GlobalMapLocationDescription().Id();
    _location = _manager->LocationsManager->GetLocation(mapLocationId, movement.CurrentLevel());
    _manager->LocationsManager->SetAsCurrent(_location);
    // Only the map location is compared, not the level, so each level of the home location counts
    // as home.
    _isHome = mapLocationId == movement.HomeLocationId();
    BattleUiModelView.LocationSelection.SetItem(_isHome ? LocationState::HomeLocationState
                                                        : LocationState::AnyLocationState);
    _manager->AnalyticsManager->EnterLocation(_location->Description().Id());

    SetUpCollisionMatrix(GetWorld().Single<Physics>());
    // Points the shared context at this world. Dispose resets it, as the queries belong to the
    // scene.
    GameContext::Current().SetScene(&GetWorld().Single<WorldQueries>());
    _systems = MakeOwned<BattleSystems>(*_manager->Engine, *_player, *_location);
    LocationController->Init(*_manager, *_location, _systems->LocationActions());
    SunLightController->Init(*_manager);
    BuilderController->Init(*_manager, *this, *_location, *LocationController);
}

void BattleController::OnFrame() {
    // There is no spacing until Init has made it, nor after Dispose.
    if (_spacing) _spacing->Update(static_cast<float>(Time().delta));
}

void BattleController::Dispose() {
    // _manager doubles as the mark of a started Init, so a call before Init or a second call does
    // nothing. The null checks further down cover an Init that did not get as far as making the
    // systems or the vehicles.
    if (!_manager) return;
    // Comes first, so that no routine resumes on controllers that are being taken down.
    StopRoutines();
    // PauseWhileLoading may have been stopped while it was still waiting, which would leave the
    // engine paused for the next scene.
    if (_manager->Engine) _manager->Engine->SetInPause(false);
    _manager->SoundManager->StopAllSound();
    _manager->SoundManager->SetListener(nullptr);
    if (_systems) _systems->StopSystem();
    // Cleared before the views go, so that changes made during the teardown no longer reach the
    // handlers held here.
    _subscriptions.Clear();
    _spacing.reset();
    for (const Handle<CharacterController>& view : _characters) view->Dispose();

    _manager->ModelView.DialogsModel.ClearDialogs();
    DialogsController->Dispose();
    BattleUiController->Dispose();
    CameraSystemController->Dispose();
    if (_vehicles) _vehicles->Dispose();
    LocationController->Dispose();
    SunLightController->Dispose();
    BuilderController->Dispose();
    CharacterGenerationController->Dispose();
    // The views were disposed above, but the list is kept until now so that PlayerView still works
    // while the controllers shut down.
    _characters.clear();
    // Disposed after the location controller, which was given the actions owned by these systems.
    if (_systems) _systems->Dispose();

    // A scene that restarts during a raid stays at home: leaving would end the raid.
    if (_isLeaving || !_player->IsDefendingHome()) _manager->LocationsManager->SetAsCurrent(nullptr);
    _manager->CacheManager->Remove(CacheType::Object);
    GameContext::Current().SetScene(nullptr);
    _manager = nullptr;
}

// Characters.

CharacterController& BattleController::PlayerView() const { return *_characters.at(0); }

// Compares models by address, not by avatar id, as several characters may share an avatar.
CharacterController* BattleController::FindView(const CharacterModel* character) const {
    if (!character) return nullptr;
    for (const Handle<CharacterController>& view : _characters) {
        if (view->FindModel() == character) return view.Get();
    }
    return nullptr;
}

// Chooses the start in this order: at home a random bed; away from home, or once the foundation
// tutorial is done, a slot at the entrance; otherwise the tutorial's start position. A start
// scenario may replace the position afterwards, but not the rotation.
void BattleController::SpawnPlayer(const LocationViewDescription& view) {
    const GlobalMapMovement& movement = _player->GlobalMapMovement();
    const auto spawnPoints = _location->BuilderModel().Furnitures().Get("spawn_point");
    Vector3 position = view.FoundamentTutorialStartPosition();
    Vector3 rotation = view.FoundamentTutorialStartRotation();
    const bool hasBed = movement.InsideHomeLocation() && !spawnPoints.empty();
    if (hasBed) {
        Random& random = Random::Shared();
        // Each spawn point has the same standing here: one is drawn at random, and the player
        // faces a random direction around the vertical axis.
        const Building& bed = *random.Pick(spawnPoints);
        position = _location->Description().GridPointToReal(bed.X(), bed.Y());
        rotation = {0, random.Float(0, 360), 0};
    } else if (!movement.InsideHomeLocation() || _player->FoundationTutorialCompleted()) {
        // The other characters have no views yet, so their future positions are worked out from
        // the models and passed in.
        const LocationSlot slot = GetEnterSlot(*LocationController, movement.EntranceSlot(),
                                               _manager->TsNow().Now(), FindInhabitants(view));
        position = slot.Position;
        rotation = slot.Rotation;
    }
    // A bed is used exactly where it stands; the other starts are first moved to a free spot.
    if (!hasBed) position = LocationController->FindFreeSpot(position, LocationController->WayOut());
    // Applied last, so a scenario's position wins even over a bed and is not shifted by
    // FindFreeSpot.
    if (const IStartScenario* scenario = _manager->Services().startScenario) {
        position = scenario->TakeStartPosition().value_or(position);
    }
    _character->SetPosition(position, true);
    _character->SetRotation(rotation);
    _character->InitPosition();
    GenerateAvatarView(*_character, true);
    _character->SetPosition(position, true);  // now the view finds the height of the floor under a bed
}

// The result runs parallel to the location's character list, one place for each character in the
// same order. Callers walk both side by side, so the list must not change in between.
std::vector<LocationSlot> BattleController::AssignPlaces(const LocationViewDescription& view) const {
    std::vector<std::string> avatarIds;
    for (const CharacterModel* character : _location->Characters().Items())
        avatarIds.push_back(character->AvatarId());
    const std::vector<LocationSlot>& slots = LocationController->CharactersSlots();
    std::vector<LocationSlot> places;
    // A character without a slot still gets an entry, at the origin, to keep the order. Indexes 2,
    // none, 0 give slots[2], the origin, slots[0].
    for (const auto index : AssignCharacterSlots(avatarIds, view.AvatarsSpawn(), slots))
        places.push_back(index ? slots[*index] : LocationSlot("", {0, 0, 0}, 0));
    return places;
}

std::vector<Vector3> BattleController::FindInhabitants(const LocationViewDescription& view) const {
    const std::vector<LocationSlot> places = AssignPlaces(view);
    std::vector<Vector3> positions;
    for (auto place = places.begin(); const CharacterModel* character : _location->Characters().Items()) {
        // The dead are left out. A living character with an initialised position counts there, the
        // others at the slot assigned to them.
        if (HasHealth(*character))
            positions.push_back(character->InitedPosition() ? character->Position() : place->Position);
        // Advances for the dead too; otherwise each character after a corpse would be given its
        // neighbour's place.
        ++place;
    }
    return positions;
}

void BattleController::SpawnLocationCharacters(const LocationViewDescription& view) {
    const std::vector<LocationSlot> places = AssignPlaces(view);
    for (auto place = places.begin(); CharacterModel * character : _location->Characters().Items()) {
        // The last argument is true just for avatars that the location calls unique, and makes
        // PlaceCharacter call InitPosition for them.
        PlaceCharacter(*character, place->Position, place->Rotation,
                       _location->Description().IsUnique(character->AvatarId()));
        ++place;
    }
}

void BattleController::PlaceCharacter(CharacterModel& character, Vector3 position, Vector3 rotation,
                                      bool savePosition) {
    // The slot is only for a living character that has no position yet. A corpse, or a character
    // whose position is initialised, stays where its model says.
    if (!character.InitedPosition() && HasHealth(character)) {
        character.SetPosition(position, true);
        character.SetRotation(rotation);
    }
    PlaceCharacter(character, savePosition);
}

// Uses the position already held by the model, which is why OnCharacterAdded can call it directly.
// The view comes before the registration, so FindView already answers once the systems know the
// character.
void BattleController::PlaceCharacter(CharacterModel& character, bool savePosition) {
    if (savePosition) character.InitPosition();
    GenerateAvatarView(character, false);
    _systems->RegisterInSystems(character);
}

CharacterController& BattleController::GenerateAvatarView(CharacterModel& character, bool isPlayer) {
    const AvatarViewDescription& avatar = _manager->References().AvatarsView()[character.AvatarId()];
    // The player has a single template, the others one of several variants. With three variants,
    // index 2 takes the last and index 3 falls back to 0; a negative index would do the same,
    // because the cast makes it huge. An empty list makes at() throw.
    const std::vector<std::string>& variants = avatar.PrefabsLocation();
    // A save may name a variant that newer design data no longer has.
    const std::string& path = isPlayer
                                  ? avatar.Prefab()
                                  : variants.at(static_cast<size_t>(character.PrefabIndex()) < variants.size()
                                                    ? character.PrefabIndex()
                                                    : 0);
    SceneObject* object =
        Template::Make(GetWorld(), path, LocationController->Container.LocationTransform.Get());
    // A template that could not be made and one without the component both end in the exception
    // below, before anything is added to the list.
    auto* view = object ? object->Find<CharacterController>() : nullptr;
    if (!view) throw std::runtime_error("the template \"" + path + "\" has no CharacterController");

    view->Init(*_manager, *this, character);
    // Appended after its Init, so FindView does not return a view that is still being set up. The
    // order of these calls is the order of Characters().
    _characters.emplace_back(view);
    _subscriptions.Add<&BattleController::OnCharacterDead>(view->OnDead, this);
    return *view;
}

// Only changes the model; the view goes when the list reports the removal to OnCharacterRemoved.
// The key is copied into a string of its own, which outlasts the removed item.
void BattleController::CharacterLeaveLocation(CharacterModel& character) {
    game::Characters& characters = _location->Characters();
    characters.RemoveItem(std::string(characters.GetIndex(character)));
}

/// Rewards remove characters too, and a view must not outlive its model.
void BattleController::OnCharacterRemoved(CharacterModel& character) {
    CharacterController* view = FindView(&character);
    // The dead player is also an item of the location, but its view has to remain, since
    // PlayerView relies on the first entry.
    if (!view || view->IsPlayer()) return;
    _systems->Remove(character);
    view->CallLeaveLocation();
    // Taken off the list before it is disposed, so that FindView no longer returns it. This
    // shortens _characters, so code looping over Characters() must not remove a character on the
    // way.
    std::erase(_characters, view);
    view->Dispose();
    view->Object()->Destroy();
}

// The player's death.

void BattleController::OnCharacterDead(CharacterController& view) {
    // Done for each death. The view itself stays in the scene as the body until the model is
    // removed.
    _systems->Remove(view.Model());
    if (!view.IsPlayer()) return;

    // An open dialog is closed while the dialogs controller still works; it is disposed two steps
    // later.
    if (DialogsController->CurrentDialog()) DialogsController->HideDialog();
    // The death sends the player home, so the next location scene is entered there.
    _player->GlobalMapMovement().SetLocationToHome();
    // Dispose of the scene calls this again, so the dialogs controller has to accept a second
    // call.
    DialogsController->Dispose();
    BuilderController->ChangeBuilderMode(false);
    BattleUiController->OnPlayerDead();
    _systems->OnCharacterDeadStopSystem();
    RecordDeath(*_manager->Services().preferences, _manager->References(), *_character);
}

/// The dead character stays in the location with all it carried, in place of an earlier corpse.
void BattleController::OnPlayerHealthChanged(IResource&, double oldAmount, double newAmount) {
    // Passes only on the step from above zero to zero or below: 5 to 0 goes on, while 5 to 3 and 0
    // to 0 return. One death thus leaves one body.
    if (oldAmount <= 0 || newAmount > 0) return;
    for (CharacterModel* corpse : _location->Characters().Items()) {
        // An earlier body of the player is recognised by having the player's avatar id.
        if (corpse->AvatarId() == _character->AvatarId()) CharacterLeaveLocation(*corpse);
    }
    // Added after the loop, which would otherwise remove the new body too, as it has the same
    // avatar id. The list shares ownership, so the body remains when the revival replaces the
    // player's character.
    _location->Characters().AddItem(_character);
}

/// After the second death, and after every fifth.
void BattleController::ShowReviveOffer() {
    const Preferences& preferences = *_manager->Services().preferences;
    const int count = preferences.GetInt(DeathCountKey, 1);
    // Counts 2, 5, 10 and 15 pass, while 1, 3, 4 and 6 return. The lower bound also keeps out 0,
    // which is divisible by five. Without a stored count the default of 1 shows nothing.
    if (count != 2 && (count < 5 || count % 5 != 0)) return;

    const OverlayDialogsController& dialogs = *BattleUiController->Container.OverlayDialogsController;
    // MakeAction really makes the gift when its check passes, so it is called once, and its result
    // picks the dialog: the gift if it was made, the shop otherwise.
    const auto offerWeapon = [&](const OverlaySlot<GoToShopDialog>& otherwise) {
        (MakeAction("gift_enemy") ? dialogs.GoToShopGiftWeaponDialog : otherwise)->Show();
    };
    // A missing reason counts as Needs, and an unknown number shows no dialog.
    switch (preferences.GetInt(DeathReasonKey, Needs)) {
        case Needs:
            return (MakeAction("gift_hungry") ? dialogs.GoToShopGiftFoodDialog : dialogs.GoToShopHungerDialog)
                ->Show();
        case Bot:
            return offerWeapon(dialogs.GoToShopBotDialog);
        case Animal:
            return offerWeapon(dialogs.GoToShopWolfDialog);
        case Monster:
            return offerWeapon(dialogs.GoToShopZombieDialog);
        default:
            return;
    }
}

// The result tells whether the action was made, so a caller can react to a refused check.
bool BattleController::MakeAction(std::string_view actionId) {
    const ActionDescription& action = _manager->References().Actions()[actionId];
    if (!action.Check(_player)) return false;
    action.Make(_player);
    return true;
}

// Leaving.

void BattleController::PlayerCharacterLeaveLocation() {
    // One foundation in this location is enough, even if the tutorial flag is not set.
    if (_location->BuilderModel().Foundaments().Count() > 0 || _player->FoundationTutorialCompleted()) {
        LeaveLocation();
    } else {
        TutorialLocationLeaveMessage();
    }
}

void BattleController::TutorialLocationLeaveMessage() {
    // Setting the flag is what lets the second attempt through: the first shows the hint, the next
    // goes to LeaveLocation.
    _player->SetFoundationTutorialComplete();
    BattleUiController->Container.OverlayDialogsController->BuilderTutorialDialog->Show();
}

void BattleController::LeaveLocation() {
    // Set before the switch, because Dispose reads it to tell leaving from a restart during a
    // raid.
    _isLeaving = true;
    _player->GlobalMapMovement().ClearCurrentEntrance();
    // Stops the simulation at once instead of waiting for Dispose, so the location does not play
    // on while the scene is switched.
    DetachBattleSystems();
    _manager->LoadManager->SetLocationScreen(false);
    _manager->GameSceneManager->SwitchLevel("global_map");
}

void BattleController::DetachBattleSystems() {
    if (_systems) _systems->StopSystem();
}

void BattleController::OnLevelChanged(ExperienceResource&, int oldLevel, int newLevel) {
    _manager->AnalyticsManager->HeroLevelUp(oldLevel, newLevel);
}

void BattleController::OnFoundamentAdded() {
    // The first foundation completes the tutorial, and later ones find the flag already set.
    if (!_player->FoundationTutorialCompleted()) _player->SetFoundationTutorialComplete();
}

void BattleController::OnReturnedHome(GlobalMapMovement& movement,
                                      const GlobalMapLocationDescription& lastLocation) {
    _manager->LocationsManager->FreeLocation(lastLocation.Id(), movement.CurrentLevel(), false);
}

// Sound.

void BattleController::StartSounds(const LocationViewDescription& view) {
    DayNightTimeManager& time = *_manager->DayNightTimeManager;
    _subscriptions.Add<&BattleController::OnChangeDay>(time.OnChangeDay, this);
    // The event only reports changes, so the state at the start is read here. Anything other than
    // night counts as day.
    _isDay = time.CurrentState() != DayNightState::Night;
    _manager->SoundManager->SetListener(_audioListener.Get());
    _manager->SoundManager->PlayBattleSound(view.MusicTheme());
    // PlaySoundAbient reads the first entry without a check, so it is not started for an empty
    // list. It keeps only a view of the names, which must therefore outlive the routine.
    if (!view.AmbientSounds().empty()) StartRoutine(PlaySoundAbient(view.AmbientSounds()));
}

/// A single entry serves day and night.
Routine BattleController::PlaySoundAbient(std::span<const std::string> ambientSounds) {
    for (;;) {
        // With two entries, day plays the first and night the second; with one, the index is 0
        // either way. The choice is made anew each round, so nightfall is heard only when the
        // current sound has ended.
        const std::string& name = ambientSounds[_isDay || ambientSounds.size() < 2 ? 0 : 1];
        _manager->SoundManager->PlaySound(name);  // not immediate: synthesising it would stall the frame
        // Waits for the length given in the design data, so the next round starts as this sound
        // ends.
        co_await Seconds{_manager->References().AudioViews()[name].Length()};
    }
}

// For the dialogs that serve several scenes.

IUiController* BattleController::UiController() const { return BattleUiController.Get(); }
// Throws until the player has been spawned and again after Dispose, since PlayerView reads the
// first entry with at().
CharacterModelView* BattleController::CharacterModelView() const { return &PlayerView().ModelView(); }
void BattleController::SetEnableFog(bool enable) { SunLightController->SetFogEnabled(enable); }

CharacterGenerationController* BattleController::CharacterGeneration() const {
    return CharacterGenerationController.Get();
}

std::vector<SkinnedMeshRenderer*> BattleController::GetEquipRenderers() const {
    return {PlayerView().CharacterContainer->MeshRenderer.Get()};
}

}  // namespace game
