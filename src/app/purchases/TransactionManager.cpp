#include "app/purchases/TransactionManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/accounts/AuthenticationManager.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "app/purchases/Transactions.h"
#include "app/save/CryptoManager.h"
#include "app/save/PlayersManager.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "world/player/Player.h"

namespace game {

TransactionManager::TransactionManager() = default;
TransactionManager::~TransactionManager() = default;

void TransactionManager::Init(GameManager& manager) {
    _manager = &manager;
    _inited = false;
}

void TransactionManager::Dispose() {
    StopRoutines();
    _inited = false;
    _manager = nullptr;
    _transactions = nullptr;
    _requests.Renew();  // the replies belong to an account that is being replaced
}

std::unique_ptr<Transactions> TransactionManager::Build(const NodePtr& reply) const {
    return std::make_unique<Transactions>(_manager->TsNow(), _manager->References().GetNode("transaction"),
                                          reply);
}

// After a reconnect the records stay until the reply replaces them: a redeem that is still queued marks them
// as used on the server and has to deliver them.
void TransactionManager::LoadTransaction() {
    if (!_transactions) _transactions = Build(JsonNode::Make());
    SendFetch();
}

void TransactionManager::AddTransaction(const std::string& id, const std::string& orderId, int ts) {
    Log("id add transaction " + id);
    if (!_transactions) _transactions = Build(JsonNode::Make());
    _transactions->UnusedTransaction.AddItem({id, orderId, ts});
}

TransactionModel TransactionManager::GetTransaction(const std::string& id) const { return {id, "", 0}; }

int TransactionManager::Count() const { return _transactions ? _transactions->CountUseTransaction() : 0; }

bool TransactionManager::BeginRequest() {
    if (++_requestsCounter > RequestsMax) {
        _manager->ModalDialogsManager->ConnectionNotFoundDialog->Show();
        return false;
    }
    _manager->RequestManager->ClearSaveRequest();
    return true;
}

/// Only bad replies end the session. The reply handler has already used up the last try or sent another.
void TransactionManager::OnNetworkError(void (TransactionManager::*send)()) {
    if (_requestsCounter > RequestsMax) StartRoutine(ResumeWithNetwork(send));
}

Routine TransactionManager::ResumeWithNetwork(void (TransactionManager::*send)()) {
    const RequestManager& requests = *_manager->RequestManager;
    const int64_t lastTs = requests.ServerTs();
    while (requests.ServerTs() == lastTs) co_await EndOfFrame{};  // until a ping gets through
    _requestsCounter = 0;
    (this->*send)();
}

void TransactionManager::SendFetch() {
    if (!BeginRequest()) return;
    const auto onError = [this](const std::string& error) {
        if (error.empty()) return;
        Report("transactions_unused_get_error", "error = " + error);
        OnNetworkError(&TransactionManager::SendFetch);
    };
    _manager->RequestManager->SendPostRequest(
        1, _manager->UrlServer(), "/transactions_unused_get", {},
        _requests.Bind([this](const std::string& text) { OnComplete(text); }), _requests.Bind(onError), true);
}

void TransactionManager::OnComplete(const std::string& text) {
    Log(Reply::Excerpt(text));
    const auto reportMalformed = [&](const std::string& reason) {
        Report("transaction_request_on_complete", "responce = " + Reply::Excerpt(text) + ": " + reason);
    };
    const Reply reply(text);
    AuthenticationManager& account = *_manager->AuthenticationManager;
    if (reply.IsOk()) account.Confirm();
    const std::string refusal = reply.Text("error");
    const bool isRefused = refusal == "auth";
    // A damaged account may also break the path of the request.
    const bool mayBeDamaged = isRefused || refusal == "unknown_call";
    if ((isRefused && account.ReplaceRefused()) || (mayBeDamaged && account.RepairRefused())) {
        _requestsCounter = 0;
        return;
    }
    if (!text.empty() && !reply.IsJson()) reportMalformed(reply.ParseError());
    if (!reply.IsOk() || refusal == "missing") return SendFetch();
    try {
        _transactions = Build(reply.Node());
    } catch (const std::exception& error) {
        reportMalformed(error.what());
        return SendFetch();
    }
    _requestsCounter = 0;
    // The size counts the products of the design data, so a redeem is sent also when no record is waiting.
    _transactions->UnusedTransaction.Size() == 0 ? CallUseComplete() : void(UseAllUnusedTransaction());
}

// The redeem marks every order of the account as used, and from then on only the save holds its goods.
bool TransactionManager::UseAllUnusedTransaction() {
    const bool isSaved = DeliverUnused();
    isSaved ? SendUseTransaction() : CallUseComplete();
    return isSaved;
}

bool TransactionManager::DeliverUnused() {
    Player& player = *_manager->Player();
    bool isWaiting = false;
    for (const auto& [product, records] : _transactions->UnusedTransaction) {
        for (const TransactionModel& record : *records) {
            isWaiting = true;
            if (player.AddDeliveredOrder(record.OrderId())) Reward(record);
        }
    }
    if (!isWaiting) return true;
    // Also when nothing is new: the save after an earlier delivery may have failed.
    const bool isSaved = _manager->CryptoManager->SaveAndWait();
    _manager->PlayersManager->SetIsNeedGuaranteed(true);  // the server's copy must have the goods, too
    return isSaved;
}

void TransactionManager::SendUseTransaction() {
    if (!BeginRequest()) return;
    const auto onError = [this](const std::string& error) {
        if (error.empty()) return;
        Report("transactions_use_error", "error = " + error);
        OnNetworkError(&TransactionManager::SendUseTransaction);
    };
    _manager->RequestManager->SendGetRequest(
        2, _manager->UrlServer(), "/transactions_use", {},
        _requests.Bind([this](const std::string& text) { OnCompleteUse(text); }), _requests.Bind(onError),
        true);
}

void TransactionManager::OnCompleteUse(const std::string& text) {
    const Reply reply(text);
    if (!reply.Node() || reply.Text("error") == "missing") return SendUseTransaction();
    _requestsCounter = 0;
    // An error of the server's own keeps nobody out: the goods are saved, and the next cycle redeems them.
    if (!reply.IsOk()) return CallUseComplete();
    std::vector<TransactionModel> redeemed;
    for (const auto& [product, records] : _transactions->UnusedTransaction) {
        redeemed.insert(redeemed.end(), records->begin(), records->end());
    }
    for (const TransactionModel& record : redeemed) {
        _transactions->UnusedTransaction.RemoveItem(record);
        _transactions->UsedTransaction.AddItem(record);
    }
    CallUseComplete();
}

void TransactionManager::Reward(const TransactionModel& record) {
    try {
        _manager->References().Actions()[record.Id()].Make(_manager->Player());
    } catch (const std::exception& error) {
        return Report("transaction_reward_error",
                      record.Id() + ", order " + Reply::Excerpt(record.OrderId()) + ": " + error.what());
    }
    OnReward.Raise(record.Id());
}

void TransactionManager::CallUseComplete() {
    _manager->ModalDialogsManager->ConnectionNotFoundDialog->Close();
    _manager->Player()->SetTransactions(_transactions->GetCount(), _transactions->LastTransactionTs());
    OnUseComplete.Raise();
    if (!std::exchange(_inited, true)) OnInitCompleate.Raise();
}

void TransactionManager::Report(const char* name, const std::string& message) const {
    _manager->Services().device->errorReports->Report(name, message);
}

}  // namespace game
