/*
 * Runs the link between one provider account and the game account, from sign-in to the server's
 * answer. BindAndLogin signs in and sends "get"; OnAuthReply then binds, finishes, or asks the
 * player about other progress. UnbindService goes straight to the server. Both flows end in
 * CompleteBinding, which updates the player's record and tells the listeners, except when the
 * player agrees to a reload. `_isConnecting` covers a whole flow, while IsRequestSending covers
 * one request, including a sign-in made for its fields.
 */
#include "app/accounts/SocialService.h"

#include "app/GameManager.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
#include "app/network/BoundCallback.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "platform/base/Log.h"
#include "world/player/Player.h"
#include "world/player/SocialConnect.h"
#include "world/player/SocialData.h"

#include <algorithm>

namespace game {
namespace {

// CompleteBinding indexes this by the numeric value of TypeSocial, so the order and length must
// follow that enum.
constexpr const char* TypeNames[] = {"GameCenter", "Facebook", "Vk", "Twitter", "GPGS", "Local", "None"};

template <class Callback, class Value>
void CallIfSet(const Callback& callback, const Value& value) {
    if (callback) callback(value);
}

// Overwrites the first field of that name or appends a new one, so a later value wins and the name
// is not sent twice.
void SetField(SocialService::Fields& fields, const std::string& name, const std::string& value) {
    const auto field = std::ranges::find(fields, name, &SocialService::Fields::value_type::first);
    if (field == fields.end()) {
        fields.emplace_back(name, value);
    } else {
        field->second = value;
    }
}

}  // namespace

SocialService::SocialService(GameManager& manager, TypeSocial type, std::string socialName,
                             std::string iconName, int waitLoginTime)
    : _manager(manager),
      _type(type),
      _socialName(std::move(socialName)),
      _iconName(std::move(iconName)),
      WaitLoginTime(waitLoginTime) {}

// The provider's part runs first, while this object still counts as alive. MarkGone then makes the
// callbacks wrapped in WhileAlive do nothing. Uninitilize is virtual, so calling it from the base
// destructor instead would not reach the subclass.
void SocialService::Dispose() {
    Uninitilize();
    _initialized = false;
    CompleteInitialize.Clear();
    MarkGone();
}

SocialData& SocialService::Record() const { return _manager.Player()->SocialConnect().Data(_type); }

// The sign-in test matters: an unlinked record holds "", which would equal the empty id that the
// default GetSocialId returns.
bool SocialService::IsConnected() const { return IsLoggedIn() && Record().Uid() == GetSocialId(); }

// An empty record is no conflict. A record of "a1" with "b2" signed in gives true; a record of ""
// gives false.
bool SocialService::HasOtherProgress() const {
    return !Record().Uid().empty() && Record().Uid() != GetSocialId();
}

bool SocialService::IsCanLogin() const {
    return !IsRequestSending && !_isConnecting && _manager.TsNow().Now() - LastLoginTs >= WaitLoginTime;
}

void SocialService::BindAndLogin(bool, Completion loggedSocial, Completion completeBind) {
    const double now = _manager.TsNow().Now();
    // With a wait of 10 and the last accepted call at 100, a call at 105 is refused and one at 110
    // passes. A refusal leaves LastLoginTs alone, so repeated attempts do not prolong the wait.
    if (_isConnecting || now - LastLoginTs < WaitLoginTime) {
        CallIfSet(loggedSocial, false);
        return CallIfSet(completeBind, false);
    }
    LastLoginTs = now;
    // Set before LoginSocial, because a provider that answers at once reaches CompleteBinding
    // inside that call, and the flag must be cleared after it was set.
    _isConnecting = true;
    ClearLastSocialId();
    LoginSocial([=, this](bool ok) {
        CallIfSet(loggedSocial, ok);
        // The outside id can be compared only after signing in. On a conflict the server is not
        // asked, and `completeBind` gets false although `loggedSocial` got true.
        if (!ok || HasOtherProgress()) return CompleteBinding(false, completeBind, true);
        GetAuth([=, this](const Reply& reply) { OnAuthReply(reply, completeBind); });
    });
}

void SocialService::OnAuthReply(const Reply& reply, Completion completeBind) {
    if (const std::string error = reply.Text("error"); !error.empty()) {
        Log(" error notfound = " + Reply::Excerpt(error));
        // Only "notfound" leads to a bind: no game account owns the outside id yet. Other errors,
        // including the "error" and "unknown" replies made in this class, end the flow as failed.
        if (error != "notfound") return CompleteBinding(false, completeBind, true);
        return Bind([=, this](bool bound) { CompleteBinding(bound, completeBind, true); });
    }
    const std::string uid = reply.PathSegment("uid"), auth = reply.PathSegment("auth");
    // A reload needs both values. The "{}" that Post answers without a server address also ends
    // here.
    if (uid.empty() || auth.empty()) {
        Log(" CompleteBinding(false uid = " + uid);
        return CompleteBinding(false, completeBind, true);
    }
    const Player& player = *_manager.Player();
    if (uid == player.Uid() && auth == player.Auth()) return CompleteBinding(true, completeBind, true);
    AskToLoadProgress(uid, auth, std::move(completeBind));
}

void SocialService::AskToLoadProgress(std::string uid, std::string auth, Completion completeBind) {
    // A no to either question ends here. The id is saved as declined, so the next start signs it
    // out instead of asking again.
    const auto decline = [=, this] {
        SaveLastSocialId();
        CompleteBinding(false, completeBind, true);
    };
    // After a yes `_isConnecting` stays set: the reload replaces this service.
    const auto onRestoreAnswer = WhileAlive(
        *this, [=, this](bool restores) { restores ? OnReloadAction.Raise(_type, uid, auth) : decline(); });
    const auto onLoadAnswer = WhileAlive(*this, [=, this](bool confirmed) {
        if (!confirmed) return decline();
        RestoreProgressDialog& restore = *_manager.ModalDialogsManager->RestoreProgressDialog;
        restore.AddOnConfirm(onRestoreAnswer);
        restore.Setup(_manager.Player()->Name());
        restore.Show();
    });
    LoadProgressDialogController& question = *_manager.ModalDialogsManager->LoadProgressDialog;
    question.OnHideDialog.Add(this, onLoadAnswer);
    question.Show();
}

void SocialService::UnbindService(Completion completeUnbind) {
    if (_isConnecting) return CallIfSet(completeUnbind, false);
    _isConnecting = true;
    SaveLastUnbindSocialId();
    // The local link is cut before the request goes out, so a signed-in service with a non-empty
    // id already reports itself as not connected while the server decides.
    Record().SetUid("");
    Unbind([=, this](bool unbound) { CompleteBinding(unbound, completeUnbind, false); });
}

void SocialService::CompleteBinding(bool isComplete, const Completion& complete, bool isBind) {
    // Cleared before the event and the callback, so that either may start the next flow.
    _isConnecting = false;
    Log(std::string("Complete Binding ") + (isComplete ? "True" : "False") +
        " type = " + TypeNames[static_cast<int>(_type)]);
    if (isComplete && isBind) {
        ClearLastUnbindSocialId();
        // The uid must be stored before GetSocialData, which returns early unless IsConnected, and
        // before the event below reports the status.
        Record().SetUid(GetSocialId());
        GetSocialData();
    } else if (isComplete) {
        if (IsConnected()) _manager.Player()->SocialConnect().ClearSocialData(_type);
        LogoutSocial();
    }
    OnChangeConnectionStatus.Raise(IsConnected());
    CallIfSet(complete, isComplete);
}

void SocialService::GetSocialData() {
    if (!IsConnected()) return;
    GetSocial([this](const NodePtr& profile) {
        if (profile) _manager.Player()->SocialConnect().UpdateSocialData(_type, profile);
    });
}

// A failed sign-in yields the same "social" = "error" field that providers use, so SendRequest has
// one case to check.
void SocialService::GetSocialData(std::function<void(Fields)> action) {
    if (IsLoggedIn()) return SetSocialParams(std::move(action));
    LoginSocial([=, this](bool ok) { ok ? SetSocialParams(action) : action({{"social", "error"}}); });
}

void SocialService::SendRequest(std::string requestType, Completion complete, Response response,
                                Fields param) {
    if (std::exchange(IsRequestSending, true)) return;
    GetSocialData([=, this](Fields fields) {
        if (std::ranges::count(fields, Fields::value_type("social", "error")) > 0) {
            IsRequestSending = false;
            CallIfSet(complete, false);
            return CallIfSet(response, Reply(R"({"error": "unknown"})"));
        }
        SetField(fields, "method", requestType);
        // Applied last, so an entry of `param` replaces a provider field or "method" of the same
        // name.
        for (const auto& [name, value] : param) SetField(fields, name, value);
        Post(fields, complete, response);
    });
}

void SocialService::Post(const Fields& fields, Completion complete, Response response) {
    const auto finish = [=, this](const Reply& reply, bool succeeded) {
        // Lowered before the callbacks: on "notfound", OnAuthReply calls Bind from inside
        // `response`, and SendRequest would drop that request if the flag were still up.
        IsRequestSending = false;
        CallIfSet(response, reply);
        CallIfSet(complete, succeeded);
    };
    if (_manager.UrlLoginServer().empty()) return finish(Reply("{}"), false);
    // Any JSON answers a bind or an unbind: the real servers' replies to them have no fixed form.
    const auto onReply = [=](const std::string& text) {
        const Reply reply(text);
        finish(reply, response ? static_cast<bool>(reply.Node()) : reply.IsJson());
    };
    const auto onError = [=](const std::string& error) {
        if (!error.empty()) finish(Reply(R"({"error": "error"})"), false);
    };
    _manager.RequestManager->SendPostRequest(1, _manager.UrlLoginServer(), "", fields,
                                             WhileAlive(*this, onReply), WhileAlive(*this, onError), true);
}

}  // namespace game
