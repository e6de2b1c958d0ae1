/*
 * Checks how avatar data is read, above all at its edges: rewards left out, an id that does not
 * resolve, and ranges, colours and vectors that are too short. The first two tests vary a valid
 * base document from Avatar; the others write small documents of their own.
 */
#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/avatars/DeathAnimationViews.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

/// `more`: further keys, each with a comma behind it.
std::string Avatar(const std::string& more, const std::string& weapon = "fist") {
    return "{" + more + R"("character": "animal", "behaviour": {"type": "null"}, "default_tool": "hands",
        "default_weapon": ")" +
           weapon + R"(", "stats": {}, "inventory": "pockets", "equip": "body",
        "kill_reward": {"type": "empty"}, "creation_reward": {"type": "empty"}})";
}

struct AvatarDescriptionTest : ModelTest {
    // An avatar looks up its weapon and tool in the current design, so one that has them must be
    // loaded first.
    AvatarDescriptionTest() : ModelTest(TestDesign::Characters) {}
};

TEST_F(AvatarDescriptionTest, AvatarWithoutRewardsGivesNothing) {
    // One reward is an empty node and the other is missing; both must end as "empty".
    const NodePtr node = Node(Avatar(R"("attack_reward": {}, "equip_items": [["axe", [1, 3]]],)"));
    const AvatarDescription avatar("boar", node);
    EXPECT_EQ(avatar.AttackReward().Type(), "empty");
    EXPECT_EQ(avatar.TakeDamageReward().Type(), "empty");
    EXPECT_EQ(node->Find("attack_reward")->AsNode()->Size(), 0);  // design data stays as it is
    ASSERT_EQ(avatar.EquipItems().size(), 1);
    EXPECT_EQ(avatar.EquipItems()[0].MaxAmount(), 3);
}

TEST_F(AvatarDescriptionTest, InvalidAvatarThrows) {
    // "tusk" fails in the weapon table and the single number in the item's range check, hence two
    // exception types.
    EXPECT_THROW(AvatarDescription("boar", Node(Avatar("", "tusk"))), std::out_of_range);
    EXPECT_THROW(AvatarDescription("boar", Node(Avatar(R"("inventory_items": [["axe", [1]]],)"))), JsonError);
}

TEST_F(AvatarDescriptionTest, HealthBarColourNeedsFourComponents) {
    const AvatarViewDescription view("a", Node(R"({"name":{"type":"simple"},"color_hp_bar":[255,0,0,128]})"));
    EXPECT_EQ(view.ColorHpBar(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(view.ColorHp(), (Color{1, 0, 0, 128 / 255.f}));
    // Three components are too few, so the colour keeps its zero default.
    const AvatarViewDescription bare("a", Node(R"({"name":{"type":"simple"},"color_hp_bar":[255,0,0]})"));
    EXPECT_EQ(bare.ColorHp(), (Color{0, 0, 0, 0}));
}

TEST_F(AvatarDescriptionTest, DeathForcesKeepDocumentOrder) {
    const DeathAnimationViews views(Node(R"({"fall_b":{"forces":{"hips":[0,1,2],"chest":[3,4,5]}}})"));
    // "chest" sorts before "hips", so finding it at index 1 shows that the forces were not ordered
    // by name.
    EXPECT_EQ(views["fall_b"].ForcesViews()[1], std::pair(std::string("chest"), Vector3(3, 4, 5)));
    EXPECT_THROW(DeathAnimationViews(Node(R"({"fall_b":{"forces":{"hips":[0,1]}}})")), JsonError);
}

}  // namespace
}  // namespace game
