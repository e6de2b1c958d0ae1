/*
 * Builds requirements from design nodes and checks them against characters at chosen places. The
 * detector cases go through one helper that varies type, radius, place and rotation, while the
 * location cases share one location that fills up as the test proceeds, so the order of its steps
 * matters.
 */
#include "actors/CharacterModel.h"
#include "actors/Characters.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct CharacterRequirementsTest : ModelTest {
    CharacterRequirementsTest() : ModelTest(TestDesign::Characters) {}

    /// A wolf at this place, seen by a watcher at the origin.
    bool Intersects(const std::string& type, double radius, Vector3 place, double rotation = 0) {
        // Holds the settings for both detectors; the plain radius one does not read the rotation
        // or the angle.
        const NodePtr node = Node(R"({"x_position_argument": "x", "y_position_argument": "y",
            "z_position_argument": "z", "rotation_argument": "rotation", "angle": 90})");
        node->Set("type", type);
        node->Set("radius", radius);
        Arguments arguments;
        arguments.AddDouble("rotation", rotation);
        arguments.AddDouble("x", 10);
        const auto wolf = Create("wolf");
        // The wolf is shifted by the watcher's x of 10, so `place` is an offset from the watcher.
        // A detector that ignored the watcher's position would fail.
        wolf->SetPosition(place + Vector3(10, 0, 0), false);
        return Description::BuildTypedDescription<IRequirement>(node)->Check(wolf.get(), &arguments);
    }
};

TEST_F(CharacterRequirementsTest, DetectorsTestRadiusAndCone) {
    EXPECT_TRUE(Intersects("radius_detector", 5, {5, 0, 0}));
    EXPECT_FALSE(Intersects("radius_detector", 5, {5.01f, 0, 0}));
    // About 26.6 degrees off the view axis, within the 45 on each side; the next case is about 48
    // degrees off.
    EXPECT_TRUE(Intersects("cone_detector", 9, {1, 0, 2}));
    EXPECT_FALSE(Intersects("cone_detector", 9, {1, 0, 0.9f}));
    // Turning by 90 points the view along +X, straight at the wolf.
    EXPECT_TRUE(Intersects("cone_detector", 9, {1, 0, 0}, 90));
    EXPECT_TRUE(Intersects("cone_detector", 9, {0, 0, 0}));
    // Straight ahead, but 2 away with a radius of 1.
    EXPECT_FALSE(Intersects("cone_detector", 1, {0, 0, 2}));
}

TEST_F(CharacterRequirementsTest, LocationRequirementsUseTheFirstMatchingAvatar) {
    Characters characters(*this, design.GetNode("characters"), JsonNode::Make());
    Entity location("forest");
    location.AddProperty("characters", &characters);
    Arguments arguments;
    arguments.AddEntity("location", &location);
    const auto hero = Create("player");
    // The hero belongs to the player but is not in the location's list, so it cannot be mistaken
    // for the avatar searched for there.
    player.AddProperty("character", hero.get());
    const auto isNear = Build<IRequirement>(
        R"({"type": "avatar_radius_detector_with_player", "radius": 4, "avatar_id": "player"})");
    const auto isSneaking =
        Build<IRequirement>(R"({"type": "character_state", "avatar_id": "player", "state": "sneaking"})");
    const auto isThere = Build<IRequirement>(R"({"type": "character_avatar_contain", "avatar": "player"})");
    EXPECT_FALSE(isThere->Check(&location));
    // Without the avatar this check throws; it does not answer false.
    EXPECT_THROW(isNear->Check(&player, &arguments), std::out_of_range);

    // The wolf comes first, so the search has to pass over another avatar.
    characters.CreateAvatar("wolf", {}, nullptr, 0, "", 0);
    CharacterModel& bandit = characters.CreateAvatar("player", {0, 0, 4}, nullptr, 0, "", 0);
    EXPECT_TRUE(isThere->Check(&location));
    EXPECT_TRUE(isNear->Check(&player, &arguments));
    hero->SetPosition({1, 0, 0}, false);
    // The squared distance is now 1 + 16 = 17, just above 4 * 4 = 16.
    EXPECT_FALSE(isNear->Check(&player, &arguments));
    EXPECT_FALSE(isSneaking->Check(nullptr, &arguments));
    bandit.States().Activate("sneaking");
    EXPECT_TRUE(isSneaking->Check(nullptr, &arguments));
}

}  // namespace
}  // namespace game
