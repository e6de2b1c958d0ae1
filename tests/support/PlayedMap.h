#pragma once

#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/scene/GlobalMapController.h"
#include "tests/support/PlayedGame.h"

namespace game {

/// The real game on the global map, at home's point and at level 12.
struct PlayedMap : PlayedGame {
    PlayedMap() : PlayedGame(R"({ "setup": { "on_map": true, "level": 12 } })") {
        Run(0.6);  // the loading screen fades out
    }

    GlobalMapController& Map() { return *GetWorld().All<GlobalMapController>().at(0); }
    GlobalMapMovement& Movement() const { return Player::Current().GlobalMapMovement(); }
    const GlobalMapLocationDescription& Place(std::string_view id) const {
        return Movement().GlobalMapDescription().Locations()[id];
    }
    /// At the map location of the same id.
    void SpawnEvent(std::string_view id, double seconds) {
        GlobalMapEvent& event = Movement().Events()[id];
        event.Set(Player::Current(), Place(id), seconds, 0);
        Movement().EventSpawned.Raise(Movement(), event);
    }
    void SpawnAllEvents(double seconds) {
        for (const auto& [id, event] : Movement().Events()) SpawnEvent(id, seconds);
    }
    void ReloadMap() {
        Manager().GameSceneManager->SwitchLevel("global_map");
        RunUntil([&] { return !Manager().GameSceneManager->IsSwitching(); });
    }
};

}  // namespace game
