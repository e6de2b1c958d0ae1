/*
 * Checks both comparisons at their edges, building each through the factory from a one-key node,
 * as design data would.
 */
#include "design/Description.h"
#include "rules/Comprasion.h"
#include "rules/RegisterRules.h"

#include <limits>

namespace game {
namespace {

struct ComprasionTest : testing::Test {
    // Registration has to come first, because `Check` finds the class by its type key.
    ComprasionTest() { FactoryManager::Init(RegisterRules); }

    bool Check(const std::string& type, double first, double second) {
        const NodePtr node = ParseJson(R"({"type":")" + type + "\"}").AsNode();
        return Description::BuildTypedDescription<IComprasion>(node)->Check(first, second);
    }
    static constexpr double Infinity = std::numeric_limits<double>::infinity();
    static constexpr double NoNumber = std::numeric_limits<double>::quiet_NaN();
};

TEST_F(ComprasionTest, LesserIsStrict) {
    EXPECT_TRUE(Check("lesser", 1, 2));
    EXPECT_FALSE(Check("lesser", 2, 2));
    // Every ordered comparison with NaN is false.
    EXPECT_FALSE(Check("lesser", NoNumber, 2));
}

TEST_F(ComprasionTest, EqualHasNoTolerance) {
    EXPECT_TRUE(Check("equal", 0.0, -0.0));
    // In doubles 0.1 + 0.2 is 0.30000000000000004, so the difference is about 5.6e-17 and not
    // zero.
    EXPECT_FALSE(Check("equal", 0.1 + 0.2, 0.3));
    EXPECT_FALSE(Check("equal", Infinity, Infinity));
}

}  // namespace
}  // namespace game
