#include "builder/model/furniture/FoundamentChecker.h"

#include "builder/model/GradeableBuilding.h"
#include "design/Factory.h"

namespace game {

FoundamentChecker::FoundamentChecker(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}

MinFoundamentChecker::MinFoundamentChecker(const NodePtr& node)
    : FoundamentChecker(node), _minimumLevelRequirement(Raw::GetInt(node, "minimum_level_requirement", 0)) {}

bool MinFoundamentChecker::Check(const GradeableBuilding* foundament) const {
    return foundament && foundament->GradeIndex() + 1 >= _minimumLevelRequirement;
}

void RegisterFoundamentChecker(FactoryBuilder& factory) {
    factory.AddVariant<IFoundamentChecker, NoFoundamentChecker>("empty");
    factory.AddVariant<IFoundamentChecker, MinFoundamentChecker>("min");
    factory.AddVariant<IFoundamentChecker, AnyFoundamentChecker>("any");
}

}  // namespace game
