/*
 * Checks payment, room for the reward, the trade limit and saving on a slot filled from the
 * shipped design data. The pedlar arrives before each test, so the numbers below depend on that
 * shipped offer.
 */
#include "actors/CharacterModel.h"
#include "inventory/Inventories.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "inventory/trade/TraderDescriptions.h"
#include "rules/IRequirement.h"
#include "rules/rewards/Reward.h"
#include "tests/support/ModelTest.h"
#include "world/player/Player.h"

namespace game {
namespace {

/// The pedlar's first offer: 3 pelts for 2 iron, three times.
struct TraderTest : ModelTest {
    // The members below are initialised before this body runs, so the profile exists when the
    // reward is awarded.
    TraderTest() : ModelTest(TestDesign::Shipped) { Arrive(); }
    void Arrive() { design.Rewards()["pedlar_arrives"].Reward().Award(&profile); }

    Player& profile = NewPlayer();
    PlayerTraderItemModel& slot = *profile.PlayerTraderModel().Items()[0];
    Inventories& bag = profile.Character().Inventories();
};

TEST_F(TraderTest, TradeNeedsTheWholePriceAndLeavesTheRest) {
    slot.Inventories()->Add(*Stack("pelt", 2));
    EXPECT_FALSE(slot.CheckTrade(&profile));
    slot.Inventories()->Add(*Stack("pelt", 2));
    ASSERT_TRUE(slot.CheckTrade(&profile));
    slot.Trade(&profile);
    // 2 and 2 pelts were put in and 3 taken, which leaves 1.
    EXPECT_EQ(Content(*slot.Inventories()), "pelt 1");
    EXPECT_EQ(bag.StackAmount("iron"), 2);
}

TEST_F(TraderTest, TradeNeedsRoomForTheWholeReward) {
    slot.Inventories()->Add(*Stack("pelt", 3));
    // The axes fill the other cells, so there is room for just 1 more iron, one short of the
    // reward. Removing one makes it 2.
    bag.Add(*Stack("iron", 19));
    while (bag.Add(*Stack("axe"))) continue;
    EXPECT_FALSE(slot.CheckTrade(&profile));
    bag.RemoveStackAmount("iron", 1);
    EXPECT_TRUE(slot.CheckTrade(&profile));
}

TEST_F(TraderTest, TradeCountIsSavedAndRestartsWithTheNextVisit) {
    for (int i = 0; i < 3; ++i) {
        slot.Inventories()->Add(*Stack("pelt", 3));
        ASSERT_TRUE(slot.CheckTrade(&profile));
        slot.Trade(&profile);
    }
    const PlayerTraderItemModel loaded(design, slot.Serialize());
    EXPECT_EQ(loaded.RecipePrice(), (TradeGoods{"pelt", 3}));
    // The restored count of 3 has reached the offer's limit.
    EXPECT_FALSE(loaded.CheckTradeCount());
    Arrive();
    EXPECT_TRUE(slot.CheckTradeCount());
}

TEST_F(TraderTest, SlotsWithoutAnOfferSaveAsFree) {
    const auto hasTrader = Build<IRequirement>(R"({"type": "trader"})");
    EXPECT_TRUE(hasTrader->Check(&profile));
    Build<IReward>(R"({"type": "clear_trader"})")->Award(&profile);
    EXPECT_FALSE(hasTrader->Check(&profile));

    // A trader alone is no offer: it has no recipe yet, and without price and reward the slot is
    // saved as an empty node.
    slot.SetTrader(&design.Traders()["pedlar_pelts"]);
    EXPECT_FALSE(profile.PlayerTraderModel().CheckRecipes());
    EXPECT_EQ(WriteJson(profile.PlayerTraderModel().Serialize()), R"({"items":[{},{},{}]})");
}

}  // namespace
}  // namespace game
