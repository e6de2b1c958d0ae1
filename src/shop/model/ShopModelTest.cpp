/*
 * Tests the shop's logic on the shipped design data with a new player and a clock that the tests
 * move by hand. A supervisor runs the logics of one pack and shows them on a Card, which writes
 * each call down as a word. Tests compare that text, so both the calls and their order count. The
 * later tests cover hidden packs, the free pack and the random marks.
 */
#include "platform/base/text/FillText.h"
#include "platform/services/Preferences.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/ShopRotation.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/model/logics/ShopLogicContainers.h"
#include "shop/model/logics/ShopPacksLogicSupervisor.h"
#include "tests/support/ModelTest.h"
#include "tests/support/TempFolder.h"
#include "world/player/Player.h"

namespace game {

namespace {

/// Records what the logics show.
struct Card : IShopLogicContainer,
              IShopPackExpiringContainer,
              IShopPackLimitedContainer,
              IShopPackCooldownResourceContainer {
    // Records nothing, so this call does not show up in the expected texts.
    void HideAllLogicsObjects() override {}
    void SetTimerState(bool state) override { shown += state ? "timer " : "no-timer "; }
    void SetTime(double time) override { shown += ToText(time) + "s "; }
    void SetExpiredState() override { shown += "expired "; }
    void ShowLimit(const std::string& text) override { shown += text + "-left "; }
    void HideLimit() override { shown += "no-limit "; }
    void ShowSoldState() override { shown += "sold "; }
    void SetLockActive(bool value, const std::string&) override { shown += value ? "locked " : "open "; }
    // Returns the record and empties it, so that each check sees only what was shown since the
    // last one.
    std::string Take() { return std::exchange(shown, ""); }

    std::string shown;
};

struct ShopModelTest : ModelTest {
    ShopModelTest() : ModelTest(TestDesign::Shipped), profile(NewPlayer()) {}

    const ShopViewDescription& Shop() const { return design.ShopViews()["1"]; }
    const ShopPackViewDescription& Pack(std::string_view id) const {
        return Shop().PacksViewDescriptions()[id];
    }
    IResource& Resource(std::string_view id) const { return profile.Resources()[id]; }
    ShopPacksLogicSupervisor& Run(std::string_view packId) {
        // A new supervisor on the same card and profile acts like opening the shop again: progress
        // kept in the profile carries over, the supervisor's own does not.
        supervisor = MakeOwned<ShopPacksLogicSupervisor>(Pack(packId).Logics(), card);
        supervisor->Init();
        return *supervisor;
    }

    Player& profile;
    Card card;
    Owned<ShopPacksLogicSupervisor> supervisor;
};

TEST_F(ShopModelTest, LimitCountsDownAndHidesTheLastPurchase) {
    Run("tool_roll");
    for (const int bought : {1, 2, 3}) {
        Resource("tool_roll_bought").SetAmount(bought);
        supervisor->ActionMaked();
    }
    // The first word comes from Init, before a purchase. The amounts 1, 2 and 3 then give one word
    // each, and with a single purchase left the limit is hidden instead of shown as 1.
    EXPECT_EQ(card.Take(), "3-left 2-left no-limit sold ");
}

TEST_F(ShopModelTest, CountdownStartsAtFirstSightAndExpiresOnce) {
    Run("newcomer_bundle").Update();
    EXPECT_EQ(card.Take(), "no-limit timer 7200s ");

    // The second run must go on from the first sight: 7200 less 7000 leaves 200 seconds, where a
    // restarted countdown would show 7200 again.
    now += 7000;
    Run("newcomer_bundle").Update();
    now += 200;
    supervisor->Update();
    // The repeated update must add nothing, so the expected text holds "expired" once.
    supervisor->Update();
    EXPECT_EQ(card.Take(), "no-limit timer 200s expired ");
}

TEST_F(ShopModelTest, CompletedLogicStopsItsDependentAndKeepsItFromStarting) {
    Run("newcomer_bundle");
    // Drops what starting the pack showed, leaving only the effects of the purchase.
    card.Take();
    Resource("newcomer_bundle_bought").SetAmount(1);
    supervisor->ActionMaked();
    supervisor->Update();
    EXPECT_EQ(card.Take(), "sold no-timer ");

    // On a fresh run the pack is already sold, so its timer is never started and there is no
    // "no-timer" either.
    Run("newcomer_bundle").Update();
    EXPECT_EQ(card.Take(), "sold ");
}

TEST_F(ShopModelTest, CooldownThatBeginsWhileTheShopIsOpenAlsoEnds) {
    Run("silver_daily");
    // Puts the end of the cooldown ten seconds ahead after Init has shown the pack as open, so
    // only an update can notice it.
    Resource("silver_daily_ts").SetAmount(now + 10);
    supervisor->Update();
    EXPECT_EQ(card.Take(), "open locked ");
    now += 10;
    supervisor->Update();
    EXPECT_EQ(card.Take(), "open ");
}

TEST_F(ShopModelTest, LogicThatTheContainerCannotShowIsAnError) {
    // Card implements only the containers listed in its declaration, and this pack has a logic
    // that needs another one.
    EXPECT_THROW(Run("riders_kit"), std::invalid_argument);
}

TEST_F(ShopModelTest, UnavailablePackIsHiddenOnlyOnceUnlocked) {
    const auto isBuilt = [&](const char* unlocked, const char* available) {
        // FillText replaces {0} and {1} with the requirement types; the other braces are plain
        // JSON.
        const NodePtr node = Node(FillText(
            R"({"type": "small", "hide_when_not_available": true, "unlock_requirement": {"type": "{0}"},
                "payment": {"type": "transaction", "requirement": {"type": "{1}"}}})",
            unlocked, available));
        return Description::BuildTypedDescription<ShopPackViewDescription>("pack", node)
            ->IsPackCanBeBuild(profile);
    };
    EXPECT_TRUE(isBuilt("true", "true"));
    // A pack that is still locked is built even though it cannot be bought.
    EXPECT_TRUE(isBuilt("false", "false"));
    EXPECT_FALSE(isBuilt("true", "false"));
}

TEST_F(ShopModelTest, FreePackStaysUntilTakenAndABadSavedIndexGivesNone) {
    const ShopFreePackSelector selector(Shop().FreePackSelectorViewDescription());
    const auto* drawn = selector.TryBuildFreePack(profile);
    ASSERT_NE(drawn, nullptr);
    // Repeated calls must give the very same pack, which a new random draw on each call would
    // hardly do ten times in a row.
    for (int i = 0; i < 10; ++i) EXPECT_EQ(selector.TryBuildFreePack(profile), drawn);

    Resource("free_pack_index").SetAmount(99);
    EXPECT_EQ(selector.TryBuildFreePack(profile), nullptr);
}

TEST_F(ShopModelTest, OnePackIsMarkedPerPeriod) {
    test::TempFolder folder;
    Preferences preferences(folder.Path() / "preferences.json");
    // A time that cannot be parsed counts as 0, so the first draw below is due at once.
    preferences.SetString("ShopRandomMarkPacksLastTime", "unreadable");
    ShopMarks marks(preferences);
    const auto& packs = Shop().RandomMarkPacksViewDescription().Packs;
    const auto drawAndCount = [&] {
        marks.MarkRandomPack(Shop(), profile);
        return std::ranges::count_if(packs, [&](const auto& id) { return marks.IsMarked("supplies", id); });
    };
    for (int i = 0; i < 5; ++i) {
        // The half second gives the saved time a fraction, so the text form has to survive being
        // read back as a decimal.
        now += 3600.5;
        // Exactly one also shows that each draw clears the mark of the one before.
        EXPECT_EQ(drawAndCount(), 1);
    }
    // With the marks cleared by hand, a count of 0 proves that no draw took place within the
    // period.
    for (const std::string& id : packs) marks.Unmark("supplies", id);
    now += 3599;
    EXPECT_EQ(drawAndCount(), 0);
}

}  // namespace

}  // namespace game
