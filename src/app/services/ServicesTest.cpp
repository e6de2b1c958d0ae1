/*
 * Tests the ad, analytics and notification services in a started game whose device is replaced by
 * recording fakes. Each test drives a manager, or raises a device message, and then compares what
 * the fakes recorded. Run and Frame advance the game in between, since callbacks, coroutines and
 * pause changes take effect over frames.
 */
#include "app/services/AdsManagers.h"
#include "app/services/AnalyticsManager.h"
#include "app/services/NotificationsManager.h"
#include "app/services/PlaceholderAd.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/StartupTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct ServicesTest : StartupTest {
    ServicesTest() {
        Play();
        // Drops what startup itself has sent, so the tests can match the complete list of events.
        device.analytics.sent.clear();
    }
};

TEST_F(ServicesTest, AnalyticsReportListedPlacesAndEveryLevelPassed) {
    AnalyticsManager& analytics = *game->AnalyticsManager;
    // "home" is not among the listed locations, so it must be absent from the expected events.
    analytics.EnterLocation("home");
    analytics.EnterLocation("rook_keep");
    analytics.HeroLevelUp(3, 5);
    EXPECT_THAT(
        device.analytics.sent,
        ElementsAre(R"(location_event {"action":"enter","label":"rook_keep","value":1,"sub_label":""})",
                    R"(level_up {"level":5})", R"(level_up {"level":6})"));
    EXPECT_EQ(device.analytics.user, "7");

    analytics.SendEvent("http://collector", "transaction", "buy", "silver", 1, "o1");
    // Gives the PostEvent coroutine time to send. The uid is added after the event's own fields,
    // which is why "id" follows "sub_label" in the expected text.
    Run(1);
    ASSERT_EQ(Sent("collector").size(), 1u);
    EXPECT_THAT(Sent("collector")[0].form[0].second, HasSubstr(R"("sub_label":"o1","id":"7")"));
}

TEST_F(ServicesTest, InstallReferralIsReportedOnce) {
    // Initialises a second time on top of startup. If the handler were then subscribed twice, the
    // single Raise below would give two referrals.
    game->AnalyticsManager->Init(*game);
    device.attribution.ConversionData.Raise(
        ParseJson(R"({"campaign":"c","adgroup":"g","media_source":"s"})").AsNode());
    EXPECT_THAT(device.analytics.sent,
                ElementsAre(R"(referral {"source":"s","campaign":"c","content":"g"})"));
}

TEST_F(ServicesTest, FinishedVideoRewardsAndSkippedOneFallsBack) {
    IResource& energy = game->Player()->Resources()["energy"];
    // Starts from zero so that the reward shows as exactly 15. The skipped video afterwards must
    // leave that amount unchanged.
    energy.SetAmount(0);
    game->AdsManager->ShowRewardedAd("ads_reward", "rewardedVideo", "test_silver");
    Run(0.5);
    EXPECT_EQ(energy.Amount(), 15);
    device.videos.outcome = VideoAds::Outcome::Skipped;
    game->AdsManager->ShowRewardedAd("ads_reward", "rewardedVideo", "test_silver");
    Run(0.5);
    EXPECT_EQ(energy.Amount(), 15);
    // "skip" is sent after a fallback action is made, so it also proves that the second show
    // reached its fallback.
    EXPECT_THAT(device.analytics.sent, ElementsAre(HasSubstr("full"), HasSubstr("skip")));
    game->AdsManager->SetEnable(false);
    EXPECT_FALSE(game->AdsManager->CheckAd("ads_reward", "rewardedVideo"));
}

TEST_F(ServicesTest, PlaceholderAdCountsAsWatchedOnceItsCountdownIsOver) {
    using enum VideoAds::Outcome;
    PlaceholderVideoAds ads;
    // One second falls within the countdown and six seconds lie beyond it.
    for (const auto& [seconds, expected] : {std::pair(1, Skipped), std::pair(6, Finished)}) {
        // Starts as Failed, which neither case expects, so a callback that never ran would be
        // noticed.
        VideoAds::Outcome outcome = Failed;
        ads.Show("", [&](VideoAds::Outcome result) { outcome = result; });
        Run(seconds);
        game->GetWorld().All<PlaceholderAdDialog>().at(0)->Hide();
        // Lets the hiding finish, and with it the report, before the outcome is read and the next
        // ad is shown.
        Run(1);
        EXPECT_EQ(outcome, expected);
    }
}

TEST_F(ServicesTest, InterstitialPausesTheGameAndMakesOneActionPerShow) {
    auto* ads = world.Make("Interstitials")->Add<InterstitialAdsManager>();
    ads->Init(*game);
    ads->SetEnable(true);
    // The first message is one that OnMessage doesn't act on, so that show ends without a reward;
    // the second approves it.
    for (const char* outcome : {"LOADEDINTER", "REWARDAPPROVEDINFO|1"}) {
        // Reward and fallback are the same action here, so the two results are told apart by
        // "full" and "skip" in the analytics.
        ads->ShowRewardedAd("test_silver", "", "test_silver");
        device.interstitials.Message.Raise("DISPLAYEDINTER");
        EXPECT_EQ(world.Time().scale, 0);
        // Both closing messages are raised for each show, yet two shows must give just two events.
        for (const char* message : {outcome, "VIDEOSTOPPED", "HIDDENINTER"})
            device.interstitials.Message.Raise(message);
        EXPECT_EQ(world.Time().scale, 1);
    }
    EXPECT_THAT(device.analytics.sent, ElementsAre(HasSubstr("skip"), HasSubstr("full")));
}

TEST_F(ServicesTest, WalkIsAnnouncedWhileTheGameIsInTheBackground) {
    const auto& scheduled = device.notifications.scheduled;
    // The player is standing still at first, so going to the background schedules nothing.
    input.SetPaused(true);
    Frame();
    EXPECT_TRUE(scheduled.empty());
    input.SetPaused(false);
    Frame();

    GlobalMapMovement& movement = game->Player()->GlobalMapMovement();
    movement.MoveToPoint(movement.GlobalMapDescription().Locations()["birch_hollow"]);
    input.SetPaused(true);
    Frame();
    ASSERT_EQ(scheduled.size(), 1u);
    // The different case of the id checks that GetCode ignores it. The walk should take about 20
    // seconds, give or take one.
    EXPECT_NEAR(scheduled.at(NotificationsManager::GetCode("MAP_walk")).delay, 20, 1);
    input.SetPaused(false);
    Frame();
    // Returning to the game must cancel the announcement.
    EXPECT_TRUE(scheduled.empty());
}

}  // namespace
}  // namespace game
