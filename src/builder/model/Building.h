#pragma once

#include "design/RawNodeExtension.h"
#include "design/Saved.h"
#include "rules/Entity.h"

namespace game {

/// Base of foundations, walls and furniture. Its id is that of its description; its collection owns it.
class Building : public Entity, public ILiveModel {
 public:
    /// The cell on its own grid; for furniture, the origin of the footprint.
    int X() const { return _x; }
    int Y() const { return _y; }
    /// Raises no event: the grid does.
    void SetPosition(int x, int y) {
        _x = x;
        _y = y;
    }

    const LiveNode& Node() const override { return _rawData; }

 protected:
    Building(const std::string& id, const NodePtr& save)
        : Entity(id),
          _x(_rawData, "x", RawNodeExtension::GetInt(save, "x", 0)),
          _y(_rawData, "y", RawNodeExtension::GetInt(save, "y", 0)) {}

    LiveNode _rawData{3};

 private:
    Saved<int> _x;
    Saved<int> _y;
};

}  // namespace game
