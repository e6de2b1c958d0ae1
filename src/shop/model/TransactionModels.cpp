/*
 * Keeps purchase records in one list for each transaction id and reads the view settings of
 * transactions. The description decides which ids get a list; the saved records only fill them.
 * AddItem and RemoveItem find the list by the id of the record and then raise OnChange.
 */
#include "shop/model/TransactionModels.h"

#include "platform/base/Math.h"

#include <algorithm>

namespace game {
namespace {

/// The purchase time; the misspelling is the server's.
constexpr std::string_view TimeKey = "purchaise_time";

/// Saturates: an order from after January 2038 is delivered like any other.
int ReadTime(const NodePtr& record) {
    const JsonValue* time = record->Find(TimeKey);
    // An empty text counts as no time, the same as a missing key, and is caught before the value
    // is read as a number.
    if (time && time->GetKind() == JsonValue::Kind::Text && time->AsText().empty()) return 0;
    return RoundToInt(Raw::GetDouble(record, TimeKey, 0));
}

}  // namespace

// The id comes from the key of the list, not from the record, and Serialize leaves it out again.
TransactionModel::TransactionModel(std::string id, const NodePtr& record)
    : TransactionModel(std::move(id), Raw::GetString(record, "order_id", ""), ReadTime(record)) {}

NodePtr TransactionModel::Serialize() const {
    NodePtr node = JsonNode::Make(2);
    node->Set("order_id", _orderId);
    node->Set(TimeKey, _ts);
    return node;
}

TransactionModels::TransactionModels(const NodePtr& description, const NodePtr& records)
    : Table(description, [&](const std::string& id, const NodePtr&) {
          auto list = std::make_unique<std::vector<TransactionModel>>();
          for (const NodePtr& record : Raw::GetNodeList(records, id)) list->emplace_back(id, record);
          return list;
      }) {}

void TransactionModels::AddItem(const TransactionModel& record) {
    Get(record.Id()).push_back(record);
    OnChange.Raise();
}

void TransactionModels::RemoveItem(const TransactionModel& record) {
    std::vector<TransactionModel>& list = Get(record.Id());
    // Removes the first equal record only, so a duplicate stays. OnChange is raised even when none
    // was found.
    if (const auto found = std::ranges::find(list, record); found != list.end()) list.erase(found);
    OnChange.Raise();
}

int TransactionModels::GetCount() const {
    // Counts records over all ids, not the number of lists.
    size_t count = 0;
    for (const auto& [id, list] : *this) count += list->size();
    return static_cast<int>(count);
}

TransactionView::TransactionView(const NodePtr& node)
    : _shopViewId(Raw::GetString(node, "shop_view_id", "")), _isSale(Raw::GetBool(node, "is_sale", false)) {}

TransactionViews::TransactionViews(const NodePtr& node)
    : Table(node, [](const std::string&, const NodePtr& child) {
          return std::make_unique<TransactionView>(child);
      }) {}

}  // namespace game
