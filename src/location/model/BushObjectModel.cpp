/*
 * Builds every bush straight from its design entry; the save node given to BuildItem goes unused.
 */
#include "location/model/BushObjectModel.h"

namespace game {

BushObjectModel::BushObjectModel(std::string id, const NodePtr& design)
    : _id(std::move(id)), _radius(Raw::GetFloat(design, "radius", 0)) {}

BushObjects::BushObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save)
    : IndexedCollection(tsNow, {std::move(descriptions)}) {
    // Called from the body because virtual calls made during the base constructor would not reach
    // the overrides here.
    Load(save);
}

Owned<BushObjectModel> BushObjects::BuildItem(const std::string& descriptionId, const NodePtr&) {
    return MakeOwned<BushObjectModel>(descriptionId, Raw::GetNode(Context().descriptions, descriptionId));
}

}  // namespace game
