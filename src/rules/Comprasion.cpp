#include "rules/Comprasion.h"

#include "design/Factory.h"
#include "design/RawNodeExtension.h"

namespace game {

Comprasion::Comprasion(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}

bool LesserComprasion::Check(double first, double second) const { return first < second; }
bool EqualComprasion::Check(double first, double second) const { return first - second == 0.0; }

void RegisterComprasion(FactoryBuilder& factory) {
    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");
}

}  // namespace game
