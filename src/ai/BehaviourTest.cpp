// The kinds of behaviour, condition, tree node, selector and point, built from hand-written nodes.

#include "actors/Characters.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/ai/IBehaviour.h"
#include "actors/weapons/WeaponDescription.h"
#include "ai/IPointOfInterest.h"
#include "ai/behaviours/ITargetSelector.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "inventory/Inventories.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/animation/AnimatorId.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/fixtures/Arena.h"
#include "world/player/Player.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using enum EBehaviourTreeNodeResult;

/// A wolf at (10, 0, 0) that faces +z; the player's character stands at the origin.
struct BehaviourTest : testing::Test, Arena, Tracked {
    // The body runs before the members below are destroyed, so the descriptions still exist during
    // the call.
    ~BehaviourTest() override { FreeReleased(); }

    // Instances such as behaviours keep a reference to their description, so the description is
    // stored in the fixture and outlives them. Moving the owning pointer into the vector leaves
    // the described object at its address.
    template <class Family>
    auto Make(std::string_view text) {
        auto description = Build<typename Family::DescriptionFamily>(text);
        auto made = Instantiate<Family>(*description);
        descriptions.push_back(std::move(description));
        return made;
    }
    // Builds a new condition for each call, so nothing carries over from one check to the next.
    // The description is declared before the condition and therefore destroyed after it.
    bool Check(std::string_view text) {
        const auto description =
            Description::BuildTypedDescription<IBehaviourNodeConditionDescription>("", Node(text));
        const auto condition = Instantiate<IBehaviourNodeCondition>(*description);
        condition->Init();
        return condition->Check(profile, *location, wolf);
    }
    EBehaviourTreeNodeResult Run(IBehaviourTreeNode& node) { return node.Run(profile, *location, wolf); }
    // The node lives for this one run. Tests that look at what a node remembers between runs have
    // to keep the result of Make and pass that instead.
    EBehaviourTreeNodeResult Run(std::string_view text) { return Run(*Make<IBehaviourTreeNode>(text)); }
    Vector3 Point(std::string_view text) {
        return Build<IPointOfInterest>(text)->Generate(profile, *location, wolf);
    }
    // An update stands for 0.1 of behaviour time, so 20 of them fill a timer of 2. The action
    // queue does not advance here; that is the job of FinishAction.
    void Update(IBehaviour& behaviour, int times = 1) {
        for (int i = 0; i < times; ++i) behaviour.Update(0.1f, profile, *location, wolf);
    }

    std::string_view Action() { return wolf.Actions().Peek().Type(); }
    // Advances the wolf in steps of 0.01 until another action is at the front of the queue. The
    // limit of 1000 steps, 10 in simulated time, ends the loop for an action that does not finish
    // by itself, such as following a target out of reach.
    void FinishAction() {
        const Handle<EntityAction> action = &wolf.Actions().Peek();
        for (int i = 0; i < 1000 && action == &wolf.Actions().Peek(); ++i) Simulate(wolf, 0.01);
    }
    double Var(std::string_view key) const { return wolf.Ai().GetVar(key); }
    // Sets the stat directly instead of going through Hit, so the death is not preceded by a
    // recorded hit.
    static void Kill(CharacterModel& character) { character.Stats()["health"].SetAmount(0); }
    // AddItem returns the index under which the new object is then fetched. An amount of 0 makes
    // an exhausted resource, which searches for the closest one must pass over.
    ResourceObjectModel& AddBerries(Vector3 position, int amount) {
        auto& berries = *location->ResourceObjects().GetItem(location->ResourceObjects().AddItem("berries"));
        berries.SetPosition(position);
        berries.SetAmount(amount);
        return berries;
    }
    BushObjectModel& AddBush(Vector3 position) {
        auto& bush = *location->BushObjects().GetItem(location->BushObjects().AddItem("bush"));
        bush.SetPosition(position);
        return bush;
    }

    std::vector<std::unique_ptr<const ITyped>> descriptions;
    CharacterModel& wolf = Spawn("wolf", {10, 0, 0});
};

// A node that adds 1 to a variable whenever it runs, which turns the variable into a count of the
// runs.
std::string Count(std::string_view key) {
    return R"({"type": "add_var", "value": {"type": "single", "amount": 1}, "key": ")" + std::string(key) +
           "\"}";
}

/// A detection of the given kind within 5 units, for everybody but boars.
std::string Detect(std::string_view type) {
    // Without a key that says otherwise, the avatar list excludes its members. The generator
    // writes its arguments under the names "x", "y" and "z", and the requirement must read them
    // under the same names, or it would not get the position.
    return R"({"type": ")" + std::string(type) + R"(", "avatars": ["boar"],
        "detect_requirement_argument_generator": {"type": "transform", "x_argument": "x", "y_argument": "y",
                                                  "z_argument": "z", "rotation_argument": "r"},
        "detect_requirement": {"type": "radius_detector", "radius": 5, "x_position_argument": "x",
                               "y_position_argument": "y", "z_position_argument": "z"}})";
}

// Counts how often each state's tree runs to pin down on which update the machine changes state,
// and whether the tree or the transitions come first.
TEST_F(BehaviourTest, StateMachineTakesTheFirstTransitionThatHolds) {
    // Both transitions of "a" come due on the same update, and "b" wins because it is listed
    // first. Its timer sits inside "or" and two "not" conditions, so the case also shows that
    // wrapped timers keep running.
    const auto machine = Make<IBehaviour>(R"({"type": "state_machine", "start_node": "a", "nodes": {
        "a": {"behaviour_tree": )" + Count("a") +
                                          R"(, "transitions": {
            "b": {"type": "or", "conditions": [{"type": "not", "condition": {"type": "not", "condition":
                 {"type": "timer", "time_range": [2, 2]}}}]},
            "c": {"type": "timer", "time_range": [2, 2]}}},
        "b": {"check_before": true, "behaviour_tree": )" +
                                          Count("b") + R"(,
              "transitions": {"c": {"type": "var", "key": "b", "value": 2}}},
        "c": {"behaviour_tree": {"type": "counter", "count": 1, "node": )" +
                                          Count("c") + R"(},
              "transitions": {"c": {"type": "timer", "time_range": [1, 1]}}}}})");
    // The 20th update still runs the tree of "a" and changes state afterwards, so "b" has not run
    // yet.
    Update(*machine, 20);
    EXPECT_EQ(Vector3(Var("a"), Var("b"), Var("c")), Vector3(20, 0, 0));
    // With "check_before" the transitions are tested ahead of the tree: the first two updates
    // raise the variable to 1 and 2, and the third finds it at 2 and leaves.
    Update(*machine, 3);  // the third update leaves "b" without running its tree
    EXPECT_EQ(Vector3(Var("a"), Var("b"), Var("c")), Vector3(20, 2, 0));
    // The counter lets its child run once per entry into the state. Entries take effect on updates
    // 1, 11 and 21 of these 25, which gives 3.
    Update(*machine, 25);  // "c" restarts itself every second
    EXPECT_EQ(Var("c"), 3);
    // After the reset the machine is back in "a" with a fresh timer: 19 more runs stay below the
    // 20 that the timer needs, and 20 + 19 = 39.
    machine->Reset();
    Update(*machine, 19);
    EXPECT_EQ(Var("a"), 39);
}

TEST_F(BehaviourTest, ConditionsReadTheirModels) {
    wolf.Ai().SetVar("rage", 2);
    wolf.Ai().SetVar("howled", profile.TimeNow() + 1);
    // The condition names the trigger "gate", and the association leads to "north_gate" in the
    // location. "door" has no association, so its check fails.
    wolf.Ai().SetTriggerAssociations(Node(R"({"gate": "north_gate"})"));
    location->SetTrigger(nullptr, "north_gate", true);
    // One hit serves several rows: it leaves health below its maximum, at 40 or more but less than
    // 41, and records the player as the last one to strike.
    wolf.Hit(10, {}, &hero.Weapon(), 0, "player", "");
    wolf.States().Activate("provoked");
    AddBerries({0, 0, 0}, 1);
    // The deer is dead, yet the enemy detections below must find it. Seen from the wolf it is at
    // (3, 3.1), about 4.31 away and 44 degrees off +z. A cone of 90 reaches 45 degrees to either
    // side and includes it, one of 86 reaches 43 and does not; likewise radius 5 includes it and
    // radius 4 does not.
    Kill(Spawn("deer", {13, 0, 3.1f}));
    // The wolf has now lived for 5, so a live time of 4 holds and one of 5 fails: the time must be
    // exceeded, not just reached.
    now += 5;

    // Each row: the keys of a condition that holds, and the change that makes it fail.
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {R"("and", "conditions": [])", "and", "or"},
        {R"("and", "conditions": [{"type": "true"}, {"type": "or", "conditions": [{"type": "false"}, {"type": "no_actions"}]}])",
         "no_actions", "false"},
        {R"("external", "condition": "struck_by_player")", "struck_by_player", "trader_angry"},
        {R"("probability", "probability": 1)", "1", "-1"},
        {R"("var", "key": "rage", "value": 2)", "2", "2.5"},
        {R"("var_equal", "key": "rage", "value": 2)", "2", "1"},
        {R"("var_period", "key": "howled", "period": 0)", "0", "-1"},
        {R"("trigger", "trigger": "gate")", "gate", "door"},
        {R"("state", "state": "provoked")", "provoked", "fighting"},
        {R"("stat", "stat": "health", "amount": 40)", "40", "41"},
        {R"("not", "condition": {"type": "stat_max", "stat": "health"})", "stat_max", "stat"},
        {R"("item", "item": "meat", "amount": 99)", "meat", "wood"},
        {R"("tool", "tool": "meat")", "meat", "axe"},
        {R"("aggression", "amount": 1)", "1", "2"},
        {R"("character_live_time", "time": 4)", "4", "5"},
        {R"("last_hit_avatar", "avatar": "player")", "player", "boar"},
        {R"("player_requirement", "requirement": {"type": "level", "level": 0})", "0", "9"},
        {R"("location_requirement", "requirement": {"type": "character_avatar_contain", "avatar": "deer"})",
         "deer", "boar"},
        {R"("detect_enemy_radius", "enemies": ["player"], "radius": 10)", "10", "9.9"},
        {R"("detect_enemy_radius", "enemies": ["deer"], "radius": 5)", "deer", "boar"},
        {R"("detect_enemy_cone", "enemies": ["deer"], "radius": 5, "angle": 90)", "90", "86"},
        {R"("detect_enemy_cone", "enemies": ["deer"], "radius": 5, "angle": 90)", "5", "4"},
        {R"("detect_resource", "resources": ["berries"])", "berries", "flax"},
    };
    // The row is copied so that its keys can be edited. The first occurrence of the text to change
    // is replaced, so that text must not appear earlier in the keys; if it were missing
    // altogether, replace would throw.
    for (auto [keys, from, to] : cases) {
        EXPECT_TRUE(Check("{\"type\": " + keys + "}")) << keys;
        keys.replace(keys.find(from), from.size(), to);
        EXPECT_FALSE(Check("{\"type\": " + keys + "}")) << keys;
    }
}

TEST_F(BehaviourTest, TargetConditionsFailOnceTheTargetHasLeft) {
    // The deer stands 1 away from the wolf, which is just within the radius of 1 asked for below.
    const std::string index = location->Characters().GetIndex(Spawn("deer", {11, 0, 0}));
    const std::string conditions[] = {
        R"({"type": "have_target"})", R"({"type": "target_in_weapon_range"})",
        R"({"type": "path_to_target"})", R"({"type": "detect_target_radius", "radius": 1})",
        R"({"type": "target_requirement", "requirement": {"type": "external", "id": "alive"}})"};
    wolf.Ai().SetTarget(index);
    for (const std::string& it : conditions) EXPECT_TRUE(Check(it)) << it;
    EXPECT_FALSE(Check(R"({"type": "have_target_is_player"})"));
    // The wolf keeps the index of the removed deer. The conditions have to cope with an index that
    // no longer leads to a character.
    location->Characters().RemoveItem(index);
    for (const std::string& it : conditions) EXPECT_FALSE(Check(it)) << it;
}

TEST_F(BehaviourTest, DetectionPrefersTheNearestAndThePlayerLosesATie) {
    // The boar is the nearest candidate but excluded by the avatar list, and the player at
    // distance 10 is beyond the radius of 5, so nobody is detected.
    Spawn("boar", {10, 0, 1});
    EXPECT_FALSE(Check(Detect("radius_detect_target")));
    EXPECT_EQ(Run(Detect("radius_detect_target")), FAIL);

    CharacterModel& deer = Spawn("deer", {10, 0, 3});
    // Player and deer are now both exactly 3 away from the wolf, one along x and the other along
    // z.
    hero.SetPosition({7, 0, 0}, true);
    EXPECT_TRUE(Check(Detect("radius_detect_target")));
    EXPECT_FALSE(Check(Detect("radius_detect_new_target")));
    EXPECT_EQ(Run(Detect("radius_detect_target")), SUCCESS);
    EXPECT_EQ(wolf.Ai().TargetIndex(), location->Characters().GetIndex(deer));
    // The nearest candidate is the deer, which already is the target, so there is nothing new to
    // report.
    EXPECT_FALSE(Check(Detect("radius_detect_new_target")));
    Kill(deer);
    // With the deer dead, the player is the nearest living candidate and differs from the current
    // target.
    EXPECT_TRUE(Check(Detect("radius_detect_new_target")));

    const std::string player =
        R"({"type": "radius_detect_player", "detect_requirement": {"type": "external", "id": "heard"}, "sqr_radius": )";
    // The limit is the squared distance: the player is 3 away, so 9 is just enough and 8.9 is not.
    EXPECT_EQ(Run(player + "8.9}"), FAIL);
    EXPECT_EQ(Run(player + "9}"), SUCCESS);
    EXPECT_TRUE(Check(R"({"type": "have_target_is_player"})"));
}

TEST_F(BehaviourTest, SelectorsKeepOrReplaceTheirTarget) {
    CharacterModel& first = Spawn("deer", {10, 0, 2});
    CharacterModel& second = Spawn("deer", {10, 0, 4});
    // The target is chosen in Update and merely read by Target, so the order of the two calls
    // matters. The selectors themselves live on between calls, which lets the test see whether
    // they hold on to an earlier choice.
    const auto select = [&](const auto& selector) {
        selector->Update(profile, *location, wolf);
        return selector->Target();
    };
    const auto enemy = Make<ITargetSelector>(R"({"type": "enemy", "avatars_detect": ["deer"]})");
    const auto closest = Make<ITargetSelector>(R"({"type": "closest_enemy", "all_avatars": true})");
    EXPECT_EQ(select(enemy), &first);
    EXPECT_EQ(select(closest), &first);
    // The first deer is now 30 away and the second 4. The "enemy" kind holds on to its living
    // target, while "closest_enemy" chooses anew.
    first.SetPosition({10, 0, 30}, true);
    EXPECT_EQ(select(enemy), &first);
    EXPECT_EQ(select(closest), &second);
    // Death ends the hold of the "enemy" kind, which then picks the remaining deer.
    Kill(first);
    EXPECT_EQ(select(enemy), &second);
    Kill(second);
    // The player is not among the avatars to detect, so this selector ends up with nobody, while
    // the one for all avatars falls back on the player.
    EXPECT_EQ(select(enemy), nullptr);
    EXPECT_EQ(select(closest), &hero);
    EXPECT_EQ(select(Make<ITargetSelector>(R"({"type": "player"})")), &hero);
    EXPECT_EQ(select(Make<ITargetSelector>(R"({"type": "character"})")), &wolf);
}

TEST_F(BehaviourTest, FollowerAttacksOnArrivalThenSwitchesWeapon) {
    // "bite" has weight 0, so a switch of weapon can choose nothing but "slam", whose attack is a
    // "radius_attack".
    const auto behaviour = Make<IBehaviour>(
        R"({"type": "switch_weapon_follow", "target": {"type": "player"}, "weapons": {"bite": 0, "slam": 1}})");
    Update(*behaviour);
    EXPECT_EQ(Action(), "follow");
    // No update happens between the two checks: reaching the target is enough to put the attack in
    // the queue.
    FinishAction();
    EXPECT_EQ(Action(), "follow_attack");
    FinishAction();
    // This update comes after the first attack and is the one that brings the switched weapon into
    // play.
    Update(*behaviour);
    EXPECT_EQ(Action(), "radius_attack");
    // The attack from the previous update is still queued, so the idle action afterwards shows
    // that losing the target also clears the queue.
    Kill(hero);
    Update(*behaviour);
    EXPECT_EQ(Action(), "idle");
}

TEST_F(BehaviourTest, FollowAttackKindAttacksFromAnyDistance) {
    // The empty weapon table has no weight to draw from, so no weapon is chosen and the wolf
    // attacks with the one it has. Unlike the kind in the previous test, this one queues the
    // attack on its first update, without following first.
    Update(*Make<IBehaviour>(
        R"({"type": "switch_weapon_follow_attack", "target": {"type": "character"}, "weapons": {}})"));
    EXPECT_EQ(Action(), "follow_attack");
}

TEST_F(BehaviourTest, DetectorRewardsEachUpdateAndStopsWhenItLosesItsTarget) {
    const auto behaviour =
        Make<IBehaviour>(R"({"type": "detect_player", "target": {"type": "player_character"},
        "detect_requirement": {"type": "external", "id": "heard"},
        "detect_reward": {"type": "stat", "resource": "armor", "amount": {"type": "single", "amount": 10}},
        "undetect_reward": {"type": "stat", "resource": "armor", "amount": {"type": "single", "amount": 1}}})");
    // At distance 5 the player is heard, and at 10, its starting distance, it is not.
    hero.SetPosition({5, 0, 0}, true);
    Update(*behaviour, 2);
    EXPECT_EQ(Action(), "follow");
    hero.SetPosition({0, 0, 0}, true);
    Update(*behaviour);
    EXPECT_EQ(Action(), "idle");
    // Two updates with detection give 10 each, and the one that loses the player gives 1: 10 + 10
    // + 1 = 21.
    EXPECT_EQ(wolf.Stats()["armor"].Amount(), 21);
}

TEST_F(BehaviourTest, RunnerFleesStraightAwayOrToTheOriginWithoutATarget) {
    const auto behaviour = Make<IBehaviour>(R"({"type": "run_away_from_attack", "radius": 6,
        "target": {"type": "enemy", "avatars_detect": ["player"]}, "target_argument_generator": {"type": "null"},
        "start_run_requirement": {"type": "true"}, "target_requirement": {"type": "true"},
        "start_run_reward": {"type": "stat", "resource": "armor", "amount": {"type": "single", "amount": 1}}})");
    // The first update starts the run and grants the reward. The other two find the wolf already
    // running and must not grant it again, which the armor of 1 confirms.
    Update(*behaviour, 3);
    FinishAction();
    // The player is at the origin, so straight away from it means +x: 10 plus the radius of 6 is
    // 16.
    EXPECT_EQ(wolf.Position(), Vector3(16, 0, 0));
    EXPECT_EQ(wolf.Stats()["armor"].Amount(), 1);
    Kill(hero);
    Update(*behaviour);
    FinishAction();
    EXPECT_EQ(wolf.Position(), Vector3(0));
}

TEST_F(BehaviourTest, CompositeRunsEveryChildAndReportsTheWorst) {
    // The variable does not reach 9 in this test, so this node fails and leaves its child out.
    // Were the child run all the same, the final count would be too high.
    const std::string fail =
        R"({"type": "check_var_equal", "key": "n", "value": 9, "node": )" + Count("n") + "}";
    const std::string running = R"({"type": "random_radius_move", "radius": 3})";
    const auto composite = [](const std::string& nodes) {
        return R"({"type": "composite", "nodes": [)" + nodes + "]}";
    };
    EXPECT_EQ(Run(composite("")), SUCCESS);
    EXPECT_EQ(Run(composite(running + "," + Count("n"))), RUNNING);
    // Without this the move node would find its predecessor's action in the queue and fail too,
    // and the next composite would no longer mix all three results.
    wolf.Actions().Clear();
    EXPECT_EQ(Run(composite(fail + "," + running + "," + Count("n"))), FAIL);
    EXPECT_EQ(Run(R"({"type": "location_requirement", "requirement": {"type": "false"}, "node": )" +
                  Count("n") + "}"),
              FAIL);
    // The two composites ran their last child despite the earlier results, which makes 2. The
    // child behind the failed location requirement did not run.
    EXPECT_EQ(Var("n"), 2);
}

TEST_F(BehaviourTest, CombosStrikeInOrder) {
    const auto combo = Make<IBehaviourTreeNode>(R"({"type": "combo", "strikes": ["slam", "tusks"]})");
    // There is no target yet. The failure does not use up a strike, as the loop below still begins
    // with the first one.
    EXPECT_EQ(Run(*combo), FAIL);
    wolf.Ai().SetPlayerTarget();
    for (const std::string_view attack : {"radius_attack", "cone_attack"}) {
        EXPECT_EQ(Run(*combo), RUNNING);
        // Running the node again during a strike must not queue a second one, hence the single
        // action expected next.
        Run(*combo);
        EXPECT_EQ(wolf.Actions().Actions().size(), 1u);
        EXPECT_EQ(Action(), attack);
        FinishAction();
    }
    EXPECT_EQ(Run(*combo), SUCCESS);

    // One strike is drawn by weight, and "tusks" with weight 0 cannot come up. Which of the other
    // two it is stays open, so the test does not look at the kind of attack.
    const auto random = Make<IBehaviourTreeNode>(
        R"({"type": "random_combo", "strikes": {"slam": 1, "tusks": 0, "fist": 1}})");
    EXPECT_EQ(Run(*random), RUNNING);
    FinishAction();
    EXPECT_EQ(Run(*random), SUCCESS);
    // Once done, the node goes on reporting success without striking again until Init prepares it
    // for a new round.
    EXPECT_EQ(Run(*random), SUCCESS);
    EXPECT_EQ(Action(), "idle");
    random->Init();
    EXPECT_EQ(Run(*random), RUNNING);
}

TEST_F(BehaviourTest, ActingNodesQueueOneActionPerInit) {
    wolf.Ai().SetPlayerTarget();
    wolf.Ai().SetPointOfInterest("den", {20, 7, 0});
    // Each row gives the keys, the action queued and the result once that action is gone. Clearing
    // the queue stops the wolf short of its goal: the nodes that want to reach something go on
    // running, while the random move and the attack count as done.
    const std::tuple<std::string, std::string_view, EBehaviourTreeNodeResult> cases[] = {
        {R"("follow_target")", "follow", RUNNING},
        {R"("simple_follow_target")", "simple_follow", RUNNING},
        {R"("straight_follow_target")", "follow_straight", RUNNING},
        {R"("direct_move_to_point_of_interest", "key": "den")", "move_path", RUNNING},
        {R"("random_radius_move", "radius": 4)", "move_path", SUCCESS},
        {R"("attack_target")", "follow_attack", SUCCESS},
    };
    for (const auto& [keys, action, afterwards] : cases) {
        SCOPED_TRACE(keys);
        const auto node = Make<IBehaviourTreeNode>("{\"type\": " + keys + "}");
        EXPECT_EQ(Run(*node), RUNNING);
        EXPECT_EQ(Action(), action);
        // This is a second node built from the same keys. It must not take the first node's action
        // for its own.
        EXPECT_EQ(Run("{\"type\": " + keys + "}"), FAIL) << "another node finds the queue busy";
        wolf.Actions().Clear();
        EXPECT_EQ(Run(*node), afterwards);
        // Although some nodes still report running, none of them queues its action a second time
        // before Init.
        EXPECT_EQ(Action(), "idle");
        node->Init();
        EXPECT_EQ(Run(*node), RUNNING);
        wolf.Actions().Clear();
    }
}

TEST_F(BehaviourTest, CirclingNodesWalkTheRimAndPauseInFrameTime) {
    const auto node = Make<IBehaviourTreeNode>(
        R"({"type": "move_to_random_point_within_target", "radius": 3, "delay": 1})");
    // Without a target there is nothing to circle, which counts as success and not as failure.
    EXPECT_EQ(Run(*node), SUCCESS);
    wolf.Ai().SetPlayerTarget();
    EXPECT_EQ(Run(*node), RUNNING);
    FinishAction();
    // The player is at the origin, so the wolf's distance from it is the length of its position.
    // The goal lies on the rim of the circle, not somewhere inside.
    EXPECT_NEAR(Length(wolf.Position()), 3, 1e-4);
    context.SetFrameTime(0.25f);
    // Four runs of 0.25 use up the delay of 1, but the wolf still stands. The run after them
    // starts the next walk.
    for (int i = 0; i < 4; ++i) Run(*node);
    EXPECT_EQ(Action(), "idle");
    Run(*node);
    EXPECT_EQ(Action(), "move_path");
    wolf.Actions().Clear();

    BushObjectModel& bush = AddBush({5, 0, 5});
    const auto inBush = Make<IBehaviourTreeNode>(R"({"type": "move_to_random_point_within_bush"})");
    // The node circles the bush the owner is in, and the wolf has not entered one yet.
    EXPECT_EQ(Run(*inBush), SUCCESS);
    wolf.BushState().AppendToBush(&bush);
    EXPECT_EQ(Run(*inBush), RUNNING);
    FinishAction();
    EXPECT_NEAR(Distance(wolf.Position(), bush.Position()), bush.Radius(), 1e-4);

    // The wolf is put in the middle of the bush first, so that between the two checks nothing but
    // the player's own bush state changes.
    wolf.SetPosition(bush.Position(), true);
    EXPECT_FALSE(Check(R"({"type": "player_bush_condition"})"));
    hero.BushState().AppendToBush(&bush);
    EXPECT_TRUE(Check(R"({"type": "player_bush_condition"})"));
}

TEST_F(BehaviourTest, InstantNodesChangeTheirModels) {
    std::string shown;
    // Both listeners append to the same string, so it shows the order of the events as well as
    // their contents.
    hero.Talk.Add(this, [&](const std::string& phrase, NotifyHudType type) {
        shown += phrase + std::to_string(static_cast<int>(type));
    });
    wolf.Animated.Add(this, [&](int code, int index) {
        shown += code == AnimatorId("Howl") && index == 3 ? " howl" : " ?";
    });
    CharacterModel& mate = Spawn("wolf", {});
    location->AddToParty("pack", mate);
    // The children run in order within a single run, and later ones build on earlier ones. The
    // wolf has to join the party and get its target before sharing it, and clears its own target
    // after that.
    EXPECT_EQ(Run(R"({"type": "composite", "nodes": [
        {"type": "set_var", "key": "low", "value": {"type": "single", "amount": -3}},
        {"type": "set_random_var", "key": "two", "range": [2, 2]},
        {"type": "set_stat", "stat": "armor", "amount": 4}, {"type": "add_stat", "stat": "armor", "amount": 3},
        {"type": "player_phrase", "phrase": "ouch", "hud": 2}, {"type": "set_animation", "animation": "Howl", "index": 3},
        {"type": "player_reward", "reward": {"type": "static_resource", "resource": "research_points", "amount": 5}},
        {"type": "character_reward", "reward": {"type": "activate_state", "state": "fighting"}},
        {"type": "add_to_party", "party": "pack"}, {"type": "set_target_player"}, {"type": "share_party_target"},
        {"type": "clear_target"}, {"type": "set_location_trigger", "trigger": "howled", "value": true},
        {"type": "switch_weapon", "weapons": {"bite": 0, "slam": 2}}, {"type": "clean_out_inventory_target"},
        {"type": "look_at_point", "point": {"type": "player"}}]})"),
              SUCCESS);
    // A variable does not go below zero: -3 is stored as 0. The random range of 2 to 2 leaves one
    // possible value.
    EXPECT_EQ(Vector2(Var("low"), Var("two")), Vector2(0, 2));
    EXPECT_EQ(wolf.Stats()["armor"].Amount(), 7);
    EXPECT_EQ(shown, "ouch2 howl");
    EXPECT_EQ(profile.Resources()["research_points"].Amount(), 5);
    EXPECT_TRUE(wolf.States().Values()["fighting"].Activated());
    // The mate received the target through the party and keeps it, although the wolf has cleared
    // its own.
    EXPECT_TRUE(mate.Ai().TargetPlayer() && !wolf.Ai().TargetPlayer());
    EXPECT_TRUE(location->CheckTrigger("howled"));
    EXPECT_EQ(wolf.Weapon().Id(), "slam");
    EXPECT_TRUE(hero.Inventories().IsEmpty() && hero.Equip().IsEmpty());
    // The player lies in the direction of -x from the wolf. Angles count from +z towards +x, so
    // that is 270 degrees.
    EXPECT_NEAR(wolf.Rotation().y, 270, 1e-3);
    EXPECT_EQ(Run(R"({"type": "use_item", "item": "bandage"})"), FAIL);
}

TEST_F(BehaviourTest, PointsOfInterest) {
    wolf.Ai().SetPointOfInterest("den", {1, 2, 3});
    location->AddPointOfInterest("well", {4, 5, 6});
    // These berries are nearer than the ones added below but exhausted, so the closest resource
    // must be the other one.
    AddBerries({10, 0, 1}, 0);
    const float halfGround =
        location->Description().ChunksCountX() * location->Description().ChunkScale() / 2;
    // The point for a resource lies on its near edge: the wolf looks along +z at berries 10 away,
    // so their radius is taken off. The call also adds the berries that the table needs.
    const float rim = 10 - AddBerries({10, 0, 10}, 1).Radius();
    // Escapes lead away from the player along +x, and 10 + 5 = 15. A distance of 500 is cut off at
    // the border. Without a distance, the edge behind the player is 10 + halfGround from the wolf,
    // and going as far ahead from x = 10 gives 20 + halfGround. With nobody to flee from, the
    // wolf's own position results. The mirror turns x and z around and keeps the height.
    const std::pair<std::string, Vector3> cases[] = {
        {R"("owner")", {10, 0, 0}},
        {R"("location", "name": "well")", {4, 5, 6}},
        {R"("closest_resources", "resources": ["berries"])", {10, 0, rim}},
        {R"("closest_resources", "resources": ["flax"])", {0, 0, 0}},
        {R"("escape", "enemies": ["player"], "safe_distance": 5)", {15, 0, 0}},
        {R"("escape", "enemies": ["player"], "safe_distance": 500)",
         {location->Description().MaxBorderX(), 0, 0}},
        {R"("escape", "enemies": ["player"])",
         {20 + halfGround, 0, 0}},  // as far ahead as the edge lies behind
        {R"("escape", "enemies": ["boar"], "safe_distance": 5)", {10, 0, 0}},
        {R"("line_continuation", "start_point": {"type": "player"}, "end_point": {"type": "point", "point": [0, 0, 1]},
            "continuation_length": 2)",
         {0, 0, 3}},
        {R"("location_mirror", "point": {"type": "owner_saved", "key": "den"})", {-1, 2, -3}},
    };
    for (const auto& [keys, expected] : cases) {
        EXPECT_LT(Distance(Point("{\"type\": " + keys + "}"), expected), 1e-4) << keys;
    }
    // A dead enemy is no reason to flee, so the escape point is again the wolf's own position.
    hero.Stats()["health"].SetAmount(0);
    EXPECT_EQ(Point(R"({"type": "escape", "enemies": ["player"], "safe_distance": 5})"), Vector3(10, 0, 0));
    // Both kinds are random, so several draws are checked against what must hold for all of them.
    // On the edge of the square ground, the larger of the two coordinates equals half its side.
    // The shift starts from the player at the origin, so its length must stay within the radius.
    for (int i = 0; i < 20; ++i) {
        const Vector3 edge = Point(R"({"type": "random_escape"})");
        EXPECT_NEAR(std::max(std::abs(edge.x), std::abs(edge.z)), halfGround, 1e-3);
        EXPECT_LE(Length(Point(R"({"type": "random_shift", "radius": 2, "point": {"type": "player"}})")), 2);
    }
}

}  // namespace
}  // namespace game
