/*
 * Tests the location model on a small one-location design: grid arithmetic, creation, saving and
 * loading, change events and a few requirements. The fixture builds a location from an empty save
 * and initialises it with the test player. Its helpers serialise that location, rebuild it from
 * its own save and check requirements written as JSON. Characters are addressed by index, so the
 * tests depend on the order in which the design lists them.
 */
#include "actors/Characters.h"
#include "inventory/Inventories.h"
#include "inventory/progress/UnlockModel.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ResourceObjectModel.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

// The crate's berries are the reward set plus the player level, and `rewards_set` has one entry,
// so the sum is fixed. The noise settings of "wood" are absent here; the fixture adds them.
constexpr std::string_view Design = R"({
    "resources": {
        "experience": {"type": "experience", "modifier": {"type": "single", "amount": 1},
                       "levels": [{"experience": 10}, {"experience": 20}]},
        "player_first_loot": {"type": "static_resource"},
        "player_first_loot_second_floor": {"type": "static_resource"}
    },
    "resource_objects": {"tree": {
        "health": 5, "tool_finder": {"type": "default"}, "inventory_requirement": {"type": "true"},
        "gathering_reward": {"type": "empty"}, "character_gathering_reward": {"type": "empty"}}},
    "bush_objects": {"bush": {"radius": 2}},
    "loot_objects": {"crate": {"inventory": "pockets", "creation_reward": {
        "type": "entity_limited_inventory_stack", "inventory": "inventories", "stack": "berries",
        "amount": {"type": "sum", "amounts": [{"type": "argument", "argument": "reward_set"},
                                              {"type": "argument", "argument": "player_level"}]}}}},
    "locations": {"wood": {
        "version": 3, "rewards_set": [7],
        "chunks_count_x": 10, "chunks_count_z": 6, "chunk_border": 1, "chunk_scale": 16, "chunk_res": 16,
        "chunk_grid_size": 4, "grid_border": 1,
        "resource_objects": {"tree": {"type": "single", "amount": 2.3}},
        "bush_objects": {"bush": {"type": "single", "amount": 2}},
        "loot_objects": {"crate": {"type": "single", "amount": 0.1}},
        "avatars": {"wolf": [
            {"type": "common", "amount": {"type": "single", "amount": 2}, "parties": ["pack"]},
            {"type": "common", "amount": {"type": "single", "amount": -1}},
            {"type": "custom", "amount": {"type": "single", "amount": 1}, "luid": "leader",
             "behaviour": "trader", "points": {"den": [1, 0, 2]}}]},
        "unique_avatars": {"player": [{"position": [4, 0, 5], "rotation": [0, 90, 0]}]},
        "always_show_corpse": ["player"]
    }}
})";

struct LocationModelTest : ModelTest {
    // The order matters: `resources` reads the built design, and the player must have "resources"
    // before `Init`, which looks up the level and the loot counters there to fill the crate.
    LocationModelTest() {
        const NodePtr document = Node(Design);
        const NodePtr wood = document->Find("locations")->AsNode()->Find("wood")->AsNode();
        const NodePtr range = Node(R"({"type": "float_range", "min": 0, "max": 100})");
        // `wood` is a node inside `document`, so these settings reach the JSON written below. A
        // field gets three shifts and a scale, such as "noise_shift_a_x" and "noise_scale_a".
        for (const std::string field : {"a", "b", "c"}) {
            for (const char* axis : {"_x", "_y", "_z"}) wood->Set("noise_shift_" + field + axis, range);
            wood->Set("noise_scale_" + field, range);
        }
        BuildDesign(WriteJson(document));
        resources = std::make_unique<ResourceCollection>(design.GetNode("resources"), JsonNode::Make());
        player.AddProperty("resources", resources.get());
        location = MakeOwned<LocationModel>("wood", design, *this, JsonNode::Make());
        location->Init(&player);
    }

    std::string Saved() const { return WriteJson(location->Serialize()); }
    // The old location is serialised before the assignment replaces it, and `Init` is not called
    // again. References taken earlier belong to the old model and must be fetched anew.
    void Reload() { location = MakeOwned<LocationModel>("wood", design, *this, Node(Saved())); }
    CharacterModel& Character(int index) const { return *location->Characters().Items().at(index); }
    bool Passes(std::string_view requirement, const IEntity* entity, const IArguments* arguments = nullptr) {
        return Build<IRequirement>(requirement)->Check(entity, arguments);
    }

    std::unique_ptr<ResourceCollection> resources;
    Owned<LocationModel> location;
};

TEST_F(LocationModelTest, BuilderGridIsCentredOnThePlayableArea) {
    const LocationDescription& description = location->Description();
    // 10 chunks less a border of 1 on both sides leave 8, and 8 * 16 = 128 units centred on zero
    // end at 64. Along z, 4 chunks span -32 to 32.
    EXPECT_EQ(description.MaxBorderX(), 64);
    EXPECT_EQ(description.MinBorderZ(), -32);
    // 128 / 4 = 32 cells, less a grid border of 1 at both ends.
    EXPECT_EQ(description.GridSizeX(), 30);
    // A point is the centre of its cell: -64 + 4 for the border + 2 for half a cell = -58.
    EXPECT_EQ(description.GridPointToReal(0, 0), Vector3(-58, 0, -26));
    EXPECT_EQ(description.GridPointToReal(29, 13), Vector3(58, 0, 26));
}

TEST_F(LocationModelTest, InitCreatesWhatTheDescriptionLists) {
    EXPECT_EQ(location->Version(), 3);
    EXPECT_EQ(location->LastUpdate(), now);
    // Fractional amounts end up as the next whole number: 2.3 trees become 3, and 0.1 crates
    // become 1.
    EXPECT_EQ(location->ResourceObjects().Count(), 3);
    EXPECT_EQ(location->BushObjects().Count(), 2);
    ASSERT_EQ(location->LootObjects().Count(), 1);
    // Reward set 7 plus level 1, the level of a player without experience.
    EXPECT_EQ(Content(location->LootObjects().Items()[0]->Inventories()), "berries 8, -, -");

    // Two pack wolves, none for the amount of -1, one custom wolf and the unique player, in this
    // order.
    ASSERT_EQ(location->Characters().Count(), 4);
    EXPECT_EQ(location->GetParty("pack"), (std::vector{&Character(0), &Character(1)}));
    EXPECT_THROW(location->GetParty("nobody"), std::out_of_range);
    EXPECT_EQ(Character(2).LocationCharacterId(), "leader");
    EXPECT_EQ(Character(2).Ai().GetPointOfInterest("den"), Vector3(1, 0, 2));
    EXPECT_FALSE(Character(2).InitedPosition());
    EXPECT_TRUE(Character(3).InitedPosition());
    EXPECT_EQ(Character(3).Position(), Vector3(4, 0, 5));
}

TEST_F(LocationModelTest, WildSizesAreErrors) {
    // Taken from the built design because that one has the noise settings, and copied so that the
    // edits leave the design alone.
    const NodePtr wood = design.GetNode("locations")->Find("wood")->AsNode()->Copy();
    wood->Set("grid_border", -1'000'000'000);
    EXPECT_THROW(LocationDescription("wood", wood), JsonError);

    wood->Set("grid_border", 1);
    wood->Set("bush_objects", Node(R"({"bush": {"type": "single", "amount": 1e38}})"));
    const NodePtr document = Node(Design);
    document->Find("locations")->AsNode()->Set("wood", wood);
    // The location and the resources were made from the current design, so both go before
    // `BuildDesign` replaces it.
    location = nullptr;
    FreeReleased();
    resources = nullptr;
    BuildDesign(WriteJson(document));
    // 1e38 fits a float but no int count. The design still builds, and the error is expected when
    // the location is created.
    EXPECT_THROW(MakeOwned<LocationModel>("wood", design, *this, JsonNode::Make())->Init(nullptr),
                 std::out_of_range);
}

TEST_F(LocationModelTest, SaveRoundTrips) {
    location->ResourceObjects().Items()[1]->SetAmount(0);
    location->LootObjects().Items()[0]->UnlockModel().Unlock(location.get());
    // Leaves 5 of 8 berries, which the comparison of the whole save covers.
    location->LootObjects().Items()[0]->Inventories().RemoveStackAmount("berries", 3);
    location->SetTrigger(nullptr, "gate", true);
    location->AddPointOfInterest("well", {1, 2, 3});
    const std::string saved = Saved();
    const Vector3 shift = location->NoiseShiftB();

    Reload();
    EXPECT_EQ(Saved(), saved);
    // The shift comes from a range of 0 to 100, so an equal value shows that it was loaded and not
    // drawn again.
    EXPECT_EQ(location->NoiseShiftB(), shift);
    EXPECT_EQ(location->ResourceObjects().Items()[1]->Amount(), 0);
    EXPECT_TRUE(location->LootObjects().Items()[0]->UnlockModel().State());
    EXPECT_EQ(location->GetPointOfInterest("well"), Vector3(1, 2, 3));
    EXPECT_TRUE(Passes(R"({"type": "trigger_location", "trigger_id": "gate"})", location.get()));
    EXPECT_FALSE(Passes(R"({"type": "trigger_location", "trigger_id": "door"})", location.get()));
}

TEST_F(LocationModelTest, LoadClearsCorpsesExceptTheListedOnes) {
    // Health 0 makes a corpse, while 0.5 is still alive. The player's corpse stays because
    // "always_show_corpse" lists it, so one of four characters goes.
    Character(0).Stats()["health"].SetAmount(0);
    Character(1).Stats()["health"].SetAmount(0.5);
    Character(3).Stats()["health"].SetAmount(0);
    Reload();
    ASSERT_EQ(location->Characters().Count(), 3);
    // The surviving wolf moves from index 1 to 0, and the player from 3 to 2.
    EXPECT_EQ(location->GetParty("pack"), std::vector{&Character(0)});
    EXPECT_EQ(Character(2).AvatarId(), "player");
}

TEST_F(LocationModelTest, SavedPartsRaiseChanged) {
    int changes = 0;
    location->Changed.Add(&player, [&](LocationModel&) { ++changes; });
    LootObjectModel& crate = *location->LootObjects().Items()[0];

    location->BushObjects().AddItem("bush");
    location->SetTrigger(nullptr, "gate", true);
    // Neither call raises the event, although the trigger is part of the save, as `SaveRoundTrips`
    // shows.
    EXPECT_EQ(changes, 0);
    location->ResourceObjects().Items()[0]->SetAmount(4);
    EXPECT_EQ(std::exchange(changes, 0), 1);
    crate.UnlockModel().Unlock(location.get());
    EXPECT_EQ(std::exchange(changes, 0), 1);
    crate.Inventories().ClearCells();
    // Clearing may raise more than one event, so the exact count is left open.
    EXPECT_GT(std::exchange(changes, 0), 0);
    Character(0).Stats()["health"].SetAmount(1);
    EXPECT_GT(changes, 0);
}

TEST_F(LocationModelTest, BushRequirementsCompareTheBushesThemselves) {
    constexpr std::string_view shared = R"({"type": "entity_and_owner_in_bush"})";
    const std::vector<BushObjectModel*> bushes = location->BushObjects().Items();
    player.AddProperty("character", &Character(3));
    Arguments arguments;
    arguments.AddEntity("owner", &Character(0));

    Character(0).BushState().AppendToBush(bushes[0]);
    EXPECT_TRUE(Passes(R"({"type": "in_bush"})", &Character(0)));
    EXPECT_FALSE(Passes(R"({"type": "in_bush"})", location.get()));
    // The requirement looks at the player's character and not at the entity passed in, which is
    // why null is enough below.
    EXPECT_FALSE(Passes(R"({"type": "player_in_bush"})", &Character(0)));
    Character(3).BushState().AppendToBush(bushes[1]);
    EXPECT_TRUE(Passes(R"({"type": "player_in_bush"})", nullptr));
    // Both bushes have the id "bush", so comparing ids would wrongly pass here.
    EXPECT_FALSE(Passes(shared, &Character(3), &arguments));
    Character(3).BushState().AppendToBush(bushes[0]);
    EXPECT_TRUE(Passes(shared, &Character(3), &arguments));
}

TEST_F(LocationModelTest, LootDetectorMeasuresFromThePlayerCharacter) {
    constexpr std::string_view near =
        R"({"type": "loot_object_radius_detector_with_player", "loot_object_id": "crate", "radius": 5})";
    player.AddProperty("character", &Character(3));
    Arguments arguments;
    arguments.AddEntity("location", location.get());
    // `SetPosition` drops the height of 9, leaving 5 units along z from the player at (4, 0, 5).
    // That equals the radius and still counts; 10.1 gives 5.1 and fails.
    location->LootObjects().Items()[0]->SetPosition({4, 9, 10});
    EXPECT_TRUE(Passes(near, &player, &arguments));
    location->LootObjects().Items()[0]->SetPosition({4, 0, 10.1f});
    EXPECT_FALSE(Passes(near, &player, &arguments));
}

}  // namespace
}  // namespace game
