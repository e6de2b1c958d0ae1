/*
 * Computes an amount from other amounts, nested in its node or found by id. Nested parts are built
 * and owned by the constructor; Generate then passes the same entity and arguments down the tree
 * and combines or forwards the results. ExternalAmount owns no part and goes through the current
 * design data on each call. Registration ties each kind to the "type" key that selects it.
 */
#include "design/DescriptionLink.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/IRequirement.h"
#include "rules/amounts/Amount.h"

#include <string_view>
#include <vector>

namespace game {
namespace {

// Amounts that combine other amounts.

class SumAmount : public Amount {
 public:
    explicit SumAmount(const NodePtr& node) : Amount(node), _amounts(BuildRules<IAmount>(node, "amounts")) {}
    double Generate(const IEntity* entity, const IArguments* arguments) const override {
        // This is also the result for an empty list.
        double sum = 0;
        for (const auto& amount : _amounts) sum += amount->Generate(entity, arguments);
        return sum;
    }

 private:
    std::vector<std::unique_ptr<const IAmount>> _amounts;
};

class MultAmount : public Amount {
 public:
    explicit MultAmount(const NodePtr& node)
        : Amount(node),
          _first(BuildRule<IAmount>(node, "first")),
          _second(BuildRule<IAmount>(node, "second")) {}
    double Generate(const IEntity* entity, const IArguments* arguments) const override {
        // A statement of its own fixes the order. C++ leaves the order of the operands of * open,
        // so parts that draw from the shared random generator could otherwise swap their draws.
        const double first = _first->Generate(entity, arguments);
        return first * _second->Generate(entity, arguments);
    }

 private:
    std::unique_ptr<const IAmount> _first, _second;
};

/// One of two amounts; the other is not evaluated.
class ConditionAmount : public Amount {
 public:
    explicit ConditionAmount(const NodePtr& node) : ConditionAmount(node, "true_amount", "false_amount") {}
    double Generate(const IEntity* entity, const IArguments* arguments) const override {
        // The choice is made before anything is generated, so the unused branch draws no random
        // number and cannot throw for a missing resource.
        const IAmount& chosen = _requirement->Check(entity, arguments) ? *_trueAmount : *_falseAmount;
        return chosen.Generate(entity, arguments);
    }

    const IRequirement& Requirement() const { return *_requirement; }
    const IAmount& TrueAmount() const { return *_trueAmount; }
    const IAmount& FalseAmount() const { return *_falseAmount; }

 protected:
    // Lets a subclass rename the branch keys. The first key belongs to the branch taken when the
    // requirement holds; "requirement" itself stays the same.
    ConditionAmount(const NodePtr& node, std::string_view trueKey, std::string_view falseKey)
        : Amount(node),
          _requirement(BuildRule<IRequirement>(node, "requirement")),
          _trueAmount(BuildRule<IAmount>(node, trueKey)),
          _falseAmount(BuildRule<IAmount>(node, falseKey)) {}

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
    explicit ExternalAmount(const NodePtr& node)
        : Amount(node), _amount(RawNodeExtension::GetId(node, "id", "amounts")) {}
    double Generate(const IEntity* entity, const IArguments* arguments) const override {
        // The entry is used only inside the callback, so no reference to it is kept across a
        // reload. An id that the table lacks throws std::out_of_range.
        return _amount.Evaluate(GameContext::Current().Design().Amounts, [&](const auto& entry) {
            return entry.Amount().Generate(entity, arguments);
        });
    }

 private:
    DescriptionLink<AmountContainer> _amount;
};

}  // namespace

void RegisterCombinedAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, SumAmount>("sum");
    factory.AddVariant<IAmount, MultAmount>("mult");
    factory.AddVariant<IAmount, ConditionAmount>("condition");
    factory.AddVariant<IAmount, CriticalAmount>("critical");
    factory.AddVariant<IAmount, ExternalAmount>("external");
}

}  // namespace game
