/*
 * Decides whether a furniture piece may stand on what lies under a cell: bare ground only, a
 * foundation of at least a given level, or either. Each rule is a class behind IFoundamentChecker,
 * registered with the factory under the name that selects it.
 */
#include "builder/model/furniture/FoundamentChecker.h"

#include "builder/model/GradeableBuilding.h"
#include "design/Factory.h"

namespace game {
namespace {

class NoFoundamentChecker : public FoundamentChecker {
 public:
    using FoundamentChecker::FoundamentChecker;
    bool Check(const GradeableBuilding* foundament) const override { return foundament == nullptr; }
};

class MinFoundamentChecker : public FoundamentChecker {
 public:
    explicit MinFoundamentChecker(const NodePtr& node)
        : FoundamentChecker(node),
          _minimumLevelRequirement(Raw::GetInt(node, "minimum_level_requirement", 0)) {}
    /// The lowest grade has level 1.
    int MinimumLevelRequirement() const { return _minimumLevelRequirement; }
    // The null test comes first, so bare ground fails even with a requirement of 0. GradeIndex()
    // counts from 0 and levels from 1: with a requirement of 2, index 0 is level 1 and fails,
    // while index 1 is level 2 and passes.
    bool Check(const GradeableBuilding* foundament) const override {
        return foundament && foundament->GradeIndex() + 1 >= _minimumLevelRequirement;
    }

 private:
    int _minimumLevelRequirement;
};

class AnyFoundamentChecker : public FoundamentChecker {
 public:
    using FoundamentChecker::FoundamentChecker;
    bool Check(const GradeableBuilding*) const override { return true; }
};

}  // namespace

FoundamentChecker::FoundamentChecker(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}

void RegisterFoundamentChecker(FactoryBuilder& factory) {
    factory.AddVariant<IFoundamentChecker, NoFoundamentChecker>("empty");
    factory.AddVariant<IFoundamentChecker, MinFoundamentChecker>("min");
    factory.AddVariant<IFoundamentChecker, AnyFoundamentChecker>("any");
}

}  // namespace game
