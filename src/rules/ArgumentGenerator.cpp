/*
 * Provides the two kinds of argument generator that design data can ask for and registers them
 * with the factory. The "transform" kind reads its argument names from the node once, when
 * created, and then fills new Arguments from the entity's current position and rotation at each
 * call. The "null" kind yields no arguments.
 */
#include "rules/ArgumentGenerator.h"

#include "design/Factory.h"
#include "rules/Arguments.h"
#include "rules/Property.h"
#include "rules/Rule.h"

namespace game {
namespace {

class NullArgumentGenerator : public ArgumentGenerator {
 public:
    using ArgumentGenerator::ArgumentGenerator;
    // Null is what callers without arguments pass to a rule as well.
    std::unique_ptr<IArguments> Generate(const IEntity&) const override { return nullptr; }
};

/// The entity's position and heading, under the four argument names that the design data gives.
class TransformArgumentGenerator : public ArgumentGenerator {
 public:
    explicit TransformArgumentGenerator(const NodePtr& node)
        : ArgumentGenerator(node),
          _xArgument(RawNodeExtension::GetString(node, "x_argument", "")),
          _yArgument(RawNodeExtension::GetString(node, "y_argument", "")),
          _zArgument(RawNodeExtension::GetString(node, "z_argument", "")),
          _rotationArgument(RawNodeExtension::GetString(node, "rotation_argument", "")) {}
    std::unique_ptr<IArguments> Generate(const IEntity& entity) const override {
        const Vector3 position = PartOf<PrimitiveProperty<Vector3>>(&entity, "position").Value();
        const Vector3 rotation = PartOf<PrimitiveProperty<Vector3>>(&entity, "rotation").Value();
        // The caller owns the result, which holds copies of the numbers and does not follow later
        // movement of the entity.
        auto arguments = std::make_unique<Arguments>();
        // The four names must differ, as AddDouble throws for a key that is already there.
        arguments->AddDouble(_xArgument, position.x);
        arguments->AddDouble(_yArgument, position.y);
        arguments->AddDouble(_zArgument, position.z);
        // Only the rotation about the y axis is passed on.
        arguments->AddDouble(_rotationArgument, rotation.y);
        return arguments;
    }

 private:
    std::string _xArgument, _yArgument, _zArgument, _rotationArgument;
};

}  // namespace

ArgumentGenerator::ArgumentGenerator(const NodePtr& node)
    : _type(RawNodeExtension::GetString(node, "type", "")) {}

// Must run before the factory is asked for either kind.
void RegisterArgumentGenerator(FactoryBuilder& factory) {
    factory.AddVariant<IArgumentGenerator, NullArgumentGenerator>("null");
    factory.AddVariant<IArgumentGenerator, TransformArgumentGenerator>("transform");
}

}  // namespace game
