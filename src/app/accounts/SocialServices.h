#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"
#include "world/player/TypeSocial.h"

#include <string>
#include <vector>

namespace game {

class GameManager;
class SocialService;

/// The sign-in services of one profile. The root creates the set with the profile and starts it at the end of
/// start-up, when every provider that is signed in is bound.
class SocialServices : public Tracked {
 public:
    SocialServices();
    ~SocialServices();

    void Init(GameManager& manager);
    void Dispose();

    /// The platform service (PlatformService), which the settings dialog connects. Null before Init.
    game::SocialService* PlatfromService() const { return Find(TypeSocial::GPGS); }
    /// The social network's. Null before Init.
    game::SocialService* SocialService() const { return Find(TypeSocial::Facebook); }
    /// Throws for a type without a service.
    game::SocialService& GetSocialService(TypeSocial type) const;

    /// Never raised.
    Event<> OnFindSaveProgress;

 private:
    game::SocialService* Find(TypeSocial type) const;
    void Start(Owned<game::SocialService> service);
    /// The start-up check of one service.
    void CheckAuth(TypeSocial type);
    /// Counts a finished check. No warning follows, whether or not any service is connected.
    void ShowWarningMessage() { ++_initializedCount; }
    void ReloadProgress(TypeSocial type, const std::string& uid, const std::string& auth);

    GameManager* _gameManager = nullptr;
    std::vector<Owned<game::SocialService>> _socials;
    int _initializedCount = 0;
};

}  // namespace game
