#pragma once

#include "design/Description.h"

#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace game {

class IBehaviourDescription;
class IReward;
class ToolDescription;
class WeaponDescription;

/// A starting item, ["bandage", [0, 2]]: the range is its amount, or its durability if it has one.
class AvatarInventoryItemDescription {
 public:
    explicit AvatarInventoryItemDescription(const ListPtr& list);

    const std::string& ItemId() const { return _itemId; }
    // Inclusive.
    int MinAmount() const { return _minAmount; }
    int MaxAmount() const { return _maxAmount; }

 private:
    std::string _itemId;
    int _minAmount, _maxAmount;
};

/// A kind of creature or person, one entry of "avatars": a wolf, a bandit, the player. Characters are created
/// from it.
class AvatarDescription : public Description {
 public:
    AvatarDescription(const std::string& id, const NodePtr& node);
    ~AvatarDescription() override;

    const IBehaviourDescription& BehaviourDescription() const { return *_behaviour; }
    /// Its entry of "characters", which defines its stats and states.
    const std::string& CharacterId() const { return _characterId; }
    // With empty hands.
    const WeaponDescription& DefaultWeapon() const { return _defaultWeapon; }
    const ToolDescription& DefaultTool() const { return _defaultTool; }
    /// Its initial stats.
    const std::vector<std::pair<std::string, float>>& Stats() const { return _stats; }

    // Entries of "inventories", and their starting items.
    const std::string& InventoryId() const { return _inventoryId; }
    const std::string& EquipId() const { return _equipId; }
    const std::vector<AvatarInventoryItemDescription>& InventoryItems() const { return _inventoryItems; }
    const std::vector<AvatarInventoryItemDescription>& EquipItems() const { return _equipItems; }

    /// For the character after each of its attacks.
    const IReward& AttackReward() const { return *_attackReward; }
    /// Awarded to the character when a weapon hits it, with the weapon's "cleanliness_penalty" as an
    /// argument.
    const IReward& TakeDamageReward() const { return *_takeDamageReward; }
    /// For the player who kills it.
    const IReward& KillReward() const { return *_killReward; }
    /// Awarded to the new character. When there is a player, it gets the arguments "luid", "reward_set",
    /// "player_level", "player_first_loot" and "player_first_loot_second_floor".
    const IReward& CreationReward() const { return *_creationReward; }

    const std::set<std::string, std::less<>>& Tags() const { return _tags; }

 private:
    std::unique_ptr<const IBehaviourDescription> _behaviour;
    std::string _characterId;
    const WeaponDescription& _defaultWeapon;
    const ToolDescription& _defaultTool;
    std::vector<std::pair<std::string, float>> _stats;
    std::string _inventoryId, _equipId;
    std::vector<AvatarInventoryItemDescription> _equipItems, _inventoryItems;
    std::unique_ptr<const IReward> _attackReward, _takeDamageReward, _killReward, _creationReward;
    std::set<std::string, std::less<>> _tags;
};

}  // namespace game
