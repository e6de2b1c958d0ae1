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
    /// Clamped to 0 and the maximum.
    void SetAmount(double value) override;
    void Update(double now);

    /// Seconds per step.
    int32_t Period() const { return _period; }
    int32_t Step() const { return _step; }
    int32_t Maximum() const { return _maximum; }

    bool IsRunning() const { return _isRunning; }
    void SetIsRunning(bool value);

 private:
    int32_t _period;
    int32_t _step;
    int32_t _maximum;
    Saved<double> _ts;  // seconds carried over to the next period
    Saved<double> _amount;
    double _startTime;  // server time of the last update
    bool _isRunning = false;
};

}  // namespace game
