#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <set>
#include <string>

namespace game {

/// The design section "analytics": which location triggers and entered locations are worth reporting.
class AnalyticsDescription {
 public:
    using Ids = std::set<std::string, std::less<>>;

    explicit AnalyticsDescription(const NodePtr& node);

    const Ids& Triggers() const { return _triggers; }
    const Ids& EnterLocations() const { return _enterLocations; }

 private:
    Ids _triggers, _enterLocations;
};

}  // namespace game
