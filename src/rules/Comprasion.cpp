/*
 * Two exact number tests, strictly less and equal, that the factory builds from a node whose
 * "type" is "lesser" or "equal".
 */
#include "rules/Comprasion.h"

#include "design/Factory.h"
#include "design/RawNodeExtension.h"

namespace game {
namespace {

class LesserComprasion : public Comprasion {
 public:
    using Comprasion::Comprasion;
    bool Check(double first, double second) const override { return first < second; }
};

/// Exactly equal, without a tolerance; two infinities are not.
class EqualComprasion : public Comprasion {
 public:
    using Comprasion::Comprasion;
    // Infinity minus infinity is NaN, which equals nothing, so the test fails there; 0.0 minus
    // -0.0 is 0.0 and passes.
    bool Check(double first, double second) const override { return first - second == 0.0; }
};

}  // namespace

Comprasion::Comprasion(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}

void RegisterComprasion(FactoryBuilder& factory) {
    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");
}

}  // namespace game
