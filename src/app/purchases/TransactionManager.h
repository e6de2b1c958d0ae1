#pragma once

#include "app/ManagerBase.h"
#include "app/network/BoundCallback.h"
#include "platform/base/Event.h"
#include "platform/json/Json.h"

#include <memory>
#include <string>

namespace game {

class TransactionModel;
class Transactions;

/// Delivers store purchases. A cycle fetches the player's unused orders, makes the design action named like
/// each product, and redeems the orders on the server. It runs at start-up; a verified purchase adds its
/// record and is delivered at once.
///
/// Each order is delivered exactly once: its id goes into the same save as its goods, and the redeem is sent
/// only when that save is on disk. Whatever fails before that is repeated by the next cycle.
class TransactionManager : public ManagerBase {
 public:
    /// Requests without an "ok" reply, after which the connection notice is shown instead of another one. If
    /// the network was at fault, it closes by itself and the cycle goes on.
    static constexpr int RequestsMax = 3;

    TransactionManager();
    ~TransactionManager() override;

    void Init(GameManager& manager) override;
    void Dispose() override;

    void LoadTransaction();
    /// Adds a purchase that the server has verified.
    void AddTransaction(const std::string& id, const std::string& orderId, int ts);
    /// Delivers, saves and redeems what is waiting. False when it could not be saved: the cycle then ends
    /// without the redeem.
    bool UseAllUnusedTransaction();
    /// A blank record of the product.
    TransactionModel GetTransaction(const std::string& id) const;
    /// The delivered purchases that the server counted at the last fetch.
    int Count() const;

    /// After each cycle.
    Event<> OnUseComplete;
    /// After the first cycle since Init (OnInitComplete).
    Event<> OnInitCompleate;
    /// For each delivered record, with its product.
    Event<const std::string&> OnReward;

 private:
    std::unique_ptr<Transactions> Build(const NodePtr& reply) const;
    /// False when the requests are used up.
    bool BeginRequest();
    void OnNetworkError(void (TransactionManager::*send)());
    Routine ResumeWithNetwork(void (TransactionManager::*send)());
    void SendFetch();
    void OnComplete(const std::string& text);
    bool DeliverUnused();
    void SendUseTransaction();
    void OnCompleteUse(const std::string& text);
    void Reward(const TransactionModel& record);
    void CallUseComplete();
    void Report(const char* name, const std::string& message) const;

    GameManager* _manager = nullptr;
    std::unique_ptr<Transactions> _transactions;
    bool _inited = false;
    int _requestsCounter = 0;
    CallbackScope _requests;
};

}  // namespace game
