/*
 * Sets up a small map and a player for the tests of travel, map events and raids. The constructor
 * completes the design, builds it, creates the player from it and takes them outside, in that
 * order, because the player needs the design. The helpers look up the current player on each call,
 * so they still work after Reopen has loaded another one. Time is the shared value now: Wait moves
 * it and updates the player, while Reopen moves it between saving and loading.
 */
#pragma once

#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "rules/IReward.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

namespace game {

/// A player with full energy, outside their home on a small map. Walking covers 0.5 units a second, running 2
/// (20 per energy), riding 4 (20 per fuel).
struct GlobalMapTest : ModelTest {
    // The numbers are chosen for exact results. Ranges with equal ends, such as [500, 500], and a
    // probability of 1 leave nothing to chance. From home, wood and field lie 100 units away, road
    // 40 and far_road 400, so a walk to the wood takes 200 seconds and a run costs 5 energy. The
    // resource ended_at receives the end time of the event drop as its amount, which lets a test
    // see when the event ended.
    static constexpr std::string_view Design = R"({
        "resources": {"entered": {"type": "static_resource"}, "ended_at": {"type": "static_resource"},
                      "coins": {"type": "static_resource"}},
        "inventory_stacks": {"petrol": {"type": "limited", "max_amount": 5}, "can": {"type": "single"},
                             "stripes": {"type": "limited", "max_amount": 5}},
        "inventories": {"slots": {"cells": {"0": {"type": "simple"}, "1": {"type": "simple"}}},
                        "rack": {"cells": {"0": {"type": "simple"}}}},
        "global_maps": {"0": {
            "min_speed": 0.5, "max_speed": 2, "seconds_per_energy": 10,
            "event_groups": {"lucky": ["drop"], "tired": ["wreck"]},
            "events": {
                "drop": {"type": "random", "locations": ["field"], "probability": 1, "time_range": [500, 500],
                         "player_requirement": {"type": "true"}, "player_reward": {"type": "empty"},
                         "complete_player_reward": {"type": "static_resource_amount", "resource": "ended_at",
                             "amount": {"type": "argument", "argument": "event_end_ts"}}},
                "wreck": {"type": "regular", "locations": ["road", "far_road"], "event_energy_eps": 1,
                          "max_energy_percent": 0.5, "easy_max_energy_percent": 0.2, "event_easy_range": [2, 2],
                          "easy_requirement": {"type": "resource", "resource": "entered", "amount": 1},
                          "player_requirement": {"type": "true"}, "player_reward": {"type": "empty"},
                          "complete_player_reward": {"type": "empty"}}},
            "locations": {
                "home": {"position": [0, 0]},
                "wood": {"position": [60, 80], "enter_reward": {"type": "resource", "resource": "entered", "amount": 1}},
                "field": {"position": [0, 100]}, "road": {"position": [40, 0]}, "far_road": {"position": [400, 0]},
                "Enemy_Base_01_9": {"position": [5, 5]}}}},
        "global_maps_view": {"0": {"locations": {"wood": {}, "field": {"event": "drop"}}}},
        "home_assaults": {"0": {"requirement": {"type": "true"}, "period_time": 1000,
            "out_locations": ["Enemy_Base_01_9"], "way_time_range": [100, 100], "assault_time_range": [200, 200]}},
        "transport": {"bike": {
            "requirement": {"type": "true"}, "unlock": {}, "slots": "slots", "inventories": "rack",
            "ride_reward": {"type": "transport_resource", "resource": "motorcycle_ride", "amount": 1},
            "home_reward": {"type": "transport_resource_clear", "resource": "motorcycle_ride"},
            "resources": {"motorcycle_fuel": {"type": "limited_resource", "max_amount": 40},
                          "motorcycle_ride": {"type": "static_resource"}},
            "ride_speed": 4, "seconds_per_fuel": 5, "ride_fuel_min": 3, "default_paint_pattern": "plain",
            "paint_patterns": {"stripes": {"price": {"type": "static_resource", "resource": "coins", "amount": 40}}},
            "fuel_behaviors": {"petrol": {"type": "add_fuel", "out_stack": "can", "requirement": {"type": "true"},
                "reward": {"type": "transport_resource", "resource": "motorcycle_fuel", "amount": 10}}}}}
    })";

    /// The design above, with the required rules that its map locations leave out.
    static NodePtr Document() {
        // Parsed anew on each call, so a test can change the result without affecting others.
        const NodePtr document = Node(Design);
        for (const JsonEntry& entry : Child(Child(Child(document, "global_maps"), "0"), "locations")) {
            // The node is shared with the document, so Set writes into the document that is
            // returned.
            const NodePtr location = entry.Value().AsNode();
            for (const char* key : {"requirement", "walk_requirement", "run_requirement"}) {
                location->Set(key, Node(R"({"type": "true"})"));
            }
            for (const char* key : {"start_walk_player_reward", "enter_reward", "leave_reward",
                                    "enter_location_reward", "leave_location_reward"}) {
                // Only gaps are filled: the enter_reward of the wood has to survive, as tests
                // count visits with it.
                if (!location->Contains(key)) location->Set(key, Node(R"({"type": "empty"})"));
            }
        }
        return document;
    }
    // Gives the nested node itself, not a copy; callers change the document through it.
    static NodePtr Child(const NodePtr& node, std::string_view key) {
        return RawNodeExtension::GetNode(node, key);
    }

    explicit GlobalMapTest(const NodePtr& document = Document()) {
        // Has to come first, as NewPlayer creates the player's models from this design.
        BuildDesign(WriteJson(document));
        NewPlayer();
        Resource("energy").SetAmount(100);
        // CheckMoveToPoint refuses a trip while the player is inside a location, so tests start
        // outside.
        Map().LeaveCurrentLocation();
    }

    static Player& Profile() { return Player::Current(); }
    static GlobalMapMovement& Map() { return Profile().GlobalMapMovement(); }
    // Refers to the design's own object, so tests may compare addresses with an event's
    // MapLocation.
    static const GlobalMapLocationDescription& Place(std::string_view id) {
        return Map().GlobalMapDescription().Locations()[id];
    }
    // The tank starts empty; a test that rides sets the fuel itself.
    static TransportModel& Bike() { return *Profile().Transport().Get<TransportModel>("bike"); }
    static IResource& Resource(std::string_view id) { return Profile().Resources()[id]; }
    static void Award(std::string_view reward) { Build<IReward>(reward)->Award(&Profile()); }

    // Makes one update however long the time is, so a test that needs a step in between calls it
    // twice.
    void Wait(double seconds) { Profile().UpdateTime(now += seconds); }
    /// Saves, closes the game for this long and loads.
    void Reopen(double seconds) {
        // Saved before the clock moves and without an update, so the loaded player has to catch up
        // with the whole absence. Going through text means that what Serialize leaves out is lost.
        const std::string save = WriteJson(Profile().Serialize());
        now += seconds;
        LoadPlayer(Node(save));
    }
};

}  // namespace game
