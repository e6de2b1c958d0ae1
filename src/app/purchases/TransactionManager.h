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

/// Delivers store purchases. A cycle fetches the player's records, redeems them on the server and makes the
/// design action named like each product. It runs at start-up; a verified purchase adds its record and
/// redeems at once.
///
/// A purchase is lost only if the game dies between the server's redeem and the save that follows it.
class TransactionManager : public ManagerBase {
 public:
    /// Requests without an "ok" reply, after which the connection notice is shown instead of another one.
    static constexpr int RequestsMax = 3;

    TransactionManager();
    ~TransactionManager() override;

    void Init(GameManager& manager) override;
    void Dispose() override;

    void LoadTransaction();
    /// Adds a purchase that the server has verified.
    void AddTransaction(const std::string& id, const std::string& orderId, int ts);
    void UseAllUnusedTransaction() { SendUseTransaction(); }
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
    void SendFetch();
    void OnComplete(const std::string& text);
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
