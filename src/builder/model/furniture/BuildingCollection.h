#pragma once

#include "design/Description.h"
#include "design/Saved.h"
#include "inventory/rules/InventoryRules.h"
#include "platform/base/Event.h"
#include "rules/IReward.h"

#include <map>

namespace game {

/// An entry of "builder_collections".
class IBuildingCollectionDescription : public Description {
 public:
    using Description::Description;
    /// The required amount of each item.
    virtual const StackCounts& Collections() const = 0;
    virtual const IReward& Reward() const = 0;
};

class BuildingCollectionDescription : public IBuildingCollectionDescription {
 public:
    BuildingCollectionDescription(const std::string& id, const NodePtr& node);
    const StackCounts& Collections() const override { return _collections; }
    const IReward& Reward() const override { return *_reward; }

 private:
    StackCounts _collections;
    std::unique_ptr<const IReward> _reward;
};

/// A building project. The player hands items over until every required amount is reached ("builded", that is
/// built), then completes it once for its reward. Owned by its furniture piece; saved as
/// {"collections": {item: amount}, "completed"}.
class BuildingCollection : public IModel, public ILiveModel {
 public:
    BuildingCollection(const IBuildingCollectionDescription& description, const NodePtr& save);

    const IBuildingCollectionDescription& Description() const { return _description; }
    /// The collected amount of each item of the description.
    const std::map<std::string, int>& Amounts() const { return _amounts; }
    bool IsBuilded() const;
    bool IsCompleted() const { return _completed; }

    /// Takes no more than is missing; returns the units that it did not take.
    int Add(const std::string& id, int amount);
    /// For prebuilt pieces: raises only Changed.
    void Set(const std::string& id, int amount);

    /// Whether the item belongs to the collection, however much of it is missing.
    bool CheckCollect(const Inventories& inventories, const IInventoryStack* stack) const;
    /// Hands over a stack that lies in `inventories`; the surplus stays there.
    void Collect(Inventories& inventories, IInventoryStack& stack);
    bool CheckComplete() const { return !_completed && IsBuilded(); }
    void Complete(IEntity* player);

    const LiveNode& Node() const override { return _rawData; }

    /// The Add that reached the last amount.
    Event<BuildingCollection&> Builded;
    Event<BuildingCollection&> Completed;
    /// With the item id and its old and new amount.
    Event<BuildingCollection&, const std::string&, int, int> CollectionItemChanged;
    /// After each of the others, and after Set and Collect.
    Event<BuildingCollection&> Changed;

 private:
    /// Caps the amount at what is required, and returns what it stored.
    int Store(const std::string& id, int amount);

    const IBuildingCollectionDescription& _description;
    std::map<std::string, int> _amounts;
    LiveNode _rawData{"collections", "completed"};
    NodePtr _rawCollectionsSave = JsonNode::Make();
    Saved<bool> _completed;
};

}  // namespace game
