#pragma once

#include "design/Model.h"
#include "design/Table.h"
#include "platform/base/Event.h"

#include <string>
#include <vector>

namespace game {

/// A store purchase. Not part of the local save: the server keeps these.
class TransactionModel {
 public:
    /// From a record of the server's reply.
    TransactionModel(std::string id, const NodePtr& record);
    TransactionModel(std::string id, std::string orderId, int ts)
        : _id(std::move(id)), _orderId(std::move(orderId)), _ts(ts) {}

    /// The product, a key of "transaction" in the design data.
    const std::string& Id() const { return _id; }
    const std::string& OrderId() const { return _orderId; }
    /// Purchase time in server seconds.
    int Ts() const { return _ts; }
    NodePtr Serialize() const;

    bool operator==(const TransactionModel&) const = default;

 private:
    std::string _id, _orderId;
    int _ts;
};

/// Purchases by product: one list for every product of the design data, in its order.
class TransactionModels : protected Table<std::vector<TransactionModel>> {
 public:
    /// `description`: the section "transaction". Records of other products are ignored.
    TransactionModels(const NodePtr& description, const NodePtr& records);

    using Table::begin;
    using Table::Contains;
    using Table::end;
    using Table::Size;
    const std::vector<TransactionModel>& operator[](std::string_view id) const { return Get(id); }

    // An unknown product is an error.
    void AddItem(const TransactionModel& record);
    void RemoveItem(const TransactionModel& record);
    int GetCount() const;
    /// Always empty.
    NodePtr Serialize() const { return JsonNode::Make(); }

    Event<> OnChange;
};

/// What the purchase-complete dialog shows for a product.
class TransactionView {
 public:
    explicit TransactionView(const NodePtr& node);

    const std::string& ShopViewId() const { return _shopViewId; }
    bool IsSale() const { return _isSale; }

 private:
    std::string _shopViewId;
    bool _isSale;
};

class TransactionViews : public Table<const TransactionView> {
 public:
    explicit TransactionViews(const NodePtr& node);
};

}  // namespace game
