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

class NullArgumentGenerator : public ArgumentGenerator {
 public:
    using ArgumentGenerator::ArgumentGenerator;
    std::unique_ptr<IArguments> Generate(const IEntity& entity) const override;
};

/// The entity's position and heading, under the four argument names that the design data gives.
class TransformArgumentGenerator : public ArgumentGenerator {
 public:
    explicit TransformArgumentGenerator(const NodePtr& node);
    std::unique_ptr<IArguments> Generate(const IEntity& entity) const override;

 private:
    std::string _xArgument, _yArgument, _zArgument, _rotationArgument;
};

}  // namespace game
