#pragma once

#include "platform/base/Life.h"
#include "shop/model/TransactionModels.h"

namespace game {

class ITsNow;

/// The player's store purchases as the server last listed them. Not saved on the device.
class Transactions : public Tracked {
 public:
    /// `products`: the design section "transaction"; `reply`: of "/transactions_unused_get". Throws when it
    /// is malformed.
    Transactions(const ITsNow& tsNow, const NodePtr& products, const NodePtr& reply);

    TransactionModels UsedTransaction;
    TransactionModels UnusedTransaction;

    /// Delivered purchases that the server counts without listing them.
    int CountUseTransaction() const { return _countUseTransaction; }
    /// All delivered purchases.
    int GetCount() const;
    /// Server time of the last delivery.
    double LastTransactionTs() const { return _lastTransactionTs; }

 private:
    int _countUseTransaction;
    double _lastTransactionTs;
};

}  // namespace game
