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
    bool Check(const IEntity*, const IArguments*) const override { return true; }
};

class FalseRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity*, const IArguments*) const override { return false; }
};

/// Short-circuits in list order. Passes without children.
class AndRequirement : public Requirement {
 public:
    explicit AndRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    const std::vector<std::unique_ptr<const IRequirement>>& Requirements() const { return _requirements; }

 private:
    std::vector<std::unique_ptr<const IRequirement>> _requirements;
};

/// Short-circuits in list order. Fails without children.
class OrRequirement : public Requirement {
 public:
    explicit OrRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    const std::vector<std::unique_ptr<const IRequirement>>& Requirements() const { return _requirements; }

 private:
    std::vector<std::unique_ptr<const IRequirement>> _requirements;
};

class NotRequirement : public Requirement {
 public:
    explicit NotRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

/// Forwards to an entry of "requirements", resolved again after a design data reload.
class ExternalRequirement : public Requirement {
 public:
    explicit ExternalRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    DescriptionLink<RequirementContainer> _requirement;
};

class OperationRequirement : public Requirement {
 public:
    explicit OperationRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    const IAmount& First() const { return *_first; }
    const IAmount& Second() const { return *_second; }
    const IComprasion& Comprassion() const { return *_comprassion; }

 private:
    std::unique_ptr<const IAmount> _first, _second;
    std::unique_ptr<const IComprasion> _comprassion;
};

class GreaterRequirement : public Requirement {
 public:
    explicit GreaterRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

    const IAmount& First() const { return *_first; }
    const IAmount& Second() const { return *_second; }

 private:
    std::unique_ptr<const IAmount> _first, _second;
};

class NullArgumentRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity*, const IArguments* arguments) const override { return !arguments; }
};

class StringArgumentRequirement : public Requirement {
 public:
    explicit StringArgumentRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _argument, _value;
};

/// Passes with a probability, rolled at every call.
class ProbabilityRequirement : public Requirement {
 public:
    explicit ProbabilityRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    float _probability;
};

/// The game runs as "android" for the design data, wherever it really runs.
class PlatformRequirement : public Requirement {
 public:
    explicit PlatformRequirement(const NodePtr& node);
    bool Check(const IEntity*, const IArguments*) const override { return _holds; }

 private:
    bool _holds;
};

/// A rewarded video is ready for the placement.
class AdEnableRequirement : public Requirement {
 public:
    explicit AdEnableRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _placementId;
};

/// Checks its child against the player's character instead of the player.
class PlayerCharacterRequirement : public Requirement {
 public:
    explicit PlayerCharacterRequirement(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

}  // namespace game
