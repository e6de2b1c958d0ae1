#pragma once

#include "app/ManagerBase.h"

namespace game {

/// Sends gameplay analytics events.
class AnalyticsManager : public ManagerBase {
 public:
    /// The player opened the developer blog.
    virtual void BlogButton() = 0;
};

}  // namespace game
