/*
 * Keeps the number of units left in a gathered object and passes its changes on to the owning
 * collection. The design entry gives the full amount and the rules, and the save may override the
 * amount. ResourceObjects builds items from their design entries, listens to Changed while they
 * are attached, and reports it through CallChanged.
 */
#include "location/model/ResourceObjectModel.h"

#include "actors/tools/ToolFinder.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {

// With health 5, a save without an amount starts at 5 and one with amount 2 starts at 2. The
// amount reads _health, which must therefore stay declared before it.
ResourceObjectModel::ResourceObjectModel(std::string id, const NodePtr& design, const NodePtr& save)
    : _id(std::move(id)),
      _health(Raw::GetInt(design, "health", 0)),
      _characterGatheringReward(BuildRule<IReward>(design, "character_gathering_reward")),
      _gatheringReward(BuildRule<IReward>(design, "gathering_reward")),
      _toolFinder(BuildRule<IToolFinder>(design, "tool_finder")),
      _radius(Raw::GetFloat(design, "radius", 0)),
      _inventoryRequirement(BuildRule<IRequirement>(design, "inventory_requirement")),
      _amount(_node, "amount", Raw::GetInt(save, "amount", _health)) {}
ResourceObjectModel::~ResourceObjectModel() = default;

// The new amount is stored before either event, so handlers that read Amount see it. Setting the
// same value raises both events too.
void ResourceObjectModel::SetAmount(int amount) {
    const int old = _amount;
    _amount = amount;
    OnAmountChanged.Raise(old, amount);
    Changed.Raise(*this);
}

ResourceObjects::ResourceObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save)
    : IndexedCollection(tsNow, {std::move(descriptions)}) {
    Load(save);
}

Owned<ResourceObjectModel> ResourceObjects::BuildItem(const std::string& descriptionId, const NodePtr& save) {
    return MakeOwned<ResourceObjectModel>(descriptionId, Raw::GetNode(Context().descriptions, descriptionId),
                                          save);
}

void ResourceObjects::AttachItem(ResourceObjectModel& item) {
    item.Changed.Add<&ResourceObjects::OnItemChanged>(this);
}
void ResourceObjects::DetachItem(ResourceObjectModel& item) {
    item.Changed.Remove<&ResourceObjects::OnItemChanged>(this);
}

}  // namespace game
