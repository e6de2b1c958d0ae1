#pragma once

#include "rules/resources/Resource.h"

namespace game {

/// Has a maximum, which a boost can raise: health.
class LimitedResource : public Resource {
 public:
    LimitedResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override { return _amount; }
    /// Clamped to the maximum; there is no lower bound.
    void SetAmount(double value) override;

    double Maximum() const { return _maxAmount + _boost; }
    double BoostAmount() const { return _boost; }
    /// Does not clamp the amount until its next write.
    void SetBoostAmount(double value);

    /// With the old and the new boost.
    Event<IResource&, double, double> BoostChanged;

 private:
    double _maxAmount;
    Saved<double> _amount;
    Saved<double> _boost;
};

}  // namespace game
