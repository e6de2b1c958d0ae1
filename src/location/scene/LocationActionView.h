#pragma once

#include "platform/base/Life.h"

namespace game {

class BattleController;
class LocationActionBase;

/// Draws a location action. The LocationController owns it and disposes it when the action completes.
class LocationActionView : public platform::Tracked {
 public:
    virtual ~LocationActionView() = default;
    virtual void Init(LocationActionBase& action, BattleController& battleController) = 0;
    virtual void Dispose() = 0;
};

}  // namespace game
