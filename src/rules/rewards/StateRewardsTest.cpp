/*
 * Awards rewards built from JSON to a character of the test design and checks what they did to its
 * states and effects. The first test switches one state on and off, and the second ends an effect
 * through the result of its reward.
 */
#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/effects/Effects.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/RewardResult.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct StateRewardsTest : ModelTest {
    StateRewardsTest() : ModelTest(TestDesign::Characters) {}
};

TEST_F(StateRewardsTest, RewardSwitchesAState) {
    const auto character = Create("player");
    // States are switched in place, so this one reference sees both changes.
    const IState& sneaking = character->States().Values()["sneaking"];
    Build<IReward>(R"({"type":"activate_state","state":"sneaking"})")->Award(character.get());
    EXPECT_TRUE(sneaking.Activated());
    Build<IReward>(R"({"type":"deactivate_state","state":"sneaking"})")->Award(character.get());
    EXPECT_FALSE(sneaking.Activated());
}

TEST_F(StateRewardsTest, EffectResultCanRemoveItsEffect) {
    const auto character = Create("player");
    const auto reward = Build<IReward>(R"({"type":"effect","effect":"bleeding"})");
    const auto result = reward->Award(character.get());
    // This result is dropped at once, yet the count of 2 below shows that its effect keeps
    // running.
    reward->Award(character.get());
    Effects& effects = character->Effects();
    ASSERT_EQ(effects.EffectsData().size(), 2);
    const Handle<IEffect> first = dynamic_cast<EffectRewardResult&>(*result).Effect();
    EXPECT_EQ(first, effects.EffectsData()[0].get());
    effects.Remove(*first);
    // Removing the effect empties the handle, so a kept result can be tested before use.
    EXPECT_FALSE(first);
}

}  // namespace
}  // namespace game
