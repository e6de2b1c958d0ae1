/*
 * Connects the game to the platform and then builds the scene "Root". Component types and services
 * are set first, so that they are in place when the scene is made.
 */
#include "game/Root.h"

#include "app/GameServices.h"
#include "app/services/PlaceholderAd.h"
#include "game/RegisterGame.h"
#include "platform/app/Application.h"
#include "platform/scene/Template.h"

namespace game {

void MakeRoot(Application& application, const std::string& configurationAddress) {
    RegisterGame(ComponentTypes::All());
    auto& services = application.GetWorld().Single<GameServices>();
    // The services only borrow these objects, and the clocks below capture the application by
    // reference, so it must outlive their use.
    services.input = &application.GetInput();
    services.http = &application.GetHttp();
    services.preferences = &application.GetPreferences();
    services.device = &application.GetDevice();
    services.device->videos = std::make_unique<PlaceholderVideoAds>();
    services.deviceClock = [&application] { return application.Clock().Now(); };
    services.storeClock = [&application] { application.Clock().Store(); };
    services.dataFolder = application.DataFolder();
    services.startUrls = {configurationAddress};
    // The type of each field picks the matching overload of RegisterGame.
    services.registerTypes = RegisterGame;
    services.registerSections = RegisterGame;
    Template::MakeScene(application.GetWorld(), "Root");
}

}  // namespace game
