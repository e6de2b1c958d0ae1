/*
 * Tests the shipped design data, partly as raw JSON and partly by building characters, inventories
 * and rewards from it and playing through short situations. The fixture supplies what those models
 * look up globally: the factories, the clock and the design. A test that builds models has to call
 * CreateReference first, which fills the design from the files. Many expected numbers come from
 * the data, so a change of balance can require a change here.
 */
#include "actors/Characters.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "design/content/DesignCheck.h"
#include "design/content/DesignFiles.h"
#include "game/RegisterGame.h"
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "rules/Entity.h"
#include "rules/effects/Effects.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/Reward.h"
#include "rules/states/States.h"
#include "tests/support/Picture.h"

#include <iterator>
#include <set>

namespace game {
namespace {

// The fixture is itself the clock. Its time stands still unless a test changes it, so no timed
// amount drifts between a step and its check.
struct DesignDataTest : testing::Test, ITsNow {
    DesignDataTest() {
        FactoryManager::Init(RegisterGame);
        context.SetTsNow(this);
        context.SetDesign(&design);
    }
    double Now() const override { return now; }

    double now = 1e9;
    GameContext context;
    References design{RegisterGame};
};

TEST_F(DesignDataTest, ShippedDataPassesStrictCheck) {
    EXPECT_THAT(CheckDesign(DesignFiles(), RegisterGame), testing::IsEmpty());
}

TEST_F(DesignDataTest, NoTypeKeyIsRegisteredTwice) {
    EXPECT_THAT(FactoryManager::Factory().Duplicates(), testing::IsEmpty());
}

// A requirement below the largest yield would let gathering start without room for the result: for
// a yield of up to 3, a requirement of 3 passes and 2 fails. A missing requirement amount counts
// as 1 and a missing maximum as 0.
TEST_F(DesignDataTest, GatheringAsksForRoomForTheMostThatItGives) {
    const NodePtr resources = Raw::GetNode(DesignFiles().Document(), "resource_objects");
    for (const JsonEntry& entry : *resources) {
        const NodePtr resource = entry.Value().AsNode();
        const NodePtr given = Raw::GetNode(Raw::GetNode(resource, "character_gathering_reward"), "amount");
        EXPECT_GE(Raw::GetInt(Raw::GetNode(resource, "inventory_requirement"), "amount", 1),
                  Raw::GetInt(given, "max", 0))
            << entry.Key();
    }
}

TEST_F(DesignDataTest, ALevelRestoresTheLivingOnly) {
    design.CreateReference(DesignFiles().Document());
    ResourceCollection resources(design.GetNode("resources"), JsonNode::Make());
    const NodePtr human = RawNodeExtension::GetNode(design.GetNode("characters"), "default");
    ResourceCollection stats(RawNodeExtension::GetNode(human, "stats"), JsonNode::Make());
    // Bare entities stand in for the full models. Rewards find the stats, the resources and the
    // character through these property names.
    Entity character("default");
    character.AddProperty("stats", &stats);
    Entity player("0");
    player.AddProperty("resources", &resources);
    player.AddProperty("character", &character);

    // Both start almost empty, so that a refill to 100 shows.
    resources["energy"].SetAmount(1);
    stats["health"].SetAmount(1);
    for (int i = 0; i < 20; ++i) design.Rewards()["craft_experience"].Reward().Award(&player);
    // Makes sure that the awards did reach a level; otherwise the next two checks would say
    // nothing about levelling.
    EXPECT_GE(resources.Get<ExperienceResource>("experience").CurrentLevelIndex(), 1);
    EXPECT_EQ(resources["energy"].Amount(), 100);
    EXPECT_EQ(stats["health"].Amount(), 100);

    // Their last arrow may still kill something after they have died.
    stats["health"].SetAmount(0);
    // Awarded directly, so the result does not depend on how much experience the next level needs.
    design.Rewards()["level_up"].Reward().Award(&player);
    EXPECT_EQ(stats["health"].Amount(), 0);
}

TEST_F(DesignDataTest, PlayerEquipsAndUsesFoundItems) {
    design.CreateReference(DesignFiles().Document());
    const NodePtr human = RawNodeExtension::GetNode(design.GetNode("characters"), "default");
    Entity character("default");
    ResourceCollection stats(RawNodeExtension::GetNode(human, "stats"), JsonNode::Make());
    character.AddProperty("stats", &stats);
    States states(character, design.States(), RawNodeExtension::GetStringList(human, "states"),
                  JsonNode::Make());
    character.AddProperty("states", &states);
    // The equipment and the bag belong to the same character, so using an item from one can leave
    // something in the other.
    Inventories bag(&character, ParseJson(R"({"0":{"id":"pockets"}})").AsNode());
    character.AddProperty("inventories", &bag);
    Inventories equip(&character, ParseJson(R"({"0":{"id":"character_equip"}})").AsNode());
    character.AddProperty("equip", &equip);
    Entity player("0");

    // Each item must find a slot of its own, next to those already worn.
    for (const char* item : {"axe", "backpack", "boots", "hat", "shirt", "trousers", "full_bottle"}) {
        const auto stack = InventoryStack::Build(item);
        stack->ChangeAmount(1);
        EXPECT_TRUE(equip.Add(*stack)) << item;
    }
    EXPECT_EQ(stats["armor"].Amount(), 7);
    EXPECT_EQ(bag.CellsCount(), 17);

    stats["thirst"].SetAmount(60);
    // Cell 6 has to be the slot that holds the full bottle. Drinking lowers thirst from 60 to 20,
    // frees the slot, so that 6 of 7 remain filled, and puts the empty bottle into the bag.
    equip.InventoryParts()[0]->Cells()[6]->Stack()->UseBehaviour().Use(player, character, equip);
    EXPECT_EQ(stats["thirst"].Amount(), 20);
    EXPECT_EQ(equip.OccupiedCellsCount(), 6);
    EXPECT_EQ(bag.StackAmount("empty_bottle"), 1);
}

TEST_F(DesignDataTest, EveryCreatureSpawnsAndDropsItsLoot) {
    design.CreateReference(DesignFiles().Document());
    design.Names = {"Birk"};
    Characters characters(*this, design.GetNode("characters"), JsonNode::Make());
    for (const auto& [id, avatar] : design.Avatars()) {
        CharacterModel& character = characters.CreateAvatar(id, {}, nullptr, 0, "", 0);
        // Fewer filled cells than listed items would mean that an item found no slot.
        EXPECT_EQ(character.Equip().OccupiedCellsCount(), std::ssize(avatar->EquipItems())) << id;
        EXPECT_GT(character.Weapon().Damage(), 0) << id;
        EXPECT_GT(character.Stats()["attack_speed_modifier"].Amount(), 0) << id;
        // Counted before the hit, because the drop moves the equipment into the inventories. A
        // creature with 2 things equipped and 3 carried must end with 5 there, so nothing may be
        // lost or merged.
        const int things =
            character.Equip().OccupiedCellsCount() + character.Inventories().OccupiedCellsCount();
        character.Hit(1000, {}, nullptr, 0, "", "");
        character.MakeDrop();
        EXPECT_EQ(character.Inventories().OccupiedCellsCount(), things) << id;
    }
}

TEST_F(DesignDataTest, EveryCreatureHasAView) {
    // The window and the component types have to be there before Template::Check runs below.
    test::DrawingWindow();
    RegisterGame(ComponentTypes::All());
    design.CreateReference(DesignFiles().Document());
    // A set, so that a template shared by several views is checked once.
    std::set<std::string> templates;
    for (const auto& [id, view] : design.AvatarsView()) {
        EXPECT_FALSE(view->PrefabsLocation().empty()) << id;
        templates.insert(view->PrefabsLocation().begin(), view->PrefabsLocation().end());
    }
    for (const std::string& path : templates) {
        EXPECT_THAT(Template::Check("templates/" + path + ".json"), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace game
