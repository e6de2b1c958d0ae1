/*
 * Drives a whole player through the small design of GlobalMapTest to check trips, the countdowns
 * of map events and raids on the home. A test sets resources, gives the map a command, moves the
 * clock with Wait or Reopen and reads the state, since arrivals and ends take effect in the update
 * or load that follows. The clock starts at 1000, so an event of 500 seconds ends at 1500. Steps
 * within a test build on one another, so their order and the sizes of the waits matter.
 */
#include "design/views/IText.h"
#include "globalmap/model/GlobalMapTest.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "rules/IAmount.h"
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"

namespace game {
namespace {

constexpr double ThirtyDays = 30 * 86400;

using TravelTest = GlobalMapTest;

TEST_F(TravelTest, WalkIsFreeAndArrivesOnTime) {
    int arrivals = 0;
    Map().Arrived.Add(&player, [&](auto&) { ++arrivals; });
    EXPECT_FALSE(Map().CheckMoveToPoint(Place("home")));
    ASSERT_TRUE(Map().CheckMoveToPoint(Place("wood")));
    Map().MoveToPoint(Place("wood"));
    EXPECT_FALSE(Map().CheckMoveToPoint(Place("field")));

    // Home to wood is 100 units, or 200 seconds at walking speed, so one second before the end
    // half a unit is left.
    Wait(199);
    EXPECT_FLOAT_EQ(Map().Position(), 99.5f);
    EXPECT_EQ(arrivals, 0);
    Wait(1);
    EXPECT_FALSE(Map().IsMoving());
    // Another update after the arrival shows that Arrived is not raised again.
    Wait(1);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Resource("energy").Amount(), 100);

    Map().EnterCurrentLocation();
    EXPECT_EQ(Resource("entered").Amount(), 1);
    EXPECT_FALSE(Map().CheckMoveToPoint(Place("home")));
    EXPECT_FALSE(Map().InsideHomeLocation());
}

TEST_F(TravelTest, SpeedingUpPaysForTheRestAndKeepsThePosition) {
    EXPECT_EQ(Map().GetBoostPrice(Place("wood")), 5);
    Map().MoveToPoint(Place("wood"));
    // 80 seconds on foot cover 40 units; the other 60 cost 3 energy at 20 units each and take 30
    // seconds at speed 2.
    Wait(80);
    Resource("energy").SetAmount(2);
    EXPECT_FALSE(Map().CheckBoostMovement());
    Resource("energy").SetAmount(3);
    ASSERT_TRUE(Map().CheckBoostMovement());

    Map().BoostMovement();
    EXPECT_EQ(Resource("energy").Amount(), 0);
    EXPECT_TRUE(Map().IsBoosted());
    EXPECT_FLOAT_EQ(Map().Position(), 40);
    EXPECT_EQ(Map().TsLast(), 30);
}

TEST_F(TravelTest, RideBurnsFuelAndWalksWhenItRunsOut) {
    const struct {
        // One fuel carries the bike 20 units, so the 100 units burn 5 of the 7. With 4 fuel it
        // stops at 80 units after 20 seconds, and the last 20 units take 40 seconds on foot.
        double fuel, left, seconds;
    } cases[] = {{7, 2, 25}, {5, 0, 25}, {4, 0, 20 + 40}};
    for (const auto& [fuel, left, seconds] : cases) {
        Map().SetLocationToHome();
        Bike().Fuel().SetAmount(fuel);
        Map().MoveToPoint(Place("wood"));
        Map().Ride(Bike());
        EXPECT_EQ(Bike().Fuel().Amount(), left);
        EXPECT_EQ(Map().TsLast(), seconds);
        EXPECT_TRUE(Map().IsRide());
    }
    // Goes on with the last case, 4 fuel. Subscribing after Ride keeps the start of the trip out
    // of the count.
    int speedChanges = 0;
    Map().ChangeSpeed.Add(&player, [&](auto&, int, double) { ++speedChanges; });
    Wait(22);
    EXPECT_EQ(speedChanges, 1);
    EXPECT_FALSE(Map().IsRide());
    EXPECT_FLOAT_EQ(Map().Position(), 81);
}

TEST_F(TravelTest, ArrivesWhenRoadPartsAddUpToLessThanTheDistance) {
    const NodePtr save = Profile().Serialize()->Copy();
    // The parts take just under 40 seconds but add up to 99.99999 units, while the places lie 100
    // apart. Arrival has to follow from time: the position would never reach the distance.
    save->Set("global_map", Node(R"({"global_map_location_id": "wood", "last_global_map_location_id": "home",
        "ts": 1000, "road": [{"distance": 40, "speed": 4}, {"distance": 59.99999, "speed": 2}]})"));
    LoadPlayer(save);
    ASSERT_TRUE(Map().IsMoving());
    Wait(41);
    EXPECT_FALSE(Map().IsMoving());
}

TEST_F(TravelTest, RideCheckComparesArrivalWithEventEnd) {
    using enum CheckRideResult;
    EXPECT_EQ(Map().CheckRideToPoint(Place("wood"), nullptr), NoTransport);
    EXPECT_EQ(Map().CheckRideToPoint(Place("wood"), &Bike()), NotEnoughFuel);
    Bike().Fuel().SetAmount(4);
    EXPECT_EQ(Map().CheckRideToPoint(Place("wood"), &Bike()), Avalable);
    // The field belongs to the event drop, which has not spawned yet.
    EXPECT_EQ(Map().CheckRideToPoint(Place("field"), &Bike()), NotEnoughTime);

    Map().SpawnEventBehaviour("lucky");
    // Leaves 61 of the event's 500 seconds, one more than the trip takes with 4 fuel.
    Wait(439);
    EXPECT_EQ(Map().CheckRideToPoint(Place("field"), &Bike()), Avalable);
    Wait(1);  // 60 seconds left: 20 of riding and 40 of walking are too many
    EXPECT_EQ(Map().CheckRideToPoint(Place("field"), &Bike()), NotEnoughTime);
    Bike().Fuel().SetAmount(5);
    EXPECT_EQ(Map().CheckRideToPoint(Place("field"), &Bike()), Avalable);
}

TEST_F(TravelTest, SaveRoundTripsMidTripAndTheTripGoesOn) {
    Award(R"({"type": "global_map_event"})");
    Bike().Fuel().SetAmount(4);
    Map().MoveToPoint(Place("wood"));
    Map().Ride(Bike());
    Wait(10);
    const std::string saved = WriteJson(Profile().Serialize());
    Reopen(0);
    EXPECT_EQ(WriteJson(Profile().Serialize()), saved);

    // 30 seconds into the trip, 20 of riding make 80 units and 10 of walking add 5.
    Reopen(20);
    EXPECT_TRUE(Map().IsMoving());
    EXPECT_FLOAT_EQ(Map().Position(), 85);
}

TEST_F(TravelTest, RevivedPlayerRestsAtHomeAlsoAfterReload) {
    Map().MoveToPoint(Place("wood"));
    Wait(10);
    Profile().SetIntroTutorialComplete();
    Profile().ReviveCharacter();
    Reopen(1);
    EXPECT_TRUE(Map().InsideHomeLocation());
    // While travelling, the current location is already the destination, so the wood counts as
    // left although the player never got there.
    EXPECT_EQ(Map().LastGlobalMapLocationDescription().Id(), "wood");
}

TEST_F(TravelTest, TravelTimeAmountsUseTheirSpeeds) {
    const auto seconds = [](const std::string& how) {
        return Build<IAmount>(R"({"location": "wood", "type": ")" + how + "_to_location_time\"}")
            ->Generate(&Profile());
    };
    EXPECT_EQ(seconds("walk"), 200);
    EXPECT_EQ(seconds("run"), 50);
    EXPECT_EQ(seconds("ride"), 50);
    // The whole way is timed at speed 4, although 3 fuel carries the bike just 60 units.
    Bike().Fuel().SetAmount(3);
    Bike().Ride();
    EXPECT_EQ(seconds("ride"), 25);
}

struct MapEventTest : GlobalMapTest {
    static GlobalMapEvent& Drop() { return Map().Events()["drop"]; }
    static GlobalMapEvent& Wreck() { return Map().Events()["wreck"]; }
};

TEST_F(MapEventTest, CountdownPausesWhileThePlayerIsThere) {
    Map().SpawnEventBehaviour("lucky");
    Map().MoveToPoint(Place("field"));
    Wait(200);
    EXPECT_EQ(Drop().PauseDeltaTime(), 300);
    Wait(1000);
    // A paused event still occupies its group.
    EXPECT_TRUE(Map().GetPossibleEvents("lucky").empty());

    Map().MoveToPoint(Place("home"));
    EXPECT_EQ(Build<IAmount>(R"({"type": "event_time", "event": "drop"})")->Generate(&Profile()), 300);
}

TEST_F(MapEventTest, WaitsForATravellerWhoWasAwayOnTheWay) {
    Map().SpawnEventBehaviour("lucky");
    Map().MoveToPoint(Place("field"));
    // One update covers both the arrival at 200 seconds and the end due at 500. The pause has to
    // count from the arrival, 500 - 200, not from the time of the update.
    Wait(3600);
    EXPECT_EQ(Drop().PauseDeltaTime(), 300);
}

TEST_F(MapEventTest, EndThatPassedWhileClosedIsAwardedOnce) {
    Map().SpawnEventBehaviour("lucky");
    // The end passes between save and load. The reward's amount is the end time itself, 1000 +
    // 500.
    Reopen(600);
    Wait(1);
    Reopen(600);
    EXPECT_EQ(Resource("ended_at").Amount(), 1500);
}

TEST_F(MapEventTest, EndOnTheWayThereIsAwardedOnce) {
    Map().SpawnEventBehaviour("lucky");
    // 100 seconds are left for a walk of 200, so the first wait of 150 passes the event's end and
    // the second the arrival. Neither arriving, reloading nor setting off again may revive the
    // event.
    Wait(400);
    Map().MoveToPoint(Place("field"));
    Wait(150);
    Wait(150);
    Reopen(1);
    EXPECT_FALSE(Drop().IsVisible());
    Map().MoveToPoint(Place("home"));
    Wait(1000);
    EXPECT_EQ(Resource("ended_at").Amount(), 1500);
}

TEST_F(MapEventTest, AfterThirtyDaysOnlyTheEventAtThePlayerRemains) {
    // Without energy the regular event can spawn too, so one award brings both events and starts
    // the raid.
    Resource("energy").SetAmount(0);
    Award(R"({"type": "global_map_event"})");
    ASSERT_TRUE(Wreck().IsVisible());
    Map().MoveToPoint(Place("field"));
    Reopen(ThirtyDays);
    Wait(1);

    EXPECT_FALSE(Map().IsMoving());
    EXPECT_EQ(Drop().PauseDeltaTime(), 500);
    EXPECT_FALSE(Wreck().IsVisible());
    EXPECT_EQ(Profile().HomeAssaults().Get<HomeAssaultModel>("0")->State(), HomeAssaultModel::DEACTIVE);
}

TEST_F(MapEventTest, RegularEventLiesJustBeyondThePlayersEnergy) {
    Map().SpawnEventBehaviour("tired");
    EXPECT_FALSE(Wreck().IsVisible());

    Resource("energy").SetAmount(5);  // with the margin, runs 120 units
    Map().SpawnEventBehaviour("tired");
    // The road, at 40 units, is within reach and so no candidate; far_road, at 400, is not.
    ASSERT_EQ(Wreck().MapLocation(), &Place("far_road"));
    EXPECT_GE(Wreck().Ts() - now, 200);  // the run
    EXPECT_LE(Wreck().Ts() - now, 300);  // recovering the 15 missing energy

    // The run costs 20 energy, so 2 are missing now.
    Resource("energy").SetAmount(18);  // recovered sooner than the run would take
    EXPECT_EQ(Wreck().Description().CalculateEventTime(Profile(), Place("far_road")), 0);
}

TEST_F(MapEventTest, EasyPlayerGetsRegularEventWithinReach) {
    Resource("entered").SetAmount(1);
    Resource("energy").SetAmount(21);
    EXPECT_TRUE(Map().GetPossibleEvents("tired").empty());
    Resource("energy").SetAmount(5);
    Map().SpawnEventBehaviour("tired");
    EXPECT_EQ(Wreck().MapLocation(), &Place("road"));
    // The walk of 40 units takes 80 seconds, and event_easy_range doubles that.
    EXPECT_EQ(Wreck().Ts() - now, 160);
}

TEST_F(MapEventTest, RequirementAndObserverFollowTheEventAtOneLocation) {
    const auto requirement =
        Build<IRequirement>(R"({"type": "global_map_event", "event": "wreck", "location": "road"})");
    const auto observer =
        FactoryManager::Factory().Build<IRequirementObserver>(requirement->Type(), Profile(), *requirement);
    std::string raised;
    observer->Completed.Add(&player, [&](auto&) { raised += "+"; });
    observer->Incompleted.Add(&player, [&](auto&) { raised += "-"; });
    observer->Attach();

    // At far_road nothing may be raised; at road the start of the event adds "+" and its end "-".
    for (const std::string place : {"far_road", "road"}) {
        Wreck().Set(Profile(), Place(place), 10, 0);
        EXPECT_EQ(observer->Check(), place == "road");
        Wait(11);
        EXPECT_FALSE(observer->Check());
    }
    observer->Detach();
    Wreck().Set(Profile(), Place("road"), 10, 0);
    EXPECT_EQ(raised, "+-");
}

TEST_F(MapEventTest, LocationSharedByTwoEventsIsADesignError) {
    const NodePtr map = Child(Child(Document(), "global_maps"), "0");
    // Document parses afresh, so the change stays in this test. The road already belongs to wreck.
    Child(Child(map, "events"), "drop")->Set("locations", ParseJson(R"(["road"])"));
    EXPECT_THROW(GlobalMapDescription("0", map), JsonError);
}

struct RaidTest : GlobalMapTest {
    // The raid starts here, before the clock moves, so the waits in the tests count from its
    // start.
    RaidTest() { Award(R"({"type": "global_map_event"})"); }
    static HomeAssaultModel& Raid() { return *Profile().HomeAssaults().Get<HomeAssaultModel>("0"); }
    static bool UnderAssault() {
        return Build<IRequirement>(R"({"type": "home_assault_assault", "home_assault": "0"})")
            ->Check(&Profile());
    }
};

TEST_F(RaidTest, MarchesAssaultsAndEnds) {
    EXPECT_EQ(Build<IText>(R"({"type": "home_assault_bot_name", "home_assault": "0"})")->Value(&Profile()),
              "Birk");
    Wait(100);
    EXPECT_FALSE(UnderAssault());
    Wait(1);
    EXPECT_TRUE(UnderAssault());

    Award(R"({"type": "home_assault_spawn", "home_assault": "0"})");
    EXPECT_FALSE(UnderAssault());
    // Brings the count to 299. At 300, march plus assault, the raid is still on; at 301 it is
    // over.
    Reopen(198);
    Wait(1);
    EXPECT_EQ(Raid().State(), HomeAssaultModel::SPAWN);
    Wait(1);
    EXPECT_EQ(Raid().State(), HomeAssaultModel::DEACTIVE);
}

TEST_F(RaidTest, PeriodCountsFromTheLastStart) {
    Award(R"({"type": "home_assault_deactive", "home_assault": "0"})");
    // One second short of the period. The refused award must not restart it, as the next one
    // succeeds at 1000.
    Wait(999);
    Award(R"({"type": "global_map_event"})");
    EXPECT_EQ(Raid().State(), HomeAssaultModel::DEACTIVE);
    Wait(1);
    Award(R"({"type": "global_map_event"})");
    EXPECT_EQ(Raid().State(), HomeAssaultModel::RUN);
}

}  // namespace
}  // namespace game
