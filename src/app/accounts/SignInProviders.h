#pragma once

#include "app/accounts/SocialService.h"

namespace platform {
class Account;
class Preferences;
}  // namespace platform

namespace game {

/// A service that remembers its checked id in the preferences.
class CheckedSocialService : public SocialService {
 public:
    void SaveLastSocialId() override { Store(_checkedKey, GetSocialId()); }
    void ClearLastSocialId() override { Store(_checkedKey, ""); }
    bool IsCheckedLogin() const override { return IsCurrentId(_checkedKey); }

 protected:
    CheckedSocialService(GameManager& manager, TypeSocial type, std::string socialName, std::string iconName,
                         int waitLoginTime, const char* checkedKey);

    /// Writes and flushes.
    void Store(const char* key, const std::string& id);
    bool IsCurrentId(const char* key) const;
    /// The three request fields.
    Fields Credentials(const std::string& authKey) const;

    Preferences& _preferences;

 private:
    const char* _checkedKey;
};

/// The platform's own sign-in. At start-up it tries silently, and prompts only until the player has once
/// refused or unbound.
class GpgsSocialService final : public CheckedSocialService {
 public:
    explicit GpgsSocialService(GameManager& manager);

    void Init() override;
    bool IsLoggedIn() const override;
    std::string GetSocialId() const override;
    void LoginSocial(Completion complete) override;
    void LogoutSocial() override;
    void GetSocial(std::function<void(const NodePtr&)> done) override;
    bool IsCheckedLastUnbind() const override;

 private:
    std::string GetDisplayName() const override { return "gpgs"; }
    void SetSocialParams(std::function<void(Fields)> action) override;
    void SaveLastUnbindSocialId() override;
    void ClearLastUnbindSocialId() override;
    /// The device's alert, then the interactive sign-in whatever its answer.
    void PromptSignIn(Completion complete);
    void OnAlertAnswered(bool confirmed);

    Account& _account;
    Completion _complete;
};

/// The social network's login. It never prompts by itself.
class FbSocialService final : public CheckedSocialService {
 public:
    explicit FbSocialService(GameManager& manager);

    void Init() override;
    bool IsCanUserStory() const override { return true; }
    bool IsLoggedIn() const override;
    std::string GetSocialId() const override;
    void LoginSocial(Completion complete) override;
    void LogoutSocial() override;
    void GetSocial(std::function<void(const NodePtr&)> done) override;

 private:
    std::string GetDisplayName() const override { return "fb"; }
    void SetSocialParams(std::function<void(Fields)> action) override;
    void OnReady();

    Account& _account;
};

/// No outside account at all. The service set does not create it.
class LocalSocialService final : public CheckedSocialService {
 public:
    explicit LocalSocialService(GameManager& manager)
        : CheckedSocialService(manager, TypeSocial::Local, "local", "", 6, "social_local_id_checked") {}

    void Init() override { CompleteInitialize.Raise(Type()); }
    bool IsLoggedIn() const override { return true; }
    void LoginSocial(Completion complete) override { complete(false); }
    void GetSocial(std::function<void(const NodePtr&)> done) override { done(JsonNode::Make()); }

 private:
    std::string GetDisplayName() const override { return "local"; }
    void SetSocialParams(std::function<void(Fields)> action) override { action(Credentials("")); }
};

/// The key store's interface over the preferences, for devices without a keychain. No flow uses it.
class IosKeyChainStore {
 public:
    explicit IosKeyChainStore(Preferences& preferences) : _preferences(preferences) {}

    void SetString(std::string_view key, std::string_view data);
    std::string GetString(std::string_view key) const;

 private:
    Preferences& _preferences;
};

}  // namespace game
