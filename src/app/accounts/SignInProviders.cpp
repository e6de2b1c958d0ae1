/*
 * Connects the game's social services to the device's accounts: one with a silent attempt and a
 * prompt at start, one that signs in only on request. Both raise CompleteInitialize when their
 * start is over, which says nothing about whether the player is signed in. The ids of checked and
 * unbound accounts are kept in the preferences and compared with the current id. Account callbacks
 * that use the service go through WhileAlive, so they don't touch a service that is gone.
 */
#include "app/accounts/SignInProviders.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/network/BoundCallback.h"
#include "platform/services/Device.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"

namespace game {
namespace {

constexpr const char* NoPromptKey = "social_gpgs_logged";  // non-zero: start-up shows no sign-in prompt
constexpr const char* LastUnbindKey = "social_gpgs_last_unbind_id";

}  // namespace

// The key is kept as a pointer, not copied, so it must outlive the service, as the string literals
// passed by the subclasses do.
CheckedSocialService::CheckedSocialService(GameManager& manager, TypeSocial type, std::string socialName,
                                           std::string iconName, int waitLoginTime, const char* checkedKey)
    : SocialService(manager, type, std::move(socialName), std::move(iconName), waitLoginTime),
      _preferences(*manager.Services().preferences),
      _checkedKey(checkedKey) {}

// Flushed at once, so the id is not lost if the app is ended soon after.
void CheckedSocialService::Store(const char* key, const std::string& id) {
    _preferences.SetString(key, id);
    _preferences.Flush();
}

bool CheckedSocialService::IsCurrentId(const char* key) const {
    const std::string id = _preferences.GetString(key);
    // An empty stored id means none. Without this test a cleared key would match a signed-out
    // account whose id is empty too.
    return !id.empty() && id == GetSocialId();
}

SocialService::Fields CheckedSocialService::Credentials(const std::string& authKey) const {
    return {{"social", SocialName()}, {"social_uid", GetSocialId()}, {"social_auth_key", authKey}};
}

GpgsSocialService::GpgsSocialService(GameManager& manager)
    : CheckedSocialService(manager, TypeSocial::GPGS, "google", "gpgs_icon", 0, "social_gpgs_id_checked"),
      _account(*manager.Services().device->platformAccount) {}

void GpgsSocialService::Init() {
    if (!_account.IsReady()) _account.Start([](bool) {});
    // Set before the event can be raised, because IsLoggedIn is false until then.
    _initialized = true;
    if (_account.IsSignedIn()) return CompleteInitialize.Raise(Type());
    _account.SignIn(true, WhileAlive(*this, [this](bool ok) {
                        // After a failed silent attempt the stored number decides: with 0 the
                        // player is prompted, with 1 the start ends without a login. The event is
                        // raised in both cases, so start-up doesn't hang on a refusal.
                        if (ok || _preferences.GetInt(NoPromptKey) != 0)
                            return CompleteInitialize.Raise(Type());
                        PromptSignIn([this](bool) { CompleteInitialize.Raise(Type()); });
                    }));
}

void GpgsSocialService::LoginSocial(Completion complete) {
    IsLoggedIn() ? complete(true) : PromptSignIn(std::move(complete));
}

void GpgsSocialService::PromptSignIn(Completion complete) {
    // Kept in a member because the answer arrives through the alerts' event, which knows nothing
    // of the caller.
    _complete = std::move(complete);
    const Localisation& texts = Localisation::Instance();
    Alerts& alerts = *_manager.Services().device->alerts;
    // Subscribed for this one prompt and removed in OnAlertAnswered, so answers to later alerts of
    // others aren't taken for this one.
    alerts.Answered.Add<&GpgsSocialService::OnAlertAnswered>(this);
    alerts.Show({.id = "social_permission",
                 .title = texts.Translate("permission_dialog_title"),
                 .message = texts.Translate("social_dialog_message"),
                 .confirm = texts.Translate("permission_dialog_ok_button_label"),
                 .cancel = ""});
}

void GpgsSocialService::OnAlertAnswered(bool) {
    _manager.Services().device->alerts->Answered.Remove<&GpgsSocialService::OnAlertAnswered>(this);
    _account.SignIn(false, WhileAlive(*this, [this](bool ok) {
                        // A failed or refused sign-in stops the prompts at start-up only;
                        // LoginSocial can still prompt.
                        if (!ok) _preferences.SetInt(NoPromptKey, 1);
                        // The member is emptied before the call, so a completion that prompts
                        // again can store a new one without losing it.
                        if (const Completion complete = std::exchange(_complete, nullptr)) complete(ok);
                    }));
}

bool GpgsSocialService::IsLoggedIn() const { return _initialized && _account.IsSignedIn(); }

std::string GpgsSocialService::GetSocialId() const { return _account.Id(); }

void GpgsSocialService::LogoutSocial() {
    SocialService::LogoutSocial();
    _account.SignOut();
}

void GpgsSocialService::GetSocial(std::function<void(const NodePtr&)> done) {
    // Signed out, the caller still gets an answer, a null profile.
    if (!_account.IsSignedIn()) return done(nullptr);
    const NodePtr profile = JsonNode::Make();
    profile->Set("gpgs_id", _account.Id());
    profile->Set("gpgs_name", _account.Name());
    done(profile);
}

void GpgsSocialService::SetSocialParams(std::function<void(Fields)> action) {
    _account.RequestCredential(WhileAlive(*this, [=, this](int status, const std::string& authCode) {
        const bool succeeded = status == 0 || status == -1;  // -1: from the cache
        // A failure also calls the action, with the single field social=error and no credentials,
        // so the caller can end its request.
        action(succeeded ? Credentials(authCode) : Fields{{"social", "error"}});
    }));
}

bool GpgsSocialService::IsCheckedLastUnbind() const { return IsCurrentId(LastUnbindKey); }

// Two effects: Init no longer prompts, and IsCheckedLastUnbind recognises this account until
// another id is stored or the key is cleared.
void GpgsSocialService::SaveLastUnbindSocialId() {
    _preferences.SetInt(NoPromptKey, 1);
    Store(LastUnbindKey, GetSocialId());
}

void GpgsSocialService::ClearLastUnbindSocialId() {
    // Lets Init prompt again. It stands before Store because the flush there writes out both
    // values.
    _preferences.SetInt(NoPromptKey, 0);
    Store(LastUnbindKey, "");
}

FbSocialService::FbSocialService(GameManager& manager)
    : CheckedSocialService(manager, TypeSocial::Facebook, "fb", "facebook_icon", 0, "social_fb_id_checked"),
      _account(*manager.Services().device->socialAccount) {}

// Both paths go through OnReady, at once or when the account has started, so the service doesn't
// count as initialised before its account is ready.
void FbSocialService::Init() {
    if (_account.IsReady()) return OnReady();
    _account.Start(WhileAlive(*this, [this](bool isReady) {
        if (isReady) OnReady();
    }));
}

void FbSocialService::OnReady() {
    // IsLoggedIn depends on this flag, so it is set before the listeners of the event can ask.
    _initialized = true;
    _manager.Services().device->socialEvents->Send("activate_app", JsonNode::Make());
    CompleteInitialize.Raise(Type());
}

bool FbSocialService::IsLoggedIn() const { return _initialized && _account.IsSignedIn(); }

// An empty id while signed out makes IsCurrentId false, whatever id is stored.
std::string FbSocialService::GetSocialId() const { return _account.IsSignedIn() ? _account.Id() : ""; }

void FbSocialService::LoginSocial(Completion complete) {
    if (IsLoggedIn()) return complete(true);
    // Goes straight to the interactive sign-in, without the device alert that GpgsSocialService
    // shows first.
    _account.SignIn(false, WhileAlive(*this, std::move(complete)));
}

void FbSocialService::LogoutSocial() {
    _account.SignOut();
    SocialService::LogoutSocial();
}

void FbSocialService::GetSocial(std::function<void(const NodePtr&)> done) {
    _account.RequestProfile(WhileAlive(*this, [done](const NodePtr& profile) {
        // Without a profile the callback is not called at all, so a caller must not depend on an
        // answer.
        if (profile) done(profile);
    }));
}

void FbSocialService::SetSocialParams(std::function<void(Fields)> action) {
    _account.RequestCredential(
        WhileAlive(*this, [=, this](int, const std::string& token) { action(Credentials(token)); }));
}

void IosKeyChainStore::SetString(std::string_view key, std::string_view data) {
    // Not flushed here, unlike CheckedSocialService::Store.
    _preferences.SetString(key, data);
}

std::string IosKeyChainStore::GetString(std::string_view key) const { return _preferences.GetString(key); }

}  // namespace game
