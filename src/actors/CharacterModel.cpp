/*
 * Builds a character from its design entry and its save, and carries out the changes that actions,
 * rewards and hits make to it. Construction creates the parts, embeds them into the live save node
 * and forwards their change events to `Changed`. A character without an avatar id stops there and
 * needs `Init`, which fills in stats, items, defaults and behaviour. Health drives death: `Hit`
 * lowers it, the health event updates the death flag, and `MakeDrop` then gathers the items into
 * one loot inventory.
 */
#include "actors/CharacterModel.h"

#include "actors/NeedSlowdown.h"
#include "actors/actions/IdleAction.h"
#include "actors/ai/IBehaviour.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/DesignVectors.h"
#include "design/GameContext.h"
#include "design/RawNodeExtension.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "rules/Arguments.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/effects/Effects.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/resources/StaticResource.h"
#include "rules/states/States.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

const References& Design() { return GameContext::Current().Design(); }

// Overwrites the three numbers in place, so the list already hung into `_node` stays the one that
// is saved.
void Write(Vector3 vector, const ListPtr& list) {
    for (int i = 0; i < 3; ++i) list->Set(i, vector[i]);
}

// Runs while the character is still under construction: its position and rotation exist, but the
// stats, inventories and other parts are still null until `BuildParts`.
Owned<EntityAction> MakeIdleAction(CharacterModel& character) {
    auto idle = MakeOwned<IdleAction>(character);
    idle->Init();
    return idle;
}

// Turns a null default into an exception that names the character. The defaults are null until
// `SetDefaults` has run.
template <class T>
T& Require(T* description, const CharacterModel& character) {
    if (description) return *description;
    throw std::logic_error("\"" + character.Id() + "\" was asked for what only an avatar has");
}

}  // namespace

// The order of the member declarations matters: `_node` comes before the saved fields that
// register in it, and `_position` and `_rotation` before the lists written from them. The
// behaviour id starts empty here and is filled in by `SetBehaviour` at the end, once the saved
// behaviour has been built.
CharacterModel::CharacterModel(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Entity(id),
      _avatarId(_node, "avatar_id", Raw::GetString(save, "avatar_id", "")),
      _name(_node, "name", Raw::GetString(save, "name", "")),
      _locationCharacterId(_node, "luid", Raw::GetString(save, "luid", "")),
      _tsCreate(_node, "ts_create", Raw::GetDouble(save, "ts_create", GameContext::Current().TsNow().Now())),
      _isPlayerCreated(_node, "is_player_created", Raw::GetBool(save, "is_player_created", false)),
      _initedPosition(_node, "inited_position", Raw::GetBool(save, "inited_position", false)),
      _prefabIndex(_node, "prefab_index", Raw::GetInt(save, "prefab_index", 0)),
      _behaviourId(_node, "behaviour", ""),
      _position(LoadVector3(save, "position")),
      _rotation(LoadVector3(save, "rotation")),
      _savedPosition(WriteVector3(Position())),
      _savedRotation(WriteVector3(Rotation())),
      _actions(MakeIdleAction(*this)),
      _ai(_node, save) {
    BuildParts(design, save);

    AddProperty("position", &_position);
    AddProperty("rotation", &_rotation);
    _node.Set("position", _savedPosition);
    _node.Set("rotation", _savedRotation);

    // A new character ends here, without defaults or behaviour, until `Init` supplies them.
    if (AvatarId().empty()) return;
    // A damaged save is refused here. Later, no scene could be built around the character.
    if (!_weaponCell) throw std::invalid_argument("\"equip\" has no cell for a weapon");
    const AvatarDescription& avatar = Design().Avatars()[AvatarId()];
    SetDefaults(avatar);
    // A saved behaviour id takes precedence over the avatar's own behaviour.
    const std::string behaviourId = Raw::GetString(save, "behaviour", "");
    if (behaviourId.empty()) {
        BuildBehaviour(avatar.BehaviourDescription());
    } else {
        SetBehaviour(behaviourId);
    }
}
CharacterModel::~CharacterModel() = default;

// Each part is built first, then embedded and subscribed to, so what happens inside its
// constructor raises no `Changed`. Equipment has to exist before `FindWeaponCell` walks through
// it.
void CharacterModel::BuildParts(const NodePtr& design, const NodePtr& save) {
    _stats =
        std::make_unique<ResourceCollection>(Raw::GetNode(design, "stats"), Raw::TryGetNode(save, "stats"));
    // Subscribed first, so that IsDead is current for every other handler.
    IResource& health = Stats()["health"];
    health.AmountChanged.Add<&CharacterModel::OnHealthChanged>(this);
    // A corpse loads as dead without a time of death, since the event that records it is not
    // raised for the loaded amount.
    _isDead = health.Amount() <= 0;
    for (const auto& [id, stat] : Stats()) {
        // The two lists borrow pointers from `_stats`, which spares `ServerUpdate` and `SkipNeeds`
        // the casts. They are filled only here, so a stat put into the collection later would not
        // be updated by the clock.
        if (auto* recovery = dynamic_cast<RecoveryResource*>(stat.get())) {
            _recoveries.push_back(recovery);
        } else if (auto* consumable = dynamic_cast<ConsumableResource*>(stat.get())) {
            _consumables.push_back(consumable);
        }
    }
    const NodePtr critical = Raw::TryGetNodeById(design, "critical_stats", StatIds);
    for (const JsonEntry& stat : critical) {
        _statsCritical.emplace(stat.Key(), Raw::GetInt(critical, stat.Key(), 0));
    }
    _node.Embed("stats", *_stats);
    AddProperty("stats", _stats.get())->Changed.Add<&CharacterModel::OnStatsChanged>(this);

    _inventories = std::make_unique<game::Inventories>(this, Raw::TryGetNode(save, "inventories"));
    _node.Embed("inventories", *_inventories);
    AddProperty("inventories", _inventories.get())
        ->InventoryChanged.Add<&CharacterModel::OnInventoriesChanged>(this);

    _equip = std::make_unique<game::Inventories>(this, Raw::TryGetNode(save, "equip"));
    _node.Embed("equip", *_equip);
    AddProperty("equip", _equip.get())->InventoryChanged.Add<&CharacterModel::OnInventoriesChanged>(this);
    FindWeaponCell();

    _effects = std::make_unique<game::Effects>(*this, Design().Effects(), Raw::TryGetNode(save, "effects"));
    _node.Embed("effects", *_effects);
    AddProperty("effects", _effects.get())->Changed.Add<&CharacterModel::OnEffectsChanged>(this);

    _states =
        std::make_unique<game::States>(*this, Design().States(), Raw::GetIdList(design, "states", "states"),
                                       Raw::TryGetNode(save, "states"));
    _node.Embed("states", *_states);
    AddProperty("states", _states.get())->Changed.Add<&CharacterModel::OnStatesChanged>(this);

    // Other characters keep a null `_slowdown`. It is declared after `_stats`, so it is destroyed
    // before the stats it was given.
    if (Id() == "default") _slowdown = std::make_unique<NeedSlowdown>(Stats());
}

// Both weapon pointers start out equal; `SwitchDefaultWeapon` later moves only the current one.
// They point into the design data and own nothing.
void CharacterModel::SetDefaults(const AvatarDescription& avatar) {
    _defaultWeapon = _currentDefaultWeapon = &avatar.DefaultWeapon();
    _defaultTool = &avatar.DefaultTool();
}

// The type of the description selects the class to build. The previous behaviour, if there was
// one, is released by the assignment.
void CharacterModel::BuildBehaviour(const IBehaviourDescription& description) {
    _behaviour = FactoryManager::Factory().Build<IBehaviour>(description.Type(), description);
}

// The id is stored last, so that an exception from the lookup or the build leaves the saved id
// unchanged.
void CharacterModel::SetBehaviour(const std::string& behaviourId) {
    const IBehaviourDescription& behaviour = Design().Behaviours()[behaviourId].Behaviour();
    AtPlace("behaviours", behaviourId, [&] { BuildBehaviour(behaviour); });
    _behaviourId = behaviourId;
}

// The order matters: inventories are added before items are put into them, the weapon cell is
// looked up once the equipment exists, and the creation reward comes last because it acts on the
// finished character.
void CharacterModel::Init(const CharacterBirth& birth) {
    _isPlayerCreated = birth.isPlayerCreated;
    _avatarId = birth.avatarId;
    _name = birth.name;
    _tsCreate = birth.tsCreate;
    _prefabIndex = birth.prefabIndex;
    _locationCharacterId = birth.luid;

    const AvatarDescription& avatar = birth.avatar;
    // Only stats that the avatar lists are overwritten; the others keep the amounts from
    // construction.
    for (const auto& [id, amount] : avatar.Stats()) Stats()[id].SetAmount(amount);
    Inventories().AddInventory(Inventory::Build(this, avatar.InventoryId(), 0));
    Equip().AddInventory(Inventory::Build(this, avatar.EquipId(), 0));
    InitInventory(Equip(), avatar.EquipItems());
    InitInventory(Inventories(), avatar.InventoryItems());
    // The search in `BuildParts` ran before this equipment was added.
    FindWeaponCell();
    SetDefaults(avatar);
    BuildBehaviour(avatar.BehaviourDescription());

    Arguments arguments;
    // Without a player the reward still runs, but with empty arguments: even `luid` and
    // `reward_set` are left out.
    if (birth.player) {
        auto& resources = PartOf<ResourceCollection>(birth.player, "resources");
        arguments.AddString("luid", birth.luid);
        arguments.AddLong("reward_set", birth.rewardSet);
        // The index is turned into a level that starts at 1: index 0 is passed as 1, index 4 as 5.
        arguments.AddDouble("player_level",
                            resources.Get<ExperienceResource>("experience").CurrentLevelIndex() + 1);
        for (const char* loot : {"player_first_loot", "player_first_loot_second_floor"}) {
            arguments.AddDouble(loot, resources.Get<StaticResource>(loot).Amount());
        }
    }
    avatar.CreationReward().Award(this, &arguments);
}

// A character created at 100 that dies at 160 reports 60 from then on. While `_tsDeath` is 0, the
// current time is used instead.
double CharacterModel::TimeAlive() const {
    return (_tsDeath > 0 ? _tsDeath : GameContext::Current().TsNow().Now()) - _tsCreate;
}

// Only the step from alive to dead records the time, so further changes at or below 0 do not move
// it. The flag has to be read before it is updated.
void CharacterModel::OnHealthChanged(IResource&, double, double amount) {
    if (amount <= 0 && !_isDead) _tsDeath = GameContext::Current().TsNow().Now();
    _isDead = amount <= 0;
}

void CharacterModel::InitInventory(game::Inventories& inventories,
                                   const std::vector<AvatarInventoryItemDescription>& items) {
    for (const AvatarInventoryItemDescription& item : items) {
        // One is added to the maximum before truncation: a maximum of 3 is passed on as the bound
        // 4.
        const int amount = Random::Shared().Int(item.MinAmount(), TruncateToInt(item.MaxAmount() + 1.0));
        const auto stack = InventoryStack::Build(item.ItemId());
        if (auto* durable = dynamic_cast<DurabilityInventoryStack*>(stack.get())) {
            // `ChangeDurability` takes a difference, so the rolled amount is set against the
            // maximum. With an amount of 30 and a maximum of 100 the change is -70, which leaves
            // 30 of a full stack.
            durable->ChangeDurability(TruncateToInt(1.0 * amount - durable->MaxDurability()));
        } else {
            stack->ChangeAmount(amount);
        }
        inventories.Add(*stack);
    }
}

void CharacterModel::ServerUpdate(double tsNow) {
    for (ConsumableResource* stat : _consumables) stat->Update(tsNow);
    for (RecoveryResource* stat : _recoveries) stat->Update(tsNow);
}

void CharacterModel::SkipNeeds() {
    for (ConsumableResource* stat : _consumables) {
        // A stopped need is passed over, since this call would start it.
        if (stat->IsRunning()) stat->SetIsRunning(true);  // counts from now on
    }
}

void CharacterModel::SetPosition(Vector3 position, bool sendEvent) {
    // A copy, because `Position()` returns a reference to the value that is replaced below.
    const Vector3 old = Position();
    // Flattened before both writes, so the saved and the live position agree: (3, 7, 5) becomes
    // (3, 0, 5) in each. The event comes last, when handlers can already read the new position.
    position.y = 0;
    Write(position, _savedPosition);
    _position.SetValue(position);
    OnChangePosition.Raise(old, position, sendEvent);
}

void CharacterModel::SetRotation(Vector3 rotation) {
    Write(rotation, _savedRotation);
    _rotation.SetValue(rotation);
    OnChangeRotation.Raise(rotation);
}

void CharacterModel::Move(Vector3 position, Vector3 rotation) {
    // Handlers of `OnChangePosition` still see the old rotation, which changes only in the next
    // step.
    SetPosition(position, true);
    SetRotation(rotation);
}

void CharacterModel::ChangeSpeed(float speed) {
    _currentSpeed = speed;
    OnChangeSpeed.Raise(speed);
}

std::vector<TagInventoryCell*> CharacterModel::EquipCells() const {
    std::vector<TagInventoryCell*> cells;
    for (const auto& part : Equip().InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            // The cast gives null for a cell without a tag, and that throws below, so callers
            // never get a null entry.
            cells.push_back(dynamic_cast<TagInventoryCell*>(cell.get()));
            if (cells.back()) continue;
            throw std::invalid_argument("\"" + part->Id() + "\" is worn, but its cell " + cell->Id() +
                                        " has no tag");
        }
    }
    return cells;
}

TagInventoryCell* CharacterModel::FindEquipInventoryCell(const IInventoryStack& stack) const {
    for (TagInventoryCell* cell : EquipCells()) {
        if (cell->Check(stack)) return cell;
    }
    return nullptr;
}

// With several weapon cells the last one wins. The pointer is borrowed from `_equip`, so the
// search has to be repeated when the inventories in it are exchanged.
void CharacterModel::FindWeaponCell() {
    for (TagInventoryCell* cell : EquipCells()) {
        if (cell->Tag() == "weapon") _weaponCell = cell;
    }
}

IInventoryStack* CharacterModel::WeaponStack() const { return _weaponCell ? _weaponCell->Stack() : nullptr; }

// Falls back to the current default weapon in three cases: nothing is held, the held item is worn
// out, or its description names no weapon. A durability of 1 still counts as usable, 0 does not.
// An item without durability is an error in the data and throws.
const WeaponDescription& CharacterModel::Weapon() const {
    const IInventoryStack* stack = WeaponStack();
    if (!stack) return CurrentDefaultWeaponDescription();
    const auto* durable = dynamic_cast<const DurabilityInventoryStack*>(stack);
    if (!durable)
        throw std::invalid_argument("\"" + stack->Id() + "\" is held as a weapon but never wears out");
    if (durable->Durability() < 1) return CurrentDefaultWeaponDescription();
    const WeaponDescription* weapon =
        Design().Items().Get<WeaponItemDescription>(stack->Id()).WeaponDescription();
    return weapon ? *weapon : CurrentDefaultWeaponDescription();
}

const WeaponDescription& CharacterModel::DefaultWeaponDescription() const {
    return Require(_defaultWeapon, *this);
}
const WeaponDescription& CharacterModel::CurrentDefaultWeaponDescription() const {
    return Require(_currentDefaultWeapon, *this);
}
const ToolDescription& CharacterModel::DefaultToolDescription() const { return Require(_defaultTool, *this); }

// The switch is not saved: after loading, `SetDefaults` puts the avatar's weapon back.
void CharacterModel::SwitchDefaultWeapon(std::string_view weaponId) {
    _currentDefaultWeapon = &Design().Weapons()[weaponId];
}

void CharacterModel::Hit(int damage, Vector3 sourcePosition, const WeaponDescription* weapon, int hitState,
                         const std::string& avatarId, const std::string& targetName) {
    IResource& health = Stats()["health"];
    if (health.Amount() > 0) {
        // The details of the hit are stored before the health changes, because `SetAmount` can
        // raise the health event and its handlers may ask who struck the blow. A corpse skips this
        // block and so keeps the details of its fatal hit.
        _lastHitState = hitState;
        _lastWeapon = weapon;
        _lastHitPosition = sourcePosition;
        _lastAvatarId = avatarId;
        _lastTargetName = targetName;
        health.SetAmount(health.Amount() - damage);
    }
    // Hits without a weapon, such as hunger, do not count. The limit keeps the counter from
    // overflowing.
    if (weapon && _aggressionLevel < std::numeric_limits<int>::max()) ++_aggressionLevel;
    OnHit.Raise(*this, damage, sourcePosition, weapon, hitState, avatarId);
}

void CharacterModel::MakeDrop() {
    // Clones, since adding a stack may merge it away, and the corpse keeps its equipment.
    std::vector<Owned<IInventoryStack>> stacks;
    for (const game::Inventories* inventories : {&Inventories(), &Equip()}) {
        for (const auto& part : inventories->InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                if (!cell->IsEmpty()) stacks.push_back(cell->Stack()->Clone());
            }
        }
    }
    // Up to 16 stacks go into `loot_16`; the 17th calls for `loot_24`. Worn items count too.
    auto loot = Inventory::Build(this, stacks.size() < 17 ? "loot_16" : "loot_24", 0);
    // Goes backwards, so that removing one inventory does not shift the indices still to come.
    // `std::ssize` is signed, so with no inventories the loop starts at -1 and does nothing.
    for (auto i = std::ssize(Inventories().InventoryParts()) - 1; i >= 0; --i) {
        Inventories().RemoveInventory(static_cast<int>(i));
    }
    Inventories().AddInventory(std::move(loot));
    for (const auto& stack : stacks) Inventories().Add(*stack);
    // Raised last, so that listeners find the loot already in place.
    CallMakeDrop();
}

}  // namespace game
