#pragma once

#include "design/Model.h"
#include "inventory/IInventoryCell.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

/// One part of a container, such as a character's pockets or backpack. Its cells are listed in the section
/// "inventories". Owned by the container.
class Inventory : public Tracked, public IIdentified, public ILiveModel {
 public:
    /// Cells that were saved and that the design data no longer has are dropped, new ones are empty.
    Inventory(IEntity* character, const std::string& id, int index, const NodePtr& design,
              const NodePtr& save);
    /// From its entry of "inventories"; throws for an unknown id.
    static Owned<Inventory> Build(IEntity* character, const std::string& id, int index,
                                  const NodePtr& save = JsonNode::Make());

    const std::string& Id() const override { return _id; }
    /// Its index in the container when it was built; not updated by removals.
    int Index() const { return _index; }
    int Size() const { return static_cast<int>(_cells.size()); }
    const std::vector<std::unique_ptr<IInventoryCell>>& Cells() const { return _cells; }
    /// {"id", "inventory": {"cells": {id: the save node of the cell}}}
    const LiveNode& Node() const override { return _node; }

    /// One of its cells changed.
    Event<Inventory&> Changed;

 private:
    void OnCellChanged(IInventoryCell&) { Changed.Raise(*this); }

    std::string _id;
    int _index;
    std::vector<std::unique_ptr<IInventoryCell>> _cells;
    LiveNode _node{2};
};

}  // namespace game
