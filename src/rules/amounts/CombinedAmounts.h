#pragma once

#include "design/DescriptionLink.h"
#include "rules/IRequirement.h"
#include "rules/amounts/Amount.h"

#include <string_view>
#include <vector>

namespace game {

// Amounts that combine other amounts.

class SumAmount : public Amount {
 public:
    explicit SumAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::vector<std::unique_ptr<const IAmount>> _amounts;
};

class MultAmount : public Amount {
 public:
    explicit MultAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IAmount> _first, _second;
};

/// One of two amounts; the other is not evaluated.
class ConditionAmount : public Amount {
 public:
    explicit ConditionAmount(const NodePtr& node) : ConditionAmount(node, "true_amount", "false_amount") {}
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

    const IRequirement& Requirement() const { return *_requirement; }
    const IAmount& TrueAmount() const { return *_trueAmount; }
    const IAmount& FalseAmount() const { return *_falseAmount; }

 protected:
    ConditionAmount(const NodePtr& node, std::string_view trueKey, std::string_view falseKey);

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IAmount> _trueAmount, _falseAmount;
};

/// The same with the keys "critical" and "regular".
class CriticalAmount : public ConditionAmount {
 public:
    explicit CriticalAmount(const NodePtr& node) : ConditionAmount(node, "critical", "regular") {}
};

/// Forwards to an entry of "amounts", resolved again after a design data reload.
class ExternalAmount : public Amount {
 public:
    explicit ExternalAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    DescriptionLink<AmountContainer> _amount;
};

}  // namespace game
