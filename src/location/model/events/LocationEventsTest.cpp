#include "actors/Characters.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/events/ILocationEvent.h"
#include "location/model/events/LocationSpawnPositions.h"
#include "tests/support/fixtures/Arena.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct LocationEventsTest : testing::Test, Arena {
    /// An event with these keys that spawns two wolves.
    void Describe(std::string_view keys) {
        const NodePtr node = Node(keys);
        node->Set("action", Node(R"({"type": "random_composite", "actions": [
            {"weight": 0, "action": {"type": "spawn_avatar", "avatar": "deer", "position": {"type": "player"}}},
            {"weight": 1, "action": {"type": "spawn_avatar", "avatar": "wolf", "amount": 2, "parties": ["pack"],
                                     "position": {"type": "near_player", "radius": 10}}}]})"));
        event = nullptr;
        description = Description::BuildTypedDescription<ILocationEventDescription>("wolves", node);
        event = FactoryManager::Factory().Build<ILocationEvent>(description->Type(), *description);
    }
    /// One sign for each update of a second: 'x' when it spawned.
    std::string Timeline(int seconds) {
        std::string timeline;
        for (int i = 0; i < seconds; ++i) {
            const int before = location->Characters().Count();
            event->Update(profile, *location, 1);
            timeline += location->Characters().Count() > before ? 'x' : '.';
        }
        return timeline;
    }

    std::unique_ptr<ILocationEventDescription> description;
    std::unique_ptr<ILocationEvent> event;
};

TEST_F(LocationEventsTest, FiresAfterItsDelayOrEveryPeriod) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"type": "single", "delay": 2})", "..x....."},
        {R"({"type": "single", "probability": 0})", "........"},
        {R"({"type": "period", "period": 3})", "...x..x."},
        {R"({"type": "period_requirement", "period": 1, "player_requirement": {"type": "false"},
             "location_requirement": {"type": "true"}})",
         "........"}};
    for (const auto& [keys, timeline] : cases) {
        Describe(keys);
        EXPECT_EQ(Timeline(8), timeline) << keys;
        event->Restart();
        EXPECT_EQ(Timeline(8), timeline) << keys;
    }
}

TEST_F(LocationEventsTest, SingleEventWaitsForItsRequirementAndSpawnsAParty) {
    Describe(R"({"type": "single_requirement", "player_requirement": {"type": "true"},
                 "location_requirement": {"type": "trigger_location", "trigger_id": "alarm"}})");
    EXPECT_EQ(Timeline(3), "...");
    location->SetTrigger(nullptr, "alarm", true);
    EXPECT_EQ(Timeline(3), "x..");
    const std::vector<CharacterModel*> pack = location->GetParty("pack");
    ASSERT_EQ(pack.size(), 2u);
    EXPECT_NE(pack[0]->Position(), pack[1]->Position());
    EXPECT_NEAR(Length(pack[0]->Position()), 10, 1e-4);
    EXPECT_TRUE(pack[0]->InitedPosition());
}

TEST_F(LocationEventsTest, SpawnPositionsKeepTheirDistances) {
    const auto edge = Build<ILocationSpawnPosition>(R"({"type": "edge", "border": 5})");
    const auto vision = Build<ILocationSpawnPosition>(R"({"type": "player_vision", "radius": 15})");
    const auto hidden = Build<ILocationSpawnPosition>(R"({"type": "out_of_player_vision", "radius": 20})");
    const float line = location->Description().MaxBorderX() - 5;
    int onEdge[4] = {};
    for (int i = 0; i < 100; ++i) {
        const Vector3 point = edge->Generate(profile, *location);
        const float distances[] = {point.x, -point.x, point.z, -point.z};
        for (int side = 0; side < 4; ++side) onEdge[side] += distances[side] == line;
        EXPECT_NEAR(Length(vision->Generate(profile, *location)), 15, 1e-4);
        EXPECT_GE(Length(hidden->Generate(profile, *location)), 19.999f);
    }
    EXPECT_THAT(onEdge, testing::Each(testing::Gt(10)));
    EXPECT_EQ(onEdge[0] + onEdge[1] + onEdge[2] + onEdge[3], 100);

    const auto distantEdge = Build<ILocationSpawnPosition>(R"({"type": "edge", "border": 5, "radius": 16})");
    hero.SetPosition({line, 0, 0}, true);
    for (int i = 0; i < 100; ++i)
        EXPECT_GE(Distance(distantEdge->Generate(profile, *location), hero.Position()), 16);
}

}  // namespace
}  // namespace game
