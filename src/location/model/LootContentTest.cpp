/*
 * Checks the shipped design data instead of a test design: whether loot containers hold the items
 * expected of their place, and when the strongbox may be unlocked. A world with a new player is
 * set up first, and each test then creates real locations from empty saves, which fills their
 * containers. A change to the design can therefore fail these tests without any change to the
 * code.
 */
#include "actors/Characters.h"
#include "inventory/progress/UnlockModel.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "rules/IRequirement.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/TestWorld.h"
#include "world/player/Player.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct LootContentTest : testing::Test {
    // `Create` passes `Player::Current()` to `Init`, so a player has to exist before any location
    // is made.
    LootContentTest() { world.NewPlayer(); }

    Owned<LocationModel> Create(const std::string& place) {
        auto location = MakeOwned<LocationModel>(place, world.design, world, JsonNode::Make());
        location->Init(&Player::Current());
        return location;
    }

    TestWorld world{TestWorld::TestDesign::Shipped};
};

TEST_F(LootContentTest, EveryKindHoldsWhatItsPlaceIsVisitedFor) {
    const std::tuple<const char*, const char*, std::vector<std::string>> cases[] = {
        {"home", "croft_crate", {"wood", "full_bottle"}},
        {"grey_scree", "crate", {"flax"}},
        {"poachers_wood", "locked_crate", {"scrap"}},
        {"lead_mine", "tool_chest", {"gears", "scrap"}},
        {"airdrop", "relief_crate", {"roast_meat", "parcel"}},
        {"crashed_car", "mail_sack", {"scrap", "parcel"}},
        {"aircraft", "balloon_basket", {"gears"}},
        {"rook_keep", "strongbox", {"iron", "gears", "parcel"}}};
    for (const auto& [place, kind, items] : cases) {
        const Owned<LocationModel> location = Create(place);
        // `at(0)` throws if the place has no container of this kind. Just the first one is
        // examined.
        const std::string saved = WriteJson(location->LootObjects()[kind].at(0)->Serialize());
        // The quotes make the search match a whole id, so a longer id that contains "gears" does
        // not count. Further items in the container are allowed.
        for (const std::string& item : items)
            EXPECT_THAT(saved, testing::HasSubstr('"' + item + '"')) << kind;
    }
}

TEST_F(LootContentTest, StrongboxUnlocksOnlyOnceTheReeveIsDead) {
    const Owned<LocationModel> keep = Create("rook_keep");
    // The reference points into the strongbox, so `keep` has to outlive it. The requirement is
    // checked directly, and the box itself stays locked.
    const UnlockDescription& lock = keep->LootObjects()["strongbox"].at(0)->UnlockModel().Description();
    EXPECT_FALSE(lock.UnlockRequirement().Check(keep.get()));
    for (CharacterModel* character : keep->Characters().Items()) {
        if (character->AvatarId() == "reeve") character->Stats()["health"].SetAmount(0);
    }
    EXPECT_TRUE(lock.UnlockRequirement().Check(keep.get()));
}

}  // namespace
}  // namespace game
