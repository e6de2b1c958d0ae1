#pragma once

#include "rules/resources/Resource.h"

#include <cstdint>

namespace game {

/// Resets to 0 when a window of server time ends, such as a daily use counter.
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
