#pragma once

#include "rules/resources/Resource.h"

#include <cstdint>

namespace game {

/// A need that grows while it runs: hunger, thirst. Its owner starts it while the player is in a location,
/// and calls Update on every tick.
class ConsumableResource : public Resource {
 public:
    ConsumableResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override;
    /// Stays within 0 and the maximum.
    void SetAmount(double value) override;
    void Update(double now);

    /// Seconds for one step.
    int32_t Period() const { return _period; }
    int32_t Step() const { return _step; }
    int32_t Maximum() const { return _maximum; }

    bool IsRunning() const { return _isRunning; }
    void SetIsRunning(bool value);

 private:
    int32_t _period;
    int32_t _step;
    int32_t _maximum;
    Saved<double> _ts;  // seconds that count for the next period
    Saved<double> _amount;
    double _startTime;  // from here on the running time is not counted yet
    bool _isRunning = false;
};

}  // namespace game
