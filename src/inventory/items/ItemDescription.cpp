/*
 * Builds the item descriptions and resolves what they refer to while they are being constructed.
 * Weapons and tools are looked up in the current design, so both tables must be filled before the
 * items are built. A missing weapon is logged and leaves a null pointer, while a missing tool
 * stops the build. The registration at the end ties each class to its "type" in the data.
 */
#include "inventory/items/ItemDescription.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/IEquipBehaviour.h"
#include "inventory/tools/ToolDescription.h"
#include "platform/base/Log.h"

namespace game {
namespace {

// EquipBehaviour() dereferences the result without a check, so items that name no behaviour get
// the type "null" instead of none at all.
std::unique_ptr<const IEquipBehaviour> BuildEquipBehaviour(const NodePtr& node) {
    return FactoryManager::Factory().Build<IEquipBehaviour>(Raw::GetString(node, "type", "null"), node);
}

/// A weapon item without its weapon can still be carried, so the game continues. Error reports are grouped by
/// their first words.
const WeaponDescription* FindWeapon(const std::string& item, const std::string& id) {
    const WeaponDescription* weapon = GameContext::Current().Design().Weapons().Find(id);
    if (!weapon) {
        LogError("weapon_description: References.Instance = False descrNode = False, \"" + item +
                 "\" names the weapon \"" + id + "\"");
    }
    return weapon;
}

// Adds no data to the base. Like the two classes below it is local to this file, so other code can
// hold it only as an ItemDescription.
class ResourceItemDescription : public ItemDescription {
 public:
    using ItemDescription::ItemDescription;
};

class FurnitureItemDescription : public ItemDescription {
 public:
    using ItemDescription::ItemDescription;
};

class FoodItemDescription : public ItemDescription {
 public:
    using ItemDescription::ItemDescription;
};

}  // namespace

EquipItemDescription::EquipItemDescription(const std::string& id, const NodePtr& node)
    : ItemDescription(id, node),
      _equipBehaviour(BuildEquipBehaviour(Raw::TryGetNode(node, "equip_behaviour"))) {}

// Defined here because the header only declares IEquipBehaviour, and std::unique_ptr needs the
// complete type to delete it.
EquipItemDescription::~EquipItemDescription() = default;

WeaponItemDescription::WeaponItemDescription(const std::string& id, const NodePtr& node)
    : EquipItemDescription(id, node), _weapon(FindWeapon(id, Raw::GetId(node, "weapon", "weapons"))) {}

// The tool is held as a reference, so it has to exist: an unknown id throws, unlike an unknown
// weapon.
GatheringItemDescription::GatheringItemDescription(const std::string& id, const NodePtr& node)
    : WeaponItemDescription(id, node),
      _tool(GameContext::Current().Design().Tools()[Raw::GetId(node, "tool", "tools")]) {}

void RegisterItemDescription(FactoryBuilder& factory) {
    factory.AddVariant<ItemDescription, ResourceItemDescription>("resource");
    factory.AddVariant<ItemDescription, FurnitureItemDescription>("furniture");
    factory.AddVariant<ItemDescription, FoodItemDescription>("food");
    factory.AddVariant<ItemDescription, EquipItemDescription>("equip");
    factory.AddVariant<ItemDescription, WeaponItemDescription>("weapon");
    factory.AddVariant<ItemDescription, GatheringItemDescription>("gathering");
}

}  // namespace game
