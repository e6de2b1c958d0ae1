#pragma once

#include "design/Model.h"

#include <memory>
#include <string>

namespace game {

class IArguments;
class IEntity;

/// Builds the arguments that a rule needs from an entity.
class IArgumentGenerator : public ITyped {
 public:
    using Creation = std::unique_ptr<IArgumentGenerator>(const NodePtr& node);

    /// Null when there are none.
    virtual std::unique_ptr<IArguments> Generate(const IEntity& entity) const = 0;
};

class ArgumentGenerator : public IArgumentGenerator {
 public:
    explicit ArgumentGenerator(const NodePtr& node);
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

}  // namespace game
