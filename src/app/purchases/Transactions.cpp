/*
 * Builds the lists of used and unused purchases from the server's reply and keeps the totals that
 * go with them.
 */
#include "app/purchases/Transactions.h"

#include "design/GameContext.h"
#include "design/RawNodeExtension.h"
#include "platform/base/Math.h"

namespace game {

Transactions::Transactions(const ITsNow& tsNow, const NodePtr& products, const NodePtr& reply)
    : UsedTransaction(products, Raw::TryGetNode(reply, "used_transactions")),
      UnusedTransaction(products, Raw::TryGetNode(reply, "unused_transactions")),
      _countUseTransaction(Raw::GetInt(reply, "used_transactions_count", 0)),
      _lastTransactionTs(Raw::GetDouble(reply, "last_transaction_ts", 0)) {
    // Added after the lists are filled, so the reply's own time stands until a later delivery
    // changes the used list.
    UsedTransaction.OnChange.Add(this, [this, &tsNow] { _lastTransactionTs = tsNow.Now(); });
}

int Transactions::GetCount() const {
    // Added up as double, since a large count from the server could overflow an int.
    return TruncateToInt(1.0 * _countUseTransaction + UsedTransaction.GetCount());
}

}  // namespace game
