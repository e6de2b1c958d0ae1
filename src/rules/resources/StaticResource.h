#pragma once

#include "rules/resources/Resource.h"

namespace game {

/// A plain value: currencies, counters, the end times of cooldowns.
class StaticResource : public Resource {
 public:
    StaticResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override { return _amount; }
    void SetAmount(double value) override;

 private:
    Saved<double> _amount;
};

}  // namespace game
