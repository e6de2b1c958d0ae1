/*
 * Builds amounts from JSON text and checks the numbers they generate for a test player, whose only
 * resource here is 7.5 wood. Fixed results are checked from tables of text and expected value,
 * random kinds by many draws. The observer test changes wood before, between and after Attach and
 * Detach.
 */
#include "rules/Arguments.h"
#include "rules/IAmountObserver.h"
#include "rules/amounts/Amount.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

#include <map>

namespace game {
namespace {

struct AmountsTest : ModelTest {
    // Resource amounts look the collection up under this property. The member is already
    // constructed when this body runs.
    AmountsTest() { player.AddProperty("resources", &resources); }

    double Generate(std::string_view text, const IArguments* arguments = nullptr) {
        return Build<IAmount>(text)->Generate(&player, arguments);
    }

    ResourceCollection resources{ParseJson(R"({"wood":{"type":"static_resource"}})").AsNode(),
                                 ParseJson(R"({"wood":{"amount":7.5}})").AsNode()};
};

// The second sum adds 1 and the 7.5 wood to 8.5. The range has equal bounds, so its draw is fixed.
// For the skip price, 61 / 60 rounds up to 2, 60 / 60 is exactly 1, and an absent argument counts
// as 0 seconds.
TEST_F(AmountsTest, EachKindComputesItsValue) {
    Arguments arguments;
    arguments.AddDouble("seconds", 61);
    arguments.AddDouble("minute", 60);
    constexpr auto cases = std::to_array<std::pair<const char*, double>>({
        {R"({"type":"single","amount":2.5})", 2.5},
        {R"({"type":"range","min":3,"max":3})", 3},
        {R"({"type":"sum"})", 0},
        {R"({"type":"sum","amounts":[{"type":"single","amount":1},{"type":"resource","resource":"wood"}]})",
         8.5},
        {R"({"type":"mult","first":{"type":"single","amount":3},"second":{"type":"single","amount":-2}})",
         -6},
        {R"({"type":"ts_now"})", 1000},
        {R"({"type":"argument","argument":"seconds"})", 61},
        {R"({"type":"argument","argument":"absent"})", 0},
        {R"({"type":"workbench_skip_price","seconds_argument":"seconds","period":60})", 2},
        {R"({"type":"workbench_skip_price","seconds_argument":"minute","period":60})", 1},
        {R"({"type":"workbench_skip_price","seconds_argument":"absent","period":60})", 0},
    });
    for (const auto& [text, expected] : cases) EXPECT_EQ(Generate(text, &arguments), expected) << text;
}

TEST_F(AmountsTest, OnlyTheChosenBranchIsComputed) {
    // This resource does not exist: reading it fails the test.
    constexpr auto cases = std::to_array<std::pair<const char*, double>>({
        {R"({"type":"condition","requirement":{"type":"true"},"true_amount":{"type":"single","amount":1},
             "false_amount":{"type":"resource","resource":"nothing"}})",
         1},
        {R"({"type":"condition","requirement":{"type":"false"},"false_amount":{"type":"single","amount":2},
             "true_amount":{"type":"resource","resource":"nothing"}})",
         2},
        {R"({"type":"critical","requirement":{"type":"true"},"critical":{"type":"single","amount":3},
             "regular":{"type":"resource","resource":"nothing"}})",
         3},
        {R"({"type":"critical","requirement":{"type":"false"},"regular":{"type":"single","amount":4},
             "critical":{"type":"resource","resource":"nothing"}})",
         4},
    });
    for (const auto& [text, expected] : cases) EXPECT_EQ(Generate(text), expected) << text;
}

TEST_F(AmountsTest, RandomRangesAreInclusive) {
    const auto range = Build<IAmount>(R"({"type":"range","min":2,"max":4})");
    const auto floats = Build<IAmount>(R"({"type":"float_range","min":2,"max":4})");
    std::map<double, int> drawn;
    // With three equally likely values, the chance that 300 draws miss one is below 1e-50.
    for (int i = 0; i < 300; ++i) {
        ++drawn[range->Generate(&player)];
        const double number = floats->Generate(&player);
        EXPECT_TRUE(number >= 2 && number <= 4) << number;
    }
    // The size is checked first, because operator[] below inserts a missing value and would
    // falsify the count.
    EXPECT_EQ(drawn.size(), 3u);
    EXPECT_TRUE(drawn[2] > 0 && drawn[3] > 0 && drawn[4] > 0);
}

TEST_F(AmountsTest, RandomWeightFollowsItsWeights) {
    const auto amount = Build<IAmount>(
        R"({"type":"random_weight","amounts":[{"weight":1,"amount":10},{"weight":3,"amount":20}]})");
    int tens = 0;
    for (int i = 0; i < 10000; ++i) tens += amount->Generate(&player) == 10;
    // A weight of 1 out of 4 gives 2500 expected tens. The standard deviation is about 43, so 200
    // leaves more than four of them on each side.
    EXPECT_NEAR(tens, 2500, 200);
    // Without weights the total is 0, the comparison with 0 / 0 is false for both entries, and the
    // last one is returned.
    EXPECT_EQ(Generate(R"({"type":"random_weight","amounts":[{"amount":1},{"amount":2}]})"), 2);
    EXPECT_THROW(Generate(R"({"type":"random_weight"})"), std::logic_error);
}

// One amount object is kept through three tables, so each result must come from a new lookup by
// id.
TEST_F(AmountsTest, ExternalSurvivesADesignReload) {
    const auto external = Build<IAmount>(R"({"type":"external","id":"pay"})");
    design.Amounts.Set(BuildTable<AmountContainer>(R"({"pay":{"type":"resource","resource":"wood"}})"));
    EXPECT_EQ(external->Generate(&player), 7.5);
    design.Amounts.Set(BuildTable<AmountContainer>(R"({"pay":{"type":"single","amount":1}})"));
    EXPECT_EQ(external->Generate(&player), 1);
    design.Amounts.Set(BuildTable<AmountContainer>("{}"));
    EXPECT_THROW(external->Generate(&player), std::out_of_range);
}

// A missing factor and a period of 0 already fail while building. The last two checks call
// Generate with null arguments and with a null entity.
TEST_F(AmountsTest, InvalidAmountsThrow) {
    EXPECT_THROW(Build<IAmount>(R"({"type":"mult","first":{"type":"single"}})"), std::exception);
    EXPECT_THROW(Build<IAmount>(R"({"type":"workbench_skip_price"})"), std::exception);
    EXPECT_THROW(Generate(R"({"type":"argument"})"), std::invalid_argument);
    EXPECT_THROW(Build<IAmount>(R"({"type":"resource"})")->Generate(nullptr), std::invalid_argument);
}

// The 1 is set before Attach and the 3 after Detach, so neither is raised. Setting 2 twice raises
// twice, because equal values are not filtered out. Get still reads the 3 from the resource.
TEST_F(AmountsTest, ObserverRaisesTheNewAmount) {
    const auto amount = Build<IAmount>(R"({"type":"resource","resource":"wood"})");
    const auto observer = FactoryManager::Factory().Build<IAmountObserver>(amount->Type(), player, *amount);
    std::vector<double> raised;
    observer->Changed.Add(&player, [&](IAmountObserver&, double value) { raised.push_back(value); });
    resources["wood"].SetAmount(1);
    observer->Attach();
    resources["wood"].SetAmount(2);
    resources["wood"].SetAmount(2);
    observer->Detach();
    resources["wood"].SetAmount(3);
    EXPECT_EQ(raised, (std::vector<double>{2, 2}));
    EXPECT_EQ(observer->Get(), 3);
    EXPECT_THROW(FactoryManager::Factory().Build<IAmountObserver>("sum", player, *amount), std::exception);
}

}  // namespace
}  // namespace game
