/*
 * Writes a small design with deliberate mistakes into a temporary content folder, runs CheckDesign
 * over it and expects the unknown ids to come back with the place that names them. Ids that
 * another part of the design introduces must stay out of the list.
 */
#include "design/Factory.h"
#include "design/References.h"
#include "design/content/DesignCheck.h"
#include "design/content/DesignFiles.h"
#include "model/RegisterModel.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

TEST(AiDesignCheckTest, UnknownIdsAreReportedWithTheirPlace) {
    FactoryManager::Init(RegisterModel);
    test::TempContent content;
    content.Write("settings.json", R"({"design_scrambler": 7})");
    content.Write("design/locations.json",
                  R"({"camp": {"avatars": {"guard": [{"points": {"post": [0, 0, 0]}}]}}})");
    // The transition out of "a" leads to "b", but "a" is the sole node of the machine.
    content.Write("design/behaviours.json",
                  R"({"lost": {"type": "state_machine", "start_node": "a", "nodes": {
        "a": {"behaviour_tree": {"type": "null"}, "transitions": {"b": {"type": "true"}}}}}})");
    // "den" counts as known because "remember" adds it, and "post" because the guard's points in
    // the locations list it. Nothing introduces "cave". "loop" refers to itself, which is reported
    // as a chain of references.
    content.Write("design/behaviour_tree_nodes.json", R"({
        "strike": {"type": "combo", "strikes": ["claw"]},
        "heal": {"type": "add_stat", "stat": "mana"},
        "sleep": {"type": "activate_state", "state": "asleep"},
        "remember": {"type": "add_point_of_interest", "key": "den", "point": {"type": "owner_saved", "key": "post"}},
        "home": {"type": "move_to_point_of_interest", "key": "den"},
        "away": {"type": "move_to_point_of_interest", "key": "cave"},
        "loop": {"type": "external", "node": "loop"}})");

    const std::vector<std::string> mistakes = CheckDesign(DesignFiles(), RegisterModel);
    for (const char* expected :
         {R"(behaviours.json: lost: nodes: a: transitions: "b" is not in nodes)",
          R"(strike: "strikes": "claw")", R"(heal: "stat": "mana")", R"(sleep: "state": "asleep")",
          R"(away: "key": "cave")", "behaviour_tree_nodes.loop -> behaviour_tree_nodes.loop"}) {
        EXPECT_THAT(mistakes, Contains(HasSubstr(expected)));
    }
    EXPECT_THAT(mistakes, Not(Contains(HasSubstr(R"("key": "den")"))));
    EXPECT_THAT(mistakes, Not(Contains(HasSubstr(R"("key": "post")"))));
}

}  // namespace
}  // namespace game
