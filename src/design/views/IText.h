#pragma once

#include "design/Model.h"

#include <memory>
#include <string>

namespace game {

class IEntity;

/// A text of the design data that is computed on demand, such as a character's name.
class IText : public ITyped {
 public:
    using Creation = std::unique_ptr<IText>(const NodePtr& node);

    /// `entity`: the player, where a character is named; some kinds ignore it.
    virtual std::string Value(const IEntity* entity) const = 0;
};

}  // namespace game
