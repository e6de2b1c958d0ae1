#pragma once

#include "design/Model.h"
#include "platform/base/Vector.h"

#include <memory>
#include <string>

namespace game {

class IEntity;

/// Where a location event places a character that it spawns. Each call draws a fresh point.
class ILocationSpawnPosition : public ITyped {
 public:
    using Creation = std::unique_ptr<ILocationSpawnPosition>(const NodePtr& node);

    virtual Vector3 Generate(const IEntity& player, const IEntity& location) const = 0;
};

}  // namespace game
