#pragma once

#include "rules/resources/Resource.h"

#include <cstdint>

namespace game {

/// Goes back to 0 whenever a window of server time ends: how often something was used today.
class ExpiringResource : public Resource {
 public:
    ExpiringResource(const std::string& id, const NodePtr& design, const NodePtr& save);

    double Amount() override;
    void SetAmount(double value) override;

 private:
    int64_t WindowAt(int64_t ts) const { return (ts - _begin) / _period; }

    int64_t _begin;
    int64_t _period;
    Saved<int64_t> _ts;  // of the last write
    Saved<double> _amount;
};

}  // namespace game
