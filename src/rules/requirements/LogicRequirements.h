/*
 * Declares the logic requirements whose parts other code may inspect. Those with children build
 * them in the constructor, own them through unique pointers to const, and answer Check by asking
 * them. The accessors lend references, which are valid only while the requirement lives.
 */
#pragma once

#include "design/DescriptionLink.h"
#include "rules/Comprasion.h"
#include "rules/IAmount.h"
#include "rules/requirements/Requirement.h"

#include <vector>

namespace game {

// Requirements that combine others, or read only their arguments and the game context.

class TrueRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    // Looks at neither pointer, so both may be null.
    bool Check(const IEntity*, const IArguments*) const override { return true; }
};

/// Short-circuits in list order. Passes without children.
class AndRequirement : public Requirement {
 public:
    explicit AndRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    // In the order in which Check asks them. Ownership stays with this object, so callers must not
    // keep the pointers beyond its life.
    const std::vector<std::unique_ptr<const IRequirement>>& Requirements() const { return _requirements; }

 private:
    std::vector<std::unique_ptr<const IRequirement>> _requirements;
};

/// Short-circuits in list order. Fails without children.
class OrRequirement : public Requirement {
 public:
    explicit OrRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    // The order is that of the design data, and the list may be empty.
    const std::vector<std::unique_ptr<const IRequirement>>& Requirements() const { return _requirements; }

 private:
    std::vector<std::unique_ptr<const IRequirement>> _requirements;
};

// Generates two amounts and leaves the decision to a comparison chosen in the design data, whereas
// the "greater" kind has its comparison built in.
class OperationRequirement : public Requirement {
 public:
    explicit OperationRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    const IAmount& First() const { return *_first; }
    const IAmount& Second() const { return *_second; }
    const IComprasion& Comprassion() const { return *_comprassion; }

 private:
    // The left and the right side of the comparison, in that order.
    std::unique_ptr<const IAmount> _first, _second;
    std::unique_ptr<const IComprasion> _comprassion;
};

}  // namespace game
