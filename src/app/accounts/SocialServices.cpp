/*
 * Creates the provider services, runs the start-up check on each and starts the reload of another
 * game account. A service reports the end of its sign-in to CheckAuth, which binds it, signs it
 * out or leaves it alone. An accepted reload reaches ReloadProgress, which hands the credentials
 * to CryptoManager.
 */
#include "app/accounts/SocialServices.h"

#include "app/GameManager.h"
#include "app/accounts/SignInProviders.h"
#include "app/save/CryptoManager.h"
#include "platform/base/Log.h"

namespace game {

SocialServices::SocialServices() = default;
SocialServices::~SocialServices() = default;

void SocialServices::Init(GameManager& manager) {
    _gameManager = &manager;
    Start(MakeOwned<GpgsSocialService>(manager));
    Start(MakeOwned<FbSocialService>(manager));
}

void SocialServices::Start(Owned<game::SocialService> service) {
    game::SocialService& started = *_socials.emplace_back(std::move(service));
    // The service is stored and subscribed to before Init, since its sign-in may end inside that
    // call. CheckAuth looks it up by type and would throw if it were not in the list yet.
    started.CompleteInitialize.Add<&SocialServices::CheckAuth>(this);
    started.OnReloadAction.Add<&SocialServices::ReloadProgress>(this);
    started.Init();
}

void SocialServices::Dispose() {
    for (const auto& service : _socials) service->Dispose();
}

SocialService* SocialServices::Find(TypeSocial type) const {
    for (const auto& service : _socials) {
        if (service->Type() == type) return service.get();
    }
    return nullptr;
}

SocialService& SocialServices::GetSocialService(TypeSocial type) const {
    if (game::SocialService* service = Find(type)) return *service;
    throw std::out_of_range("there is no sign-in service of type " + std::to_string(static_cast<int>(type)));
}

void SocialServices::CheckAuth(TypeSocial type) {
    game::SocialService& service = GetSocialService(type);
    if (service.IsLoggedIn()) {
        Log("auth.IsLogged");
        // An id whose progress the player has declined is signed out below instead of being bound.
        if (!service.IsCheckedLogin()) {
            Log("!auth.IsCheckedLogin()");
            return service.BindAndLogin(false, nullptr, [this](bool) { ShowWarningMessage(); });
        }
        Log("auth.IsCheckedLogin()");
        service.LogoutSocial();
    } else {
        Log("!auth.IsLogged");
    }
    ShowWarningMessage();
}

void SocialServices::ReloadProgress(TypeSocial type, const std::string& uid, const std::string& auth) {
    for (const auto& service : _socials) {
        // Marks the other providers' ids as checked before loading, so the next start signs them
        // out rather than binding them to the loaded account.
        if (service->Type() != type) service->SaveLastSocialId();
    }
    _gameManager->CryptoManager->LoadProgress(uid, auth);
}

}  // namespace game
