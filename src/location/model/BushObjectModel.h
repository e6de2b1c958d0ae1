/*
 * Keeps the bushes of a location as items that carry a radius from the design and a position
 * supplied from outside. The collection creates them by description id and uses that same string
 * as the item id, so the id names the kind of bush, not the single one.
 */
#pragma once

#include "design/IndexedCollection.h"

namespace game {

/// A bush that characters hide in. It saves nothing but its description id.
class BushObjectModel : public IModel, public IIdentified, public ILiveModel {
 public:
    BushObjectModel(std::string id, const NodePtr& design);

    const std::string& Id() const override { return _id; }
    const LiveNode& Node() const override { return _node; }
    float Radius() const { return _radius; }

    /// Set by the scene, not saved.
    const Vector3& Position() const { return _position; }
    // Bushes lie on the ground plane, so the height is dropped: (3, 7, 5) is stored as (3, 0, 5).
    void SetPosition(Vector3 position) { _position = {position.x, 0, position.z}; }

 private:
    std::string _id;
    float _radius;
    Vector3 _position{0, 0, 0};
    LiveNode _node;
};

struct BushObjectContext {
    /// The design section "bush_objects".
    NodePtr descriptions;
};

class BushObjects : public IndexedCollection<BushObjectModel, BushObjectContext> {
 public:
    BushObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save);

 private:
    Owned<BushObjectModel> BuildItem(const std::string& descriptionId, const NodePtr& save) override;
    const std::string& GetDescriptionId(const BushObjectModel& item) const override { return item.Id(); }
    const std::string& GetItemId(const BushObjectModel& item) const override { return item.Id(); }
    void AttachItem(BushObjectModel&) override {}
    void DetachItem(BushObjectModel&) override {}
};

}  // namespace game
