/*
 * Turns a design entry into live cells: each designed cell is built by the factory from its
 * "type", given its own piece of the save, and embedded in the node that is saved. The loop walks
 * the design and not the save, so the design decides which cells exist. Later changes travel
 * upwards, from a cell to the inventory's own Changed.
 */
#include "inventory/Inventory.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"

namespace game {

Inventory::Inventory(IEntity* character, const std::string& id, int index, const NodePtr& design,
                     const NodePtr& save)
    : _id(id), _index(index) {
    const NodePtr designs = Raw::GetNode(design, "cells");
    // Optional, unlike the design's "cells": a new inventory is built from an empty save node.
    const NodePtr saves = Raw::TryGetNode(save, "cells");
    LiveNode cells(designs->Size());
    for (const JsonEntry& entry : *designs) {
        const std::string cellId(entry.Key());
        const NodePtr cellDesign = Raw::GetNode(designs, cellId);
        auto cell = AtPlace("cell " + cellId, [&] {
            return FactoryManager::Factory().Build<IInventoryCell>(Raw::GetString(cellDesign, "type", ""),
                                                                   character, cellId, index, cellDesign,
                                                                   Raw::TryGetNode(saves, cellId));
        });
        cell->Changed.Add<&Inventory::OnCellChanged>(this);
        // The cell must be embedded before the move below, which leaves `cell` null.
        cells.Embed(cellId, *cell);
        _cells.push_back(std::move(cell));
    }
    const NodePtr inventory = JsonNode::Make(1);
    inventory->Set("cells", cells);
    _node.Set("id", _id);
    _node.Set("inventory", inventory);
}

Owned<Inventory> Inventory::Build(IEntity* character, const std::string& id, int index, const NodePtr& save) {
    const NodePtr designs = GameContext::Current().Design().GetNode("inventories");
    return AtPlace("inventories: " + id, [&] {
        return MakeOwned<Inventory>(character, id, index, Raw::GetNode(designs, id), save);
    });
}

}  // namespace game
