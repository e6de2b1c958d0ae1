/*
 * Implements loot containers and their collection. A container is built from its design and save,
 * and a new one is then filled by `Init`. Changes to its items or its lock raise the container's
 * `Changed`, which the collection passes on as its own change. The live node holds the inventories
 * and the unlock state for saving.
 */
#include "location/model/LootObjectModel.h"

#include "inventory/Inventories.h"
#include "inventory/progress/UnlockModel.h"
#include "rules/Arguments.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

LootObjectModel::LootObjectModel(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Entity(id),
      _inventoryId(Raw::GetId(design, "inventory", "inventories")),
      _creationReward(BuildRule<IReward>(design, "creation_reward")) {
    // The unlock model gets the whole save rather than a child node, because its state is stored
    // beside "inventories" as "unlocked".
    BuildInventories(Raw::TryGetNode(save, "inventories"));
    _unlockDescription = std::make_unique<const UnlockDescription>("unlock", design);
    _unlockModel = std::make_unique<game::UnlockModel>(*_unlockDescription, save);
    AddProperty("unlock", _unlockModel.get())->OnChanged.Add<&LootObjectModel::OnUnlockChanged>(this);
    _node.Set("unlocked", _unlockModel->State());
}
// Defined here because the header only forward-declares the types that the unique pointers delete.
LootObjectModel::~LootObjectModel() = default;

// Starts from empty inventories, so earlier contents are lost. The inventory is added before the
// award, which needs somewhere to put its items. `player` must have "resources".
void LootObjectModel::Init(IEntity* player, int rewardSet) {
    BuildInventories(JsonNode::Make());
    AtPlace("loot_objects", Id(),
            [&] { _inventories->AddInventory(Inventory::Build(nullptr, _inventoryId, 0)); });

    auto& resources = PartOf<ResourceCollection>(player, "resources");
    Arguments arguments;
    arguments.AddLong("reward_set", rewardSet);
    // The level index starts at 0, so a new player counts as level 1.
    arguments.AddDouble("player_level",
                        resources.Get<ExperienceResource>("experience").CurrentLevelIndex() + 1);
    for (const char* counter : {"player_first_loot", "player_first_loot_second_floor"}) {
        arguments.AddDouble(counter, resources[counter].Amount());
    }
    AtPlace("loot_objects", Id(), [&] { _creationReward->Award(this, &arguments); });
}

// A new `Inventories` object needs all three links again: the property for rewards and rules, the
// handler for `Changed`, and the embedded node for saving.
void LootObjectModel::BuildInventories(const NodePtr& save) {
    _inventories = std::make_unique<game::Inventories>(nullptr, save);
    ExchangeProperty("inventories", _inventories.get());
    _inventories->InventoryChanged.Add<&LootObjectModel::OnInventoryChanged>(this);
    _node.Embed("inventories", *_inventories);
}

void LootObjectModel::OnUnlockChanged(bool state) {
    // The node is updated first, so a listener that saves at once writes the new state.
    _node.Set("unlocked", state);
    Changed.Raise(*this);
}

LootObjects::LootObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save)
    : IndexedCollection(tsNow, {std::move(descriptions)}) {
    // Called from this body because virtual calls reach the overrides of this class only after the
    // base constructor has finished.
    Load(save);
}

// The description id also becomes the object's id, so containers of one kind share it. The result
// is not filled; that takes `Init`.
Owned<LootObjectModel> LootObjects::BuildItem(const std::string& descriptionId, const NodePtr& save) {
    const NodePtr design = Raw::GetNode(Context().descriptions, descriptionId);
    return AtPlace("loot_objects", descriptionId,
                   [&] { return MakeOwned<LootObjectModel>(descriptionId, design, save); });
}

void LootObjects::AttachItem(LootObjectModel& item) { item.Changed.Add<&LootObjects::OnItemChanged>(this); }
void LootObjects::DetachItem(LootObjectModel& item) {
    item.Changed.Remove<&LootObjects::OnItemChanged>(this);
}

}  // namespace game
