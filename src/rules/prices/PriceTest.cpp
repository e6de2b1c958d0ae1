/*
 * Checks that paying is independent of checking, that only static resources can pay, and that an
 * external price follows the design data. The fixture gives the player 100 wood and a recovery
 * resource, which serves as the wrong kind.
 */
#include "rules/prices/Price.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct PriceTest : ModelTest {
    // Members are initialised before the constructor body runs, so the collection already exists
    // when its address is handed over.
    PriceTest() { player.AddProperty("resources", &resources); }

    ResourceCollection resources{ParseJson(R"({"wood":{"type":"static_resource"},
                      "energy":{"type":"recovery_resource","time_recovery":60}})")
                                     .AsNode(),
                                 ParseJson(R"({"wood":{"amount":100}})").AsNode()};
};

TEST_F(PriceTest, PayDoesNotCheck) {
    for (const char* text : {R"({"type":"static_resource","resource":"wood","amount":100})",
                             R"({"type":"transport_resource","resource":"wood","amount":100})",
                             R"({"type":"static_resource_amount","resource":"wood",
                                 "amount":{"type":"single","amount":100}})"}) {
        const auto price = Build<IPrice>(text);
        // The loop shares one resource, and the previous round left it at -100.
        resources["wood"].SetAmount(100);
        EXPECT_TRUE(price->Check(&player));
        price->Pay(&player);
        EXPECT_EQ(resources["wood"].Amount(), 0) << text;
        EXPECT_FALSE(price->Check(&player));
        // The second payment comes after a failed check and is still carried out, which takes the
        // balance from 0 to -100.
        price->Pay(&player);
        EXPECT_EQ(resources["wood"].Amount(), -100) << text;
    }
}

TEST_F(PriceTest, OnlyStaticResourcesPay) {
    // The id is accepted when the price is built; the kind of the resource only matters once Check
    // or Pay looks it up.
    const auto price = Build<IPrice>(R"({"type":"static_resource","resource":"energy"})");
    EXPECT_THROW(price->Check(&player), std::invalid_argument);
    EXPECT_THROW(price->Pay(&player), std::invalid_argument);
}

TEST_F(PriceTest, ExternalForwardsCheckAndPay) {
    const auto price = Build<IPrice>(R"({"type":"external","id":"house"})");
    // The entry is set after the price that refers to it was built, so the link has to resolve on
    // use.
    design.Prices.Set(BuildTable<PriceContainer>(R"({"house":{"type":"impossible"}})"));
    EXPECT_FALSE(price->Check(&player));
    EXPECT_THAT([&] { price->Pay(&player); },
                testing::ThrowsMessage<JsonError>("prices: house: an impossible price was paid"));
    // Replaces the table under the same price object, which must now follow the new entry.
    design.Prices.Set(BuildTable<PriceContainer>(R"({"house":{"type":"free"}})"));
    EXPECT_TRUE(price->Check(&player));
    price->Pay(&player);
}

}  // namespace
}  // namespace game
