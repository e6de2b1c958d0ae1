#pragma once

#include "design/Description.h"

#include <map>

namespace game {

/// What it costs to finish production at once: an entry of "workbench_skip_timers".
class IWorkbenchSkipTimerDescription : public Description {
 public:
    using Creation = std::unique_ptr<IWorkbenchSkipTimerDescription>(const std::string& id,
                                                                     const NodePtr& node);
    IWorkbenchSkipTimerDescription(const std::string& id, const NodePtr& node);

    /// The player resource that pays.
    const std::string& Resource() const { return _resource; }
    /// The price, a whole number, of skipping `from` seconds.
    virtual double Generate(double from) const = 0;

 private:
    std::string _resource;
};

/// One unit for each started span of "seconds"; free up to "free_seconds".
class WorkbenchSkipTimerDescription : public IWorkbenchSkipTimerDescription {
 public:
    WorkbenchSkipTimerDescription(const std::string& id, const NodePtr& node);
    double Generate(double from) const override;

 private:
    float _seconds;
    float _freeSeconds;
};

/// Linear interpolation in a table of seconds to price, truncated. The table starts at (0, 0) unless it has a
/// key 0; beyond its last key the price follows the line from that start through the last point.
class TableWorkbenchSkipTimerDescription : public IWorkbenchSkipTimerDescription {
 public:
    TableWorkbenchSkipTimerDescription(const std::string& id, const NodePtr& node);
    double Generate(double from) const override;

 private:
    double PriceAt(int seconds) const;

    std::map<int, double> _table;
    int _min;
};

}  // namespace game
