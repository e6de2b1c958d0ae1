/*
 * Writes the texts of the screen between a location and the map anew on each Show. The tips come
 * from the manager in Init, so Init has to run first. SetLoadType has to be called before Show as
 * well, because the name of the destination is worked out there and doesn't follow a later change.
 */
#include "app/loading/LocationScreenController.h"

#include "actors/CharacterModel.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void LocationScreenController::Read(Fields& fields) {
    LoadingScreenController::Read(fields);
    fields.Need("tip", _tip);
    fields.Need("timeLabel", TimeLabel);
    fields.Need("surviveLabel", SurviveLabel);
    fields.Need("locationNameLabel", LocationNameLabel);
}

void LocationScreenController::Init(GameManager& manager) {
    LoadingScreenController::Init(manager);
    _tip.SetTips(manager.TipsRawData());
}

void LocationScreenController::Show() {
    LoadingScreenController::Show();
    _tip.ShowRandom();
    SurviveLabel->SetText(FillText(TextHelper::Translate("death_screen_time_alive"),
                                   TextHelper::ParsTime(Manager->Player()->Character().TimeAlive())));
    TimeLabel->SetText(TextHelper::ParsTimeDigits(Manager->DayNightTimeManager->CurrentTimeSeconds(), true));
    LocationNameLabel->SetText(LocationName());
}

// Leaving for the map gives the map's caption. Otherwise the location's id decides, and it is
// looked up among the opponents before the map's own descriptions.
std::string LocationScreenController::LocationName() const {
    if (!_isLocation) return TextHelper::Translate("tips_globalmap_caption");
    const Player& player = *Manager->Player();
    // A dead player wakes up at home, also after dying in an enemy's base.
    const std::string id =
        player.Character().IsDead() ? "home" : player.GlobalMapMovement().GlobalMapLocationDescription().Id();
    // An id found here belongs to another player's base, so the owner's name is filled into the
    // text instead of showing the location's name.
    if (const auto owner = player.OpponentNames().find(id); owner != player.OpponentNames().end())
        return FillText(TextHelper::Translate("ui_destination_players_base"), owner->second);
    return TextHelper::Translate(Manager->References().GlobalMapsView()["0"].Locations()[id].Name());
}

}  // namespace game
