#pragma once

#include "design/Model.h"
#include "design/Table.h"
#include "platform/base/Event.h"

namespace game {

class IEntity;
class IInventoryStack;
class IPrice;
class Inventories;

/// A paint pattern that can be bought for a vehicle, any number of times. Its id is that of the pattern item.
/// It has no state: the vehicle saves which pattern it wears.
class PaintPatternModel : public IModel, public Identified, public ISerializableNode {
 public:
    PaintPatternModel(const std::string& id, const NodePtr& design);
    ~PaintPatternModel() override;

    /// The buyer can pay the price.
    bool Check(const IEntity& buyer) const;
    /// Uses up one pattern item of `stack`, which lies in `slots`, and pays. Does nothing if Check fails.
    void Buy(IEntity& buyer, Inventories& slots, IInventoryStack& stack);
    /// The part and the cell that hold this very stack; -1 for both when none does.
    static void FindStack(const Inventories& inventories, const IInventoryStack& stack, int& inventoryIndex,
                          int& cellIndex);
    NodePtr Serialize() const override { return JsonNode::Make(); }

    void CallChanged() { Changed.Raise(*this); }
    /// It was bought.
    Event<PaintPatternModel&> Changed;

 private:
    std::unique_ptr<const IPrice> _price;
};

/// The patterns of one vehicle by id.
class PaintPatternModels : public Tracked, public ISerializableNode, public Table<PaintPatternModel> {
 public:
    explicit PaintPatternModels(const NodePtr& design);

    NodePtr Serialize() const override;

    /// With the pattern that was bought.
    Event<PaintPatternModel&> Changed;

 private:
    void OnPatternChanged(PaintPatternModel& pattern) { Changed.Raise(pattern); }
};

}  // namespace game
