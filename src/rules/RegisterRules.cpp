#include "rules/RegisterRules.h"

#include "design/Factory.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Comprasion.h"

namespace game {

void RegisterRules(FactoryBuilder& factory) {
    factory.AddVariant<IArgumentGenerator, NullArgumentGenerator>("null");
    factory.AddVariant<IArgumentGenerator, TransformArgumentGenerator>("transform");

    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");
}

}  // namespace game
