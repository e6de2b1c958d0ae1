#include "rules/RegisterRules.h"

#include "design/Factory.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Comprasion.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/StaticResource.h"

namespace game {

void RegisterRules(FactoryBuilder& factory) {
    factory.AddVariant<IArgumentGenerator, NullArgumentGenerator>("null");
    factory.AddVariant<IArgumentGenerator, TransformArgumentGenerator>("transform");

    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");

    factory.AddVariant<IResource, StaticResource>("static_resource");
    factory.AddVariant<IResource, LimitedResource>("limited_resource");
    factory.AddVariant<IResource, ExperienceResource>("experience");
    factory.AddVariant<IResource, RecoveryResource>("recovery_resource");
    factory.AddVariant<IResource, ConsumableResource>("consumable_resource");
    factory.AddVariant<IResource, ExpiringResource>("expiring_resource");
}

}  // namespace game
