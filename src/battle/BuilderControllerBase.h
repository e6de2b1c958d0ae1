#pragma once

#include "ui/ControllerBase.h"

namespace game {

class BattleController;
class GameManager;
class GradeableBuilding;
class LocationController;
class LocationModel;

/// What the scene needs of the player's base, whose views lie above it.
class BuilderControllerBase : public ControllerBase {
 public:
    /// After the location is generated, before the characters are placed.
    virtual void Init(GameManager& manager, BattleController& battleController, LocationModel& location,
                      LocationController& locationController) = 0;
    virtual void ChangeBuilderMode(bool builderMode) = 0;
    /// Attackers have broken it: removes the wall with its effects.
    virtual void DestroyWall(const GradeableBuilding& wall) = 0;
};

}  // namespace game
