#pragma once

#include "rules/resources/Resource.h"

namespace game {

/// Regenerates one unit per interval up to its cap: the player's energy. Its owner calls Update on every
/// server tick.
class RecoveryResource : public Resource {
 public:
    RecoveryResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override;
    /// May exceed the cap; regeneration then pauses.
    void SetAmount(double value) override;
    void Update(double now);

    /// Seconds per unit.
    double TimeRecovery() const { return _timeRecovery; }
    double MaxAmount() const { return _maxAmount; }
    /// The server time at which the current unit began to regenerate.
    double Ts();
    /// The server time at which the amount, or the cap if that is less, will be reached.
    double TsAtAmount(double target);
    /// The predicted amount after that many seconds.
    double AmountAfterTime(double seconds);

 private:
    double _timeRecovery;
    double _maxAmount;
    Saved<double> _amount;
    Saved<double> _ts;
};

}  // namespace game
