#include "rules/IPriceObserver.h"
#include "rules/prices/Price.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

using PriceObserverTest = ModelTest;

TEST_F(PriceObserverTest, SpeaksWhenThePriceIsCrossed) {
    ResourceCollection resources(ParseJson(R"({"wood":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make());
    player.AddProperty("resources", &resources);
    const auto price = Build<IPrice>(R"({"type":"static_resource","resource":"wood","amount":100})");
    const auto observer = FactoryManager::Factory().Build<IPriceObserver>(price->Type(), player, *price);
    std::string heard;
    observer->Completed.Add(&player, [&](IPriceObserver&) { heard += "+"; });
    observer->Incompleted.Add(&player, [&](IPriceObserver&) { heard += "-"; });
    observer->Attach();
    for (const double amount : {90, 100, 150, 99, 0, 200}) resources["wood"].SetAmount(amount);
    EXPECT_EQ(heard, "+-+");
    EXPECT_TRUE(observer->Check());
    observer->Detach();
    resources["wood"].SetAmount(0);
    EXPECT_EQ(heard, "+-+");
}

}  // namespace
}  // namespace game
