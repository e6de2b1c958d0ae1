/*
 * Prepares the common ground of the builder tests: it completes a short JSON design with default
 * fields, builds the design from it and gives the test a player and a base without buildings. The
 * base uses the design and the clock of the fixture. Reload swaps the base for one loaded from a
 * save, while the player with bag and coins lives on. The helpers look up the current objects on
 * each call and so stay right after a reload, unlike references that a test has kept.
 */
#pragma once

#include "actors/CharacterModel.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "world/player/Player.h"

namespace game {

/// A 4 x 4 base on a small design, and a player with 100 coins and an empty bag. Structures and furniture
/// cost one coin each, except the "crate", which is an item.
struct BuilderTest : ModelTest {
    // The order matters: the defaults must be in the JSON before the design is built from it, and
    // the player must exist before Bag and Coins, which go through hero.
    BuilderTest() {
        const NodePtr sections = Node(Design);
        for (const JsonEntry& piece : sections->Find("builder_furnitures")->AsNode()) {
            // A piece keeps what it states itself. The table stays 2 wide with a limit of 2, and
            // receives only the depth, the checker, the price and the removal rules.
            AddDefaults(piece.Value().AsNode(), R"({"size_x": 1, "size_z": 1, "max_amount": 3,
                "foundament_checker": {"type": "any"}, "build_price": {"type": "external", "id": "coin"},
                "remove_requirement": {"type": "true"}, "remove_reward": {"type": "empty"}})");
        }
        for (const JsonEntry& grade : sections->Find("builder_grades")->AsNode()) {
            AddDefaults(grade.Value().AsNode(),
                        R"({"price": {"type": "external", "id": "coin"}, "repair_price": {"type": "free"}})");
        }
        BuildDesign(WriteJson(sections));
        hero = &NewPlayer();
        // Bag and coins are set outright, so the tests do not depend on what a new player starts
        // with.
        Bag().ClearCells();
        Coins().SetAmount(100);
        Reload(JsonNode::Make());
    }

    // The fixture itself is passed as the clock, so a change of its time reaches the base. The new
    // base is built before the old one is destroyed: if loading throws, the old one stays,
    // otherwise all references into it are dead.
    void Reload(const NodePtr& save) { base = std::make_unique<BuilderModel>(4, 4, design, *this, save); }
    // The save goes through its text form, as a stored one would, so no node is shared with the
    // old base.
    void Reload() { Reload(Node(Saved())); }
    std::string Saved() const { return WriteJson(base->Serialize()); }

    Inventories& Bag() const { return hero->Character().Inventories(); }
    IResource& Coins() const { return hero->Resources()["coin"]; }
    const IGradeableBuildingDescription& Floor() const { return design.BuilderFoundaments()["floor"]; }
    const IGradeableBuildingDescription& Wall() const { return design.BuilderWalls()["wall"]; }
    const IFurnitureBuildingDescription& Furniture(std::string_view id) const {
        return design.BuilderFurnitures()[id];
    }
    // The cell must be occupied, since the result of the lookup is dereferenced untested. A piece
    // of another class than Piece throws std::bad_cast.
    template <class Piece = IFurnitureBuilding>
    Piece& PieceAt(int x, int y) const {
        return dynamic_cast<Piece&>(*base->GetFurnitureModel(x, y));
    }
    template <class Piece = IFurnitureBuilding>
    Piece& Place(std::string_view id, int x = 0, int y = 0) {
        // Pays the price but checks nothing, so the caller must choose a free place. A table
        // leaves 99 of 100 coins.
        base->BuildFurniture(hero, x, y, Furniture(id));
        return PieceAt<Piece>(x, y);
    }

    Player* hero;
    std::unique_ptr<BuilderModel> base;

 private:
    // Fills in missing keys of the top level only; a nested node that is present is kept whole and
    // not merged. The defaults are parsed anew on each call, so two entries never share a node.
    static void AddDefaults(const NodePtr& node, std::string_view defaults) {
        for (const JsonEntry& entry : Node(defaults)) {
            if (!node->Contains(entry.Key())) node->Set(entry.Key(), entry.Value());
        }
    }

    // The numbers depend on each other. The floor grades give levels 1 and 2, which the two wall
    // grades require in turn, so a wall can be upgraded only beside an upgraded floor. The saw
    // knows both recipes, 2 wood to 3 planks and 1 to 1, while the kiln has only the first and
    // burns peat. Changing a price, a limit or a recipe also changes the sums that the tests
    // expect.
    static constexpr std::string_view Design = R"({
        "resources": {"coin": {"type": "static_resource"}},
        "prices": {"coin": {"type": "static_resource", "resource": "coin", "amount": 1}},
        "inventory_stacks": {
            "wood": {"type": "limited", "max_amount": 500}, "plank": {"type": "limited", "max_amount": 30},
            "peat": {"type": "limited", "max_amount": 500}, "crate": {"type": "limited", "max_amount": 10}
        },
        "inventories": {"slot": {"cells": {"0": {"type": "simple"}}}},
        "builder_grades": {
            "floor_0": {}, "floor_1": {},
            "wall_0": {"health": 60, "foundation_level_requirement": 1},
            "wall_1": {"health": 160, "foundation_level_requirement": 2}
        },
        "builder_foundaments": {"floor": {"grades": ["floor_0", "floor_1"]}},
        "builder_walls": {"wall": {"grades": ["wall_0", "wall_1"]}},
        "builder_furnitures": {
            "crate": {
                "type": "container", "inventory": "pockets", "default_color": "plain",
                "paint_prices": {"red": {"type": "external", "id": "coin"}},
                "build_price": {"type": "inventory_stacks", "stacks": {"crate": 1},
                                "modifier": {"type": "single", "amount": 1}},
                "remove_requirement": {"type": "inventory_empty_slot", "reward_stack": "crate"},
                "remove_reward": {"type": "limited_inventory_stack", "stack": "crate",
                                  "amount": {"type": "single", "amount": 1}}
            },
            "table": {"type": "decoration", "size_x": 2, "max_amount": 2},
            "bed": {"type": "spawn_point", "foundament_checker": {"type": "min", "minimum_level_requirement": 2}},
            "plot": {"type": "decoration", "foundament_checker": {"type": "empty"}},
            "throne": {"type": "decoration", "build_requirement": {"type": "false"}},
            "saw": {"type": "workbench", "workbench": "saw"},
            "kiln": {"type": "workbench", "workbench": "kiln"},
            "site": {"type": "collection", "collection": "site", "not_pickable": true}
        },
        "workbench_skip_timers": {"minute": {"type": "default", "resource": "coin", "seconds": 60}},
        "workbench_recipes": {
            "planks": {"price": ["wood", 2], "reward_stack": ["plank", 3], "skip_timer": "minute"},
            "offcut": {"price": ["wood", 1], "reward_stack": ["plank", 1], "skip_timer": "minute"}
        },
        "workbenches": {
            "saw": {"type": "regular", "input_inventory": "slot", "output_inventory": "slot",
                    "recipes": {"planks": 60, "offcut": 10}},
            "kiln": {"type": "fuel", "input_inventory": "slot", "output_inventory": "slot",
                     "fuel_inventory": "slot", "fuel": {"peat": 100}, "recipes": {"planks": 60}}
        },
        "builder_collections": {
            "site": {"collections": {"wood": 10, "axe": 1},
                     "reward": {"type": "static_resource", "resource": "coin", "amount": 50}}
        }
    })";
};

}  // namespace game
