#pragma once

#include "design/IndexedCollection.h"

namespace game {

class IRequirement;
class IReward;
class IToolFinder;

/// A tree, rock or plant that is gathered one unit at a time. It stays in its location when it is used up.
class ResourceObjectModel : public IModel, public IIdentified, public ILiveModel {
 public:
    ResourceObjectModel(std::string id, const NodePtr& design, const NodePtr& save);
    ~ResourceObjectModel() override;

    const std::string& Id() const override { return _id; }
    const LiveNode& Node() const override { return _node; }

    /// The units of a new object.
    int Health() const { return _health; }
    /// For the character that gathers the last unit.
    const IReward& CharacterGatheringReward() const { return *_characterGatheringReward; }
    /// For the player, with every unit.
    const IReward& GatheringReward() const { return *_gatheringReward; }
    const IToolFinder& ToolFinder() const { return *_toolFinder; }
    const IRequirement& InventoryRequirement() const { return *_inventoryRequirement; }
    float Radius() const { return _radius; }

    /// Set by the scene, not saved.
    const Vector3& Position() const { return _position; }
    void SetPosition(Vector3 position) { _position = {position.x, 0, position.z}; }

    /// The units left; not clamped at 0.
    int Amount() const { return _amount; }
    void SetAmount(int amount);

    /// With the old and the new amount, before `Changed`.
    Event<int, int> OnAmountChanged;
    Event<ResourceObjectModel&> Changed;

 private:
    std::string _id;
    int _health;
    std::unique_ptr<const IReward> _characterGatheringReward, _gatheringReward;
    std::unique_ptr<const IToolFinder> _toolFinder;
    float _radius;
    std::unique_ptr<const IRequirement> _inventoryRequirement;
    Vector3 _position{0, 0, 0};
    LiveNode _node{1};
    Saved<int> _amount;
};

struct ResourceObjectContext {
    /// The design section "resource_objects".
    NodePtr descriptions;
};

class ResourceObjects : public IndexedCollection<ResourceObjectModel, ResourceObjectContext> {
 public:
    ResourceObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save);

 private:
    Owned<ResourceObjectModel> BuildItem(const std::string& descriptionId, const NodePtr& save) override;
    const std::string& GetDescriptionId(const ResourceObjectModel& item) const override { return item.Id(); }
    const std::string& GetItemId(const ResourceObjectModel& item) const override { return item.Id(); }
    void AttachItem(ResourceObjectModel& item) override;
    void DetachItem(ResourceObjectModel& item) override;
    void OnItemChanged(ResourceObjectModel&) { CallChanged(); }
};

}  // namespace game
