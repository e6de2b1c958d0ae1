/*
 * Sets up a small game for inventory tests: type keys and design sections are registered, then a
 * design with a few stacks and inventories is opened. The static helpers build stacks and
 * containers from that design, so they need a constructed fixture. Content turns a container into
 * text, which lets a test compare all its cells at once.
 */
#pragma once

#include "inventory/Inventories.h"
#include "inventory/RegisterInventory.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/RuleTest.h"

namespace game {

/// A game with a few items and the inventories to put them into.
struct InventoryTest : RuleTest {
    InventoryTest() {
        // The type keys come before the data: a cell or a stack can be built only once the factory
        // knows its "type".
        FactoryManager::Init([](FactoryBuilder& factory) {
            RegisterRules(factory);
            RegisterInventory(factory);
        });
        RegisterInventory(design);
        design.Open(Node(R"({
            "inventory_stacks": {
                "wood": {"type": "limited", "max_amount": 20, "tags": ["fuel"]},
                "stone": {"type": "limited", "max_amount": 10},
                "axe": {"type": "durability", "max_durability": 100, "tags": ["weapon", "hatchet"]},
                "boots": {"type": "use_durability", "max_durability": 50, "dot": 2, "brokeable": false,
                          "tags": ["boots"]},
                "minigun": {"type": "overheat_durability", "max_durability": 100},
                "sack": {"type": "single"}
            },
            "inventories": {
                "chest": {"cells": {"a": {"type": "simple"}, "b": {"type": "simple"}, "c": {"type": "simple"}}},
                "belt": {"cells": {"0": {"type": "tag", "tag": "weapon"}, "1": {"type": "item", "item": "stone"}}},
                "feet": {"cells": {"0": {"type": "equip", "tag": "boots"}}},
                "shop": {"cells": {"0": {"type": "simple", "writable": false}, "1": {"type": "simple", "readable": false}}}
            }
        })"));
    }

    static NodePtr Node(std::string_view text) { return ParseJson(text).AsNode(); }

    // ChangeAmount takes a difference, so `amount` is added to what a stack built without a save
    // holds.
    static Owned<IInventoryStack> Stack(const std::string& id, int amount = 1) {
        auto stack = InventoryStack::Build(id);
        stack->ChangeAmount(amount);
        return stack;
    }
    /// A container of these inventories: Container("chest", "belt").
    template <class... Ids>
    static Owned<Inventories> Container(Ids... ids) {
        auto container = MakeOwned<Inventories>(nullptr, JsonNode::Make());
        // The fold runs from left to right, so Container("chest", "belt") gives the chest index 0
        // and the belt index 1.
        int index = 0;
        (container->AddInventory(Inventory::Build(nullptr, ids, index++)), ...);
        return container;
    }
    /// "wood 20, -, axe 1": what lies in the cells, in order.
    static std::string Content(const IInventories& inventories) {
        std::string content;
        for (const auto& part : inventories.InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                // The text is empty only before the first cell, since an empty cell also writes
                // "-".
                if (!content.empty()) content += ", ";
                content += cell->IsEmpty()
                               ? "-"
                               : cell->Stack()->Id() + " " + std::to_string(cell->Stack()->GetAmount());
            }
        }
        return content;
    }
};

}  // namespace game
