#pragma once

#include "rules/resources/Resource.h"

namespace game {

/// Has an upper end, which a boost may move: health.
class LimitedResource : public Resource {
 public:
    LimitedResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override { return _amount; }
    /// Stops at the maximum; there is no lower end.
    void SetAmount(double value) override;

    double Maximum() const { return _maxAmount + _boost; }
    double BoostAmount() const { return _boost; }
    /// Leaves an amount that is above the new maximum as it is until its next write.
    void SetBoostAmount(double value);

    /// With the old and the new boost.
    Event<IResource&, double, double> BoostChanged;

 private:
    double _maxAmount;
    Saved<double> _amount;
    Saved<double> _boost;
};

}  // namespace game
