/*
 * Moves a balance across a price and records the observer's events as a string of "+" and "-".
 */
#include "rules/IPriceObserver.h"
#include "rules/prices/Price.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

using PriceObserverTest = ModelTest;

TEST_F(PriceObserverTest, RaisesWhenThePriceIsCrossed) {
    ResourceCollection resources(ParseJson(R"({"wood":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make());
    player.AddProperty("resources", &resources);
    const auto price = Build<IPrice>(R"({"type":"static_resource","resource":"wood","amount":100})");
    const auto observer = FactoryManager::Factory().Build<IPriceObserver>(price->Type(), player, *price);
    std::string raised;
    observer->Completed.Add(&player, [&](IPriceObserver&) { raised += "+"; });
    observer->Incompleted.Add(&player, [&](IPriceObserver&) { raised += "-"; });
    observer->Attach();
    // With a price of 100, the step from 90 to 100 gives "+", 150 to 99 gives "-", and 0 to 200
    // gives "+". The steps from 100 to 150 and from 99 to 0 stay on one side and add nothing.
    for (const double amount : {90, 100, 150, 99, 0, 200}) resources["wood"].SetAmount(amount);
    EXPECT_EQ(raised, "+-+");
    EXPECT_TRUE(observer->Check());
    observer->Detach();
    // This would add a "-" if the handler were still subscribed.
    resources["wood"].SetAmount(0);
    EXPECT_EQ(raised, "+-+");
}

}  // namespace
}  // namespace game
