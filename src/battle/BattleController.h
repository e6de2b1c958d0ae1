#pragma once

#include "app/scenes/ISceneController.h"
#include "battle/BattleUiModelView.h"
#include "platform/base/Owned.h"

#include <memory>
#include <span>

namespace platform {
class AudioListener;
}

namespace game {

class BattleSystems;
class BattleUiControllerBase;
class BuilderControllerBase;
class CameraSystemController;
class CharacterController;
class CharacterModel;
class Characters;
class DialogsController;
class ExperienceResource;
class FightSpacing;
class GlobalMapLocationDescription;
class GlobalMapMovement;
class IResource;
class LocationController;
class LocationModel;
class LocationVehicles;
class LocationViewDescription;
class ObjectsCacheItem;
class Player;
class SunLightSystem;
class TargetController;
struct LocationSlot;

/// The root of a location scene (templates/battle/LocationScene.json). It turns the saved state of the
/// player's location into a running scene: starts the systems, the generator, the lighting and the HUD, and
/// owns the life of the character views, the player's death and the way out. See docs/location-scene.md.
class BattleController final : public BattleControllerBase {
 public:
    BattleController();
    ~BattleController() override;

    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;
    void OnFrame() override;

    // Wired by the scene file.
    Handle<BattleUiControllerBase> BattleUiController;
    Handle<ObjectsCacheItem> ObjectPool;
    Handle<game::DialogsController> DialogsController;
    Handle<game::LocationController> LocationController;
    Handle<game::CameraSystemController> CameraSystemController;
    Handle<TargetController> UseTargetController, EnemyTargetController;
    Handle<SunLightSystem> SunLightController;
    Handle<BuilderControllerBase> BuilderController;
    Handle<game::CharacterGenerationController> CharacterGenerationController;

    game::BattleUiModelView BattleUiModelView;

    LocationModel& Location() const { return *_location; }
    bool IsHome() const { return _isHome; }
    /// The player's character.
    CharacterModel& Character() const { return *_character; }
    /// Its view.
    CharacterController& PlayerView() const;
    /// All character views in order of creation, the player's first.
    const std::vector<Handle<CharacterController>>& Characters() const { return _characters; }
    /// Null for a character without a view in this scene.
    CharacterController* FindView(const CharacterModel* character) const;
    LocationVehicles& Vehicles() const { return *_vehicles; }

    IUiController* UiController() const override;
    game::CharacterGenerationController* CharacterGeneration() const override;
    std::vector<SkinnedMeshRenderer*> GetEquipRenderers() const override;
    game::CharacterModelView* CharacterModelView() const override;
    void SetEnableFog(bool enable) override;

    /// Makes the design action for the player, if its check passes.
    bool MakeAction(std::string_view actionId);

    /// Leaves for the global map. The first attempt of a player without a foundation is refused with a hint.
    void PlayerCharacterLeaveLocation();
    void LeaveLocation();
    /// Removes a non-player character from the location and destroys its view.
    void CharacterLeaveLocation(CharacterModel& character);
    /// Stops the simulation and the player's needs.
    void DetachBattleSystems() override;

 private:
    void EnterLocation();
    Routine PauseWhileLoading();
    void SpawnPlayer(const LocationViewDescription& view);
    void SpawnLocationCharacters(const LocationViewDescription& view);
    /// Where each character of the location stands, unless their position is saved.
    std::vector<LocationSlot> AssignPlaces(const LocationViewDescription& view) const;
    /// Where the living characters of the location will stand.
    std::vector<Vector3> FindInhabitants(const LocationViewDescription& view) const;
    void PlaceCharacter(CharacterModel& character, Vector3 position, Vector3 rotation, bool savePosition);
    void PlaceCharacter(CharacterModel& character, bool savePosition);
    CharacterController& GenerateAvatarView(CharacterModel& character, bool isPlayer);
    void ShowReviveOffer();
    void TutorialLocationLeaveMessage();
    void StartSounds(const LocationViewDescription& view);
    Routine PlaySoundAbient(std::span<const std::string> ambientSounds);

    void OnCharacterAdded(game::Characters&, CharacterModel& character) { PlaceCharacter(character, false); }
    void OnCharacterRemoved(CharacterModel& character);
    void OnCharacterDead(CharacterController& view);
    void OnPlayerHealthChanged(IResource& health, double oldAmount, double newAmount);
    void OnReturnedHome(GlobalMapMovement& movement, const GlobalMapLocationDescription& lastLocation);
    void OnLevelChanged(ExperienceResource& experience, int oldLevel, int newLevel);
    void OnChangeDay(bool isDay) { _isDay = isDay; }
    void OnFoundamentAdded();

    Handle<AudioListener> _audioListener;
    GameManager* _manager = nullptr;
    Player* _player = nullptr;
    // Shared, because death frees the level and revival replaces the character while the scene still shows
    // them.
    std::shared_ptr<LocationModel> _location;
    std::shared_ptr<CharacterModel> _character;
    std::vector<Handle<CharacterController>> _characters;
    Owned<BattleSystems> _systems;
    Owned<LocationVehicles> _vehicles;
    std::unique_ptr<FightSpacing> _spacing;
    bool _isHome = false, _isDay = true;
    bool _isLeaving = false;  // for the global map
};

}  // namespace game
