#pragma once

#include "design/Description.h"

namespace game {

class IEquipBehaviour;
class ToolDescription;
class WeaponDescription;

/// What an item is for, one entry of "items". How it stacks is in "inventory_stacks" under the same id.
class ItemDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<ItemDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// Can be worn.
class EquipItemDescription : public ItemDescription {
 public:
    EquipItemDescription(const std::string& id, const NodePtr& node);
    ~EquipItemDescription() override;
    const IEquipBehaviour& EquipBehaviour() const { return *_equipBehaviour; }

 private:
    std::unique_ptr<const IEquipBehaviour> _equipBehaviour;
};

class WeaponItemDescription : public EquipItemDescription {
 public:
    WeaponItemDescription(const std::string& id, const NodePtr& node);
    /// Null when the design data names a weapon that it does not have.
    const game::WeaponDescription* WeaponDescription() const { return _weapon; }

 private:
    const game::WeaponDescription* _weapon;
};

/// A gathering tool, which is also a weapon.
class GatheringItemDescription : public WeaponItemDescription {
 public:
    GatheringItemDescription(const std::string& id, const NodePtr& node);
    const game::ToolDescription& ToolDescription() const { return _tool; }

 private:
    const game::ToolDescription& _tool;
};

}  // namespace game
