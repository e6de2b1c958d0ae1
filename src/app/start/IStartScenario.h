#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/json/Json.h"

#include <optional>

namespace game {

class GameManager;

/// Replaces the local save at the start of a test run (`--save`). A reload of progress ignores it.
class IStartScenario {
 public:
    virtual ~IStartScenario() = default;
    /// The document to start from, given that of a new game.
    virtual NodePtr Save(const NodePtr& newGame) const = 0;
    /// Runs once the models are built.
    virtual void Prepare(GameManager& manager) const = 0;
    /// The first scene is the player's current location, even where a normal start would open the map.
    virtual bool StartsInLocation() const = 0;
    /// Where the player stands in the first location, instead of at its entrance. Answers once.
    virtual std::optional<Vector3> TakeStartPosition() const = 0;
};

}  // namespace game
