#pragma once

#include "actors/CharacterAiState.h"
#include "actors/CharacterBushState.h"
#include "actors/NotifyHudType.h"
#include "actors/actions/EntityActions.h"
#include "design/Saved.h"
#include "platform/base/Vector.h"
#include "rules/Entity.h"
#include "rules/Property.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class AvatarDescription;
class AvatarInventoryItemDescription;
class ConsumableResource;
class Effects;
class IBehaviour;
class IBehaviourDescription;
class IInventoryStack;
class IResource;
class Inventories;
class NeedSlowdown;
class RecoveryResource;
class ResourceCollection;
class States;
class TagInventoryCell;
class ToolDescription;
class WeaponDescription;

/// The parameters of `CharacterModel::Init`.
struct CharacterBirth {
    std::string avatarId;
    /// Usually the id's own; the first revival uses another avatar's kit.
    const AvatarDescription& avatar;
    std::string name;
    double tsCreate;
    bool isPlayerCreated = false;
    int prefabIndex = 0;
    /// Null when there is no player, as for a placed corpse.
    IEntity* player = nullptr;
    std::string luid = "";
    int rewardSet = 0;
};

/// A creature or a person. The player's character belongs to the profile; every animal, bandit and trader
/// belongs to the characters of its location, also after its death, as a corpse to be searched.
///
/// It holds stats, inventories, equipment, the AI behaviour and the action queue. Actions, behaviours and
/// rewards change it; views and the save subscribe to its events. A new one is built from an empty save node
/// and then set up by `Init`.
class CharacterModel : public Entity, public ILiveModel {
 public:
    /// `id`: its entry of "characters", and `design` that entry.
    CharacterModel(const std::string& id, const NodePtr& design, const NodePtr& save);
    ~CharacterModel() override;

    void Init(const CharacterBirth& birth);
    const LiveNode& Node() const override { return _node; }

    /// A property changed, so it has to be saved.
    Event<CharacterModel&> Changed;

    // Identity.

    /// Empty before `Init`.
    const std::string& AvatarId() const { return _avatarId; }
    const std::string& Name() const { return _name; }
    /// Its id in the location's design data; empty for the player's character.
    const std::string& LocationCharacterId() const { return _locationCharacterId; }
    /// In server seconds.
    double TsCreate() const { return _tsCreate; }
    /// Seconds from its creation until now or, in the session in which it dies, until its death.
    double TimeAlive() const;
    /// It is the player's own.
    bool IsPlayerCreated() const { return _isPlayerCreated; }
    /// Which of the avatar's templates shows it.
    int PrefabIndex() const { return _prefabIndex; }

    // Entity properties, which rules look up by key.

    ResourceCollection& Stats() const { return *_stats; }
    game::Inventories& Inventories() const { return *_inventories; }
    game::Inventories& Equip() const { return *_equip; }
    game::Effects& Effects() const { return *_effects; }
    game::States& States() const { return *_states; }
    /// Above these the HUD warns of a need.
    const std::map<std::string, int, std::less<>>& StatsCritical() const { return _statsCritical; }
    /// Updates its clock-driven stats.
    void ServerUpdate(double tsNow);
    /// The clock has moved while the player was away: the time since the last update adds to no need.
    void SkipNeeds();

    // Transform. Its height is always stored as 0.

    const Vector3& Position() const { return _position.Value(); }
    /// Euler angles in degrees; y is the heading.
    const Vector3& Rotation() const { return _rotation.Value(); }
    /// `sendEvent` is passed on to `OnChangePosition`.
    void SetPosition(Vector3 position, bool sendEvent);
    void SetRotation(Vector3 rotation);
    void Move(Vector3 position, Vector3 rotation);
    /// It has been placed in the location.
    bool InitedPosition() const { return _initedPosition; }
    void InitPosition() { _initedPosition = true; }
    /// Set by the running action.
    float CurrentSpeed() const { return _currentSpeed; }
    void ChangeSpeed(float speed);

    /// With the old and the new position, and the `sendEvent` flag.
    Event<Vector3, Vector3, bool> OnChangePosition;
    Event<Vector3> OnChangeRotation;
    Event<float> OnChangeSpeed;

    // Weapon and tool.

    /// The equipped weapon while it has durability, otherwise the current default weapon. Throws before
    /// `Init`.
    const WeaponDescription& Weapon() const;
    const WeaponDescription& DefaultWeaponDescription() const;
    const WeaponDescription& CurrentDefaultWeaponDescription() const;
    const ToolDescription& DefaultToolDescription() const;
    void SwitchDefaultWeapon(std::string_view weaponId);
    /// Null for one that cannot hold a weapon.
    TagInventoryCell* WeaponCell() const { return _weaponCell; }
    /// Null when it holds none.
    IInventoryStack* WeaponStack() const;
    /// The equipment cells, in order. Each has a tag.
    std::vector<TagInventoryCell*> EquipCells() const;
    /// The first one that has a tag of the item; null when the item is not worn.
    TagInventoryCell* FindEquipInventoryCell(const IInventoryStack& stack) const;
    /// The attacks since the last reload.
    int CountHit() const { return _countHit; }
    void AddAttackCount() { ++_countHit; }
    void ClearAttackCount() { _countHit = 0; }

    // Damage and death.

    bool IsDead() const { return _isDead; }
    /// `weapon`: null for hunger, traps and the like. The caller that kills a living character then calls
    /// `MakeDrop`, once.
    void Hit(int damage, Vector3 sourcePosition, const WeaponDescription* weapon, int hitState,
             const std::string& avatarId, const std::string& targetName);
    /// Turns a dead character into a lootable corpse with all its items in one inventory. The equipment stays
    /// visible.
    void MakeDrop();
    void CallMakeDrop() { OnMakeDrop.Raise(*this); }
    /// How often weapons have hit it.
    int AggressionLevel() const { return _aggressionLevel; }
    void SetAggressionLevel(int level) { _aggressionLevel = level; }

    // The last hit that it took alive.
    const Vector3& LastHitPosition() const { return _lastHitPosition; }
    const WeaponDescription* LastWeapon() const { return _lastWeapon; }
    int LastHitState() const { return _lastHitState; }
    const std::string& LastAvatarId() const { return _lastAvatarId; }
    const std::string& LastTargetName() const { return _lastTargetName; }

    /// With the damage, its source position, the weapon or null, the hit state and the attacker's avatar.
    /// Also raised for a corpse.
    Event<CharacterModel&, int, Vector3, const WeaponDescription*, int, const std::string&> OnHit;
    Event<CharacterModel&> OnMakeDrop;

    // Actions and AI.

    EntityActions& Actions() { return _actions; }
    /// Null before `Init`.
    IBehaviour* Behaviour() const { return _behaviour.get(); }
    /// An entry of "behaviours" instead of that of its avatar.
    void SetBehaviour(const std::string& behaviourId);

    CharacterAiState& Ai() { return _ai; }
    const CharacterAiState& Ai() const { return _ai; }

    CharacterBushState& BushState() { return _bushState; }
    const CharacterBushState& BushState() const { return _bushState; }

    // Requests of its behaviour to its view.

    void CallPhrase(const std::string& phrase, NotifyHudType hudType) { Talk.Raise(phrase, hudType); }
    void CallAnimation(int code, int index) { Animated.Raise(code, index); }
    void StartFollow() { OnStartFollow.Raise(); }
    Event<const std::string&, NotifyHudType> Talk;
    Event<int, int> Animated;
    Event<> OnStartFollow;

 private:
    void BuildParts(const NodePtr& design, const NodePtr& save);
    void BuildBehaviour(const IBehaviourDescription& description);
    void SetDefaults(const AvatarDescription& avatar);
    void InitInventory(game::Inventories& inventories,
                       const std::vector<AvatarInventoryItemDescription>& items);
    void FindWeaponCell();

    void OnHealthChanged(IResource&, double, double amount);
    void OnStatsChanged(ResourceCollection&, IResource&) { Changed.Raise(*this); }
    void OnInventoriesChanged(game::Inventories&) { Changed.Raise(*this); }
    void OnEffectsChanged(game::Effects&) { Changed.Raise(*this); }
    void OnStatesChanged(game::States&) { Changed.Raise(*this); }

    // With all keys in the order in which a character is saved.
    LiveNode _node{"avatar_id",       "name",      "stats",
                   "inventories",     "equip",     "effects",
                   "states",          "ts_create", "is_player_created",
                   "inited_position", "position",  "rotation",
                   "prefab_index",    "luid",      "points_of_interest",
                   "triggers",        "behaviour", "parties",
                   "behaviour_vars"};
    Saved<std::string> _avatarId, _name, _locationCharacterId;
    Saved<double> _tsCreate;
    Saved<bool> _isPlayerCreated, _initedPosition;
    Saved<int> _prefabIndex;
    Saved<std::string> _behaviourId;  // empty for that of the avatar

    std::unique_ptr<ResourceCollection> _stats;
    std::map<std::string, int, std::less<>> _statsCritical;
    std::vector<ConsumableResource*> _consumables;
    std::vector<RecoveryResource*> _recoveries;
    std::unique_ptr<game::Inventories> _inventories, _equip;
    std::unique_ptr<game::Effects> _effects;
    std::unique_ptr<game::States> _states;
    std::unique_ptr<NeedSlowdown> _slowdown;

    PrimitiveProperty<Vector3> _position, _rotation;
    ListPtr _savedPosition, _savedRotation;
    float _currentSpeed = 0;

    const WeaponDescription* _defaultWeapon = nullptr;
    const WeaponDescription* _currentDefaultWeapon = nullptr;
    const ToolDescription* _defaultTool = nullptr;
    TagInventoryCell* _weaponCell = nullptr;
    int _countHit = 0;

    bool _isDead = false;
    double _tsDeath = 0;
    int _aggressionLevel = 0;
    Vector3 _lastHitPosition{0, 0, 0};
    const WeaponDescription* _lastWeapon = nullptr;
    int _lastHitState = 0;
    std::string _lastAvatarId, _lastTargetName;

    EntityActions _actions;
    Owned<IBehaviour> _behaviour;
    CharacterAiState _ai;
    CharacterBushState _bushState{*this};
};

}  // namespace game
