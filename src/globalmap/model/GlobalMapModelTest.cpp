/*
 * Tests the level store of the shipped map together with the travel rules that depend on the
 * shipped design. The fixture owns a map built on a fresh profile and counts its Changed events.
 * Most tests visit levels by place, alter them, then save and reopen the map to see what survives.
 * The last two turn to GlobalMapMovement, to check the ride to one place and the spawning of
 * events. Time stands still unless a test moves now, since the fixture itself is the clock.
 */
#include "actors/CharacterModel.h"
#include "actors/Characters.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "inventory/Inventories.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

#include <set>

namespace game {
namespace {

struct GlobalMapModelTest : ModelTest {
    GlobalMapModelTest() : ModelTest(TestDesign::Shipped), profile(NewPlayer()) { Open(JsonNode::Make()); }

    // Replaces the map, so references into levels of the previous one must not be used afterwards.
    // The counter runs on across a reopening, but changes made while loading are not counted, as
    // the handler is added after construction.
    void Open(const NodePtr& save) {
        map = MakeOwned<GlobalMapModel>("0", design, *this, save, profile);
        map->Changed.Add(&player, [this](auto&) { ++changes; });
    }
    // Goes through JSON text and back, so the result shares no nodes with the live map.
    NodePtr Saved() const { return Node(WriteJson(map->Serialize())); }
    std::shared_ptr<LocationModel> Visit(std::string_view place) {
        return map->GetLocation(profile, place, 0);
    }

    Player& profile;
    Owned<GlobalMapModel> map;
    int changes = 0;
};

TEST_F(GlobalMapModelTest, GeneratesOnceAndFreesOnlyWildLevels) {
    const auto home = Visit("home");
    EXPECT_EQ(Visit("home"), home);
    EXPECT_EQ(changes, 1);
    Visit("birch_hollow");

    // Three cases in one loop: a serializable level that stays, a wild one that is dropped, and
    // one that was never loaded.
    for (const char* place : {"home", "birch_hollow", "grey_scree"}) map->FreeLocation(place, 0, false);
    EXPECT_TRUE(map->LocationAlive("home", 0));
    EXPECT_FALSE(map->LocationAlive("birch_hollow", 0));
    // Two generated levels and one dropped level; the other two calls to FreeLocation raise
    // nothing.
    EXPECT_EQ(changes, 3);
    map->FreeLocation("home", 0, true);
    EXPECT_EQ(Saved()->Size(), 0u);
}

TEST_F(GlobalMapModelTest, ReloadReplacesOnlyALoadedLevel) {
    map->ReloadLocation(profile, "airdrop", 0);
    EXPECT_FALSE(map->LocationAlive("airdrop", 0));
    // Holding the old level keeps its address in use, so the comparison below cannot be fooled by
    // a new level placed at the same address.
    const auto old = Visit("airdrop");
    map->ReloadLocation(profile, "airdrop", 0);
    EXPECT_TRUE(map->LocationAlive("airdrop", 0));
    EXPECT_NE(Visit("airdrop"), old);
}

TEST_F(GlobalMapModelTest, EveryLevelRoundTrips) {
    for (const auto& [id, place] : map->Description().Locations()) {
        // A place without levels has no level 0, and visiting it would throw.
        if (!place->Levels().empty()) Visit(id);
    }
    const NodePtr saved = Saved();
    // The map gets a copy, so that the node compared below stays as saved whatever loading does
    // with its input.
    Open(saved->Copy());
    EXPECT_EQ(WriteJson(Saved()), WriteJson(saved));
}

TEST_F(GlobalMapModelTest, OutdatedLevelIsRegeneratedOnLoad) {
    Visit("home")->SetTrigger(nullptr, "visited", true);
    Open(Saved());
    // The control case: with an unchanged version the trigger survives the reload, so its loss
    // below is due to the version alone.
    ASSERT_TRUE(Visit("home")->CheckTrigger("visited"));

    const int version = Visit("home")->Version();
    // Lowering the saved version has the same effect on loading as a design whose version has
    // grown.
    Visit("home")->SetVersion(version - 1);
    Open(Saved());
    EXPECT_FALSE(Visit("home")->CheckTrigger("visited"));
    EXPECT_EQ(Visit("home")->Version(), version);
}

TEST_F(GlobalMapModelTest, EnemyBaseIsRebuiltAfterItsPeriodButHomeNever) {
    const double start = now;
    Visit("home");
    const double period = Visit("Enemy_Base_01_9")->Description().BuilderUpdatePeriod();
    // One second short of the period the base is left alone; the next second reaches the inclusive
    // limit, and the visit itself rebuilds it.
    now += period - 1;
    EXPECT_EQ(Visit("Enemy_Base_01_9")->LastUpdate(), start);
    now += 1;
    EXPECT_EQ(Visit("Enemy_Base_01_9")->LastUpdate(), now);
    EXPECT_EQ(Visit("home")->LastUpdate(), start);
}

TEST_F(GlobalMapModelTest, ParkedVehicleKeepsItsChangesInTheLevel) {
    // Looks the vehicle up again on every call, because reopening the map replaces the level and
    // all its models.
    const auto wreck = [&]() -> TransportModel& {
        return *Visit("bike")->LocationTransports().Items().at(0);
    };
    EXPECT_EQ(wreck().Inventories().StackAmount("pattern_rook"), 1);
    changes = 0;
    wreck().Fuel().SetAmount(7);
    // The change of fuel has to travel from the vehicle through its level up to the map.
    EXPECT_GT(changes, 0);
    Open(Saved());
    EXPECT_EQ(wreck().Fuel().Amount(), 7);
    EXPECT_EQ(wreck().Id(), "courier");
}

TEST_F(GlobalMapModelTest, CountsTheItemsOfTheDeadAndOfProjectsButNotOfTheLiving) {
    const auto keep = Visit("rook_keep");
    EXPECT_EQ(map->StackAmount("valve"), 0);
    for (CharacterModel* character : keep->Characters().Items()) character->Stats()["health"].SetAmount(0);
    EXPECT_EQ(map->StackAmount("valve"), 1);
    // Takes the valve of the dead out of the count, so that the one found at the end can come only
    // from the project.
    map->FreeLocation("rook_keep", 0, true);
    for (IFurnitureBuilding* project : Visit("home")->BuilderModel().Furnitures().Get("collection")) {
        // The cast to a reference throws on a building of another type, which fails the test.
        dynamic_cast<CollectionFurnitureBuilding&>(*project).Collection().Set("valve", 1);
    }
    EXPECT_EQ(map->StackAmount("valve"), 1);
}

TEST_F(GlobalMapModelTest, RookKeepIsReachedOnlyByAFuelledMotorcycle) {
    const GlobalMapLocationDescription& keep = map->Description().Locations()["rook_keep"];
    Build<IReward>(R"({"type": "experience", "amount": 5000})")->Award(&profile);
    EXPECT_TRUE(keep.RunRequirement().Check(&profile));  // leads to the motorcycle's recipe
    profile.Resources()["bike_built"].SetAmount(1);
    EXPECT_FALSE(keep.RunRequirement().Check(&profile));
    EXPECT_TRUE(keep.RideRequirement().Check(&profile));

    TransportModel& bike = *profile.Transport().Get<TransportModel>("motorcycle");
    // With 1 unit the ride would end in a walk that this place does not allow; 10 units cover the
    // whole way.
    for (const auto& [fuel, result] :
         {std::pair(1, CheckRideResult::NotEnoughFuel), std::pair(10, CheckRideResult::Avalable)}) {
        bike.Fuel().SetAmount(fuel);
        EXPECT_EQ(profile.GlobalMapMovement().CheckRideToPoint(keep, &bike), result) << fuel;
    }
}

TEST_F(GlobalMapModelTest, EveryShippedEventSpawnsWithinWalkingTime) {
    GlobalMapMovement& movement = profile.GlobalMapMovement();
    Build<IReward>(R"({"type": "experience", "amount": 5000})")->Award(&profile);
    std::set<std::string> spawned;
    movement.EventSpawned.Add(&player, [&](auto&, GlobalMapEvent& event) {
        spawned.insert(event.Id());
        const GlobalMapLocationDescription& place = *event.MapLocation();
        EXPECT_TRUE(place.Requirement().Check(&profile));
        // A player who sets off at once must arrive on foot before the event ends, with time to
        // spare.
        EXPECT_GT(event.Ts() - now, movement.GetStartDistance(place) / map->Description().MinSpeed());
    });
    // Events are drawn at random, so many outings are needed for each to turn up. The clock jumps
    // ahead by 300 seconds between them, and the energy is topped up every time.
    for (int outing = 0; outing < 100; ++outing) {
        profile.UpdateTime(now += 300);
        profile.Resources()["energy"].SetAmount(50);
        movement.LeaveCurrentLocation();
    }
    // The set counts an event once however often it spawned, so equality means that none was left
    // out.
    EXPECT_EQ(spawned.size(), movement.Events().Size());
}

}  // namespace
}  // namespace game
