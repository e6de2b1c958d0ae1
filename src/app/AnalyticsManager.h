#pragma once

#include "app/ManagerBase.h"

namespace game {

/// Counts what players do.
class AnalyticsManager : public ManagerBase {
 public:
    /// The way to the developers' pages was taken.
    virtual void BlogButton() = 0;
};

}  // namespace game
