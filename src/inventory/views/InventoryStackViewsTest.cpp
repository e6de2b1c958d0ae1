/*
 * Checks the defaults of item and cell views, the text that tooltip formatters produce for known
 * items, and that the tooltips named in the shipped data can be formatted. The formatter tests use
 * a small design of their own with a test language, while the last test runs over the shipped
 * views.
 */
#include "actors/views/TextFormatters.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "inventory/views/InventoryViews.h"
#include "platform/services/Localisation.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "tests/support/TempFolder.h"
#include "tests/support/fixtures/Arena.h"

namespace game {
namespace {

TEST(InventoryStackViewsTest, MissingTextsUseDefaults) {
    const InventoryStackViews views(ParseJson(R"({"wood":{}})").AsNode());
    EXPECT_EQ(views["wood"].Name(), "Name");
    EXPECT_EQ(views["wood"].Description(), "Description");
    EXPECT_EQ(views["wood"].Bodypart(), 0);
    const InventoryViews equip(ParseJson(R"({"equip":{"cells":{"0":{},"1":{"bodypart":3}}}})").AsNode());
    // The defaults differ on purpose of the data: an item falls back to variant 0, an empty cell
    // to -1, which shows none.
    EXPECT_EQ(equip["equip"].Cells()["0"].Bodypart(), -1);
    EXPECT_EQ(equip["equip"].Cells()["1"].Bodypart(), 3);
}

struct TextFormattersTest : ModelTest {
    // The content folder, character and stats are declared below but are already initialised when
    // this body uses them.
    TextFormattersTest() : ModelTest(TestDesign::Items) {
        design.Weapons.Build(Node(R"({"axe":{"damage":12,"attack_damage_time":0.4,"attack_ending_time":0.6,
            "speed_modifier":2,"attack_action":{"type":"simple"},
            "critical_character_requirement":{"type":"true"},"critical_target_requirement":{"type":"true"},
            "critical_modifier":{"type":"single"},"default_modifier":{"type":"single"}}})"));
        design.Items.Build(Node(R"({"boots":{"type":"equip","equip_behaviour":{"type":"durability",
            "stats":{"armor":5},"stats_modifiers":{"move_speed_modifier":1.3}}},
            "sack":{"type":"equip","equip_behaviour":{"type":"states","stats":{"move_speed":1}}}})"));
        // The templates consist of placeholders alone, so a result is the bare values: "{0} {1}"
        // becomes "12 2". The file is written before SetLanguage selects the language.
        content.Write("texts/Test.json", R"({"languages":["Test"],
            "inventory_stack_view_tooltip_param_weapon":["{0} {1}"],
            "inventory_stack_view_tooltip_param_armor":["{0}"],"inventory_stack_view_tooltip_param_speed":["{0}"]})");
        Localisation::Instance().SetLanguage("Test");
        character.AddProperty("stats", &stats);
        player.AddProperty("character", &character);
    }
    static std::string Line(const char* type, const char* item) {
        // Building and formatting stay in one expression because the temporary stack lives only
        // until its end, and the formatter may still refer to it.
        return FactoryManager::Factory()
            .Build<TextFormatterInventoryStackViewBase>(type, *Stack(item))
            ->FormatText();
    }

    test::TempContent content;
    Entity character{"default"};
    ResourceCollection stats{
        Node(R"({"armor":{"type":"static_resource"},"move_speed":{"type":"static_resource"},
                                      "move_speed_modifier":{"type":"static_resource"}})"),
        Node(R"({"armor":{"amount":10},"move_speed":{"amount":3},
                                      "move_speed_modifier":{"amount":1}})")};
};

TEST_F(TextFormattersTest, TooltipsFormatItemStats) {
    EXPECT_EQ(Line("weapon", "axe"), "12 2");
    // This is the armor of the boots alone, not the 10 that the character has in its stats.
    EXPECT_EQ(Line("armor", "boots"), "5");
    EXPECT_EQ(Line("speed", "boots"), "9");
    EXPECT_EQ(Line("empty", "wood"), "");
    // The fixture gives the boots no weapon entry, and the sack below has no armor stat. A tooltip
    // type that doesn't suit its item has to throw rather than yield an empty line.
    EXPECT_ANY_THROW(Line("weapon", "boots"));
    EXPECT_EQ(Line("speed", "sack"), "10");
    EXPECT_ANY_THROW(Line("armor", "sack"));
}

TEST(InventoryStackViewsTest, EveryShippedTooltipHasItsData) {
    Arena arena;
    for (const auto& [id, view] : arena.design.InventoryStackViews()) {
        for (const std::string& type : view->TooltipTypes()) {
            const auto stack = InventoryStack::Build(id);
            const auto formatter =
                FactoryManager::Factory().Build<TextFormatterInventoryStackViewBase>(type, *stack);
            // A failed expectation lets the loop go on, so one run can report several entries,
            // each labelled with its item and tooltip type.
            EXPECT_NO_THROW(formatter->FormatText()) << id << ": " << type;
        }
    }
}

}  // namespace
}  // namespace game
