#pragma once

#include "ui/ControllerBase.h"

#include <string>
#include <vector>

namespace platform {
class Animator;
}  // namespace platform

namespace game {

class BattleController;
class GameManager;
class IAmount;

struct StealthStatusContainer {
    struct LocationInfo {
        void Read(Fields& fields);

        std::string LocationId;
        std::string AmountId;  ///< in "amounts": the level that one watcher gives
    };

    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<platform::Animator> Animator;
    std::vector<std::string> States;  ///< the animator's triggers, from level 1
    std::vector<LocationInfo> Locations;
};

/// The stealth meter: how close the most watchful living character is to noticing the player, from 1 to 5.
/// At 5 the stealth has failed, and the meter stays hidden for the rest of the scene.
class StealthStatusController final : public ControllerBase {
 public:
    static constexpr int MaxAmount = 5;

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override { _findLocationCoroutine.Stop(); }

    StealthStatusContainer Container;

 private:
    Routine Process();
    int CalculateLevel() const;
    void ShowLevel(int level);

    BattleController* _battleController = nullptr;
    const IAmount* _amount = nullptr;
    RoutineHandle _findLocationCoroutine;
    int _shownLevel = 0;
};

}  // namespace game
