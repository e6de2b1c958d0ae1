/*
 * Checks slot assignment with one preferred avatar and too few slots.
 */
#include "battle/SpawnSlots.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(SpawnSlotsTest, PreferredAvatarsTakeTheNearestFreeSlotsBeforeTheOthersChoose) {
    std::vector<LocationSlot> slots;
    for (const float x : {10.0f, 0.0f, 20.0f, 8.0f}) slots.emplace_back("", Vector3(x, 0, 0), 0);
    const std::vector<std::string> avatars{"deer", "guard", "guard", "deer", "wolf"};
    const std::vector<std::pair<std::string, Vector2>> preferred{{"guard", {11, 0}}};

    // From 11 the slots lie 1, 11, 9 and 3 away: the guards take 0 and 3, the deer 1 and 2, the
    // wolf none.
    EXPECT_THAT(AssignCharacterSlots(avatars, preferred, slots),
                testing::ElementsAre(1u, 0u, 3u, 2u, std::nullopt));
}

}  // namespace
}  // namespace game
