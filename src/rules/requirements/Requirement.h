#pragma once

#include "rules/IRequirement.h"
#include "rules/Rule.h"

#include <memory>
#include <string>

namespace game {

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class Requirement : public IRequirement {
 public:
    explicit Requirement(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// An entry of "requirements", referenced by "external" requirements.
class RequirementContainer : public Description {
 public:
    RequirementContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _requirement(BuildTypedDescription<IRequirement>(node)) {}
    const IRequirement& Requirement() const { return *_requirement; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

}  // namespace game
