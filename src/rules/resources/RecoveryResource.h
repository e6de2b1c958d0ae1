#pragma once

#include "rules/resources/Resource.h"

namespace game {

/// Regains one unit after another up to its cap: the energy of the player. Its owner calls Update in every
/// server tick.
class RecoveryResource : public Resource {
 public:
    RecoveryResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override;
    /// May go above the cap, from where nothing recovers.
    void SetAmount(double value) override;
    void Update(double now);

    /// Seconds per unit.
    double TimeRecovery() const { return _timeRecovery; }
    double MaxAmount() const { return _maxAmount; }
    /// When the unit that is recovering now began to.
    double Ts();
    /// The server time at which the amount, or the cap if that is less, will be reached.
    double TsAtAmount(double target);
    /// What there will be in so many seconds.
    double AmountAfterTime(double seconds);

 private:
    double _timeRecovery;
    double _maxAmount;
    Saved<double> _amount;
    Saved<double> _ts;
};

}  // namespace game
