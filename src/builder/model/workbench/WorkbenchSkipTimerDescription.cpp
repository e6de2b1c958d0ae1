/*
 * Prices a wait by its remaining seconds, either per started span or by interpolation in a table.
 * Both results are cut to whole numbers, as Workbench charges exactly what Generate returns.
 */
#include "builder/model/workbench/WorkbenchSkipTimerDescription.h"

#include "platform/base/Math.h"
#include "rules/Rule.h"

#include <algorithm>
#include <cmath>

namespace game {

IWorkbenchSkipTimerDescription::IWorkbenchSkipTimerDescription(const std::string& id, const NodePtr& node)
    : Description(id, node), _resource(Raw::GetId(node, "resource", "resources")) {}

WorkbenchSkipTimerDescription::WorkbenchSkipTimerDescription(const std::string& id, const NodePtr& node)
    : IWorkbenchSkipTimerDescription(id, node),
      _seconds(AboveZero("seconds", Raw::GetFloat(node, "seconds", 0))),
      _freeSeconds(Raw::GetFloat(node, "free_seconds", 0)) {}

double WorkbenchSkipTimerDescription::Generate(double from) const {
    if (from <= static_cast<double>(_freeSeconds)) return 0;
    // With 60 seconds per unit, 61 seconds cost 2.
    return TruncateToInt(std::ceil(from / static_cast<double>(_seconds)));
}

TableWorkbenchSkipTimerDescription::TableWorkbenchSkipTimerDescription(const std::string& id,
                                                                       const NodePtr& node)
    : IWorkbenchSkipTimerDescription(id, node), _min(Raw::GetInt(node, "min", 0)) {
    const NodePtr selector = Raw::GetNode(node, "selector");
    for (const JsonEntry& entry : selector) {
        const int seconds = AtPlace("selector", [&] { return Raw::Convert<int32_t>(entry.Key()); });
        // The map sorts the keys as numbers, which the search in Generate needs, whatever their
        // order in the design.
        _table[seconds] = Raw::GetDouble(selector, entry.Key(), 0);
    }
}

double TableWorkbenchSkipTimerDescription::Generate(double from) const {
    int lower = 0;
    int upper = 0;
    for (const auto& [seconds, price] : _table) {
        if (seconds >= from) {
            upper = seconds;
            break;
        }
        lower = seconds;
    }
    // Equal bounds, as with an empty table, would divide by zero below.
    if (lower == upper) return std::max(0, _min);
    // Between (60, 10) and (3600, 100), 1830 seconds cost 10 + 1770 * 90 / 3540 = 55. Past the
    // last key upper is still 0, so the line runs through the start.
    const double price =
        PriceAt(lower) + (from - lower) * (PriceAt(upper) - PriceAt(lower)) / (upper - lower);
    return std::max(TruncateToInt(price), _min);
}

double TableWorkbenchSkipTimerDescription::PriceAt(int seconds) const {
    const auto point = _table.find(seconds);
    return point == _table.end() ? 0 : point->second;
}

}  // namespace game
