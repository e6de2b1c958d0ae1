#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/json/Json.h"
#include "world/player/TypeSocial.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace game {

class GameManager;
class Reply;
class SocialData;

/// Links the game account to an account of one sign-in provider, so that its progress can be found from
/// another device. Owned by SocialServices. Subclasses talk to the provider; this class talks to our sign-in
/// server.
///
/// Binding: sign in, then ask the server which game account the outside id belongs to. None: bind it. Ours:
/// done. Another one: ask the player, twice, whether to load that progress. Credentials are never logged.
class SocialService : public Tracked {
 public:
    using Completion = std::function<void(bool)>;
    using Fields = std::vector<std::pair<std::string, std::string>>;

    virtual ~SocialService() = default;

    /// The start-up sign-in attempt has ended.
    Event<TypeSocial> CompleteInitialize;
    /// After every bind and unbind, with `IsConnected`.
    Event<bool> OnChangeConnectionStatus;
    /// The player agreed to load the game account with this uid and auth.
    Event<TypeSocial, const std::string&, const std::string&> OnReloadAction;

    TypeSocial Type() const { return _type; }
    /// As the sign-in server knows it.
    const std::string& SocialName() const { return _socialName; }
    std::string DisplayName() const { return GetDisplayName(); }
    const std::string& IconName() const { return _iconName; }
    /// No provider fills it.
    const std::map<std::string, const SocialData*>& Friends() const { return _friends; }
    virtual bool IsCanUserStory() const { return false; }

    /// Starts the provider's start-up sign-in, which ends in `CompleteInitialize`.
    virtual void Init() = 0;
    /// Whatever the provider or the server answers from now on is dropped.
    void Dispose();

    virtual bool IsLoggedIn() const { return false; }
    virtual std::string GetSocialId() const { return ""; }
    virtual void LoginSocial(Completion) {}
    virtual void LogoutSocial() { ClearLastSocialId(); }
    /// The outside profile; null while signed out.
    virtual void GetSocial(std::function<void(const NodePtr&)> done) = 0;

    /// Signed in with the account that the profile is linked to.
    bool IsConnected() const;
    /// The profile is linked to another account of this provider.
    bool HasOtherProgress() const;
    /// A bind or unbind is under way.
    bool IsConnecting() const { return _isConnecting; }
    bool IsCanLogin() const;
    // Both are empty unless connected.
    std::string GetSocialUid() const { return IsConnected() ? GetSocialId() : ""; }
    std::string GetSocialType() const { return IsConnected() ? _socialName : ""; }

    /// `manual`: asked for in the settings; the flow is the same. Callbacks may be empty. After a transport
    /// failure `completeBind` gets false twice, once from each handler of the request.
    void BindAndLogin(bool manual, Completion loggedSocial, Completion completeBind);
    void UnbindService(Completion completeUnbind);

    // An outside id is "checked" once the player has declined its progress. It is signed out at the next
    // start.
    virtual void SaveLastSocialId() = 0;
    virtual void ClearLastSocialId() = 0;
    virtual bool IsCheckedLogin() const { return false; }
    virtual bool IsCheckedLastUnbind() const { return false; }

 protected:
    /// `waitLoginTime`: minimum seconds between two accepted calls of `BindAndLogin`.
    SocialService(GameManager& manager, TypeSocial type, std::string socialName, std::string iconName,
                  int waitLoginTime);

    virtual std::string GetDisplayName() const { return ""; }
    virtual void SaveLastUnbindSocialId() {}
    virtual void ClearLastUnbindSocialId() {}
    /// Hands over "social", "social_uid" and "social_auth_key", or only "social" = "error".
    virtual void SetSocialParams(std::function<void(Fields)>) {}
    /// Uninitialise: the provider's part of `Dispose`.
    virtual void Uninitilize() {}

    GameManager& _manager;
    bool _initialized = false;

 private:
    using Response = std::function<void(const Reply&)>;

    void Bind(Completion complete) { SendRequest("bind", std::move(complete), nullptr); }
    void Unbind(Completion complete) { SendRequest("unbind", std::move(complete), nullptr); }
    void GetAuth(Response response) { SendRequest("get", nullptr, std::move(response)); }
    void SendRequest(std::string requestType, Completion complete, Response response, Fields param = {});
    void Post(const Fields& fields, Completion complete, Response response);
    /// The request fields, after signing in if need be.
    void GetSocialData(std::function<void(Fields)> action);
    /// Copies the outside profile into the player's record.
    void GetSocialData();
    void OnAuthReply(const Reply& reply, Completion completeBind);
    void AskToLoadProgress(std::string uid, std::string auth, Completion completeBind);
    void CompleteBinding(bool isComplete, const Completion& complete, bool isBind);
    SocialData& Record() const;

    TypeSocial _type;
    std::string _socialName, _iconName;
    std::map<std::string, const SocialData*> _friends;
    int WaitLoginTime;
    double LastLoginTs = 0;
    bool _isConnecting = false;
    bool IsRequestSending = false;
};

}  // namespace game
