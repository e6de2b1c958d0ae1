#pragma once

#include "design/Model.h"

#include <memory>
#include <string>

namespace game {

class IEntity;

/// A text of the design data that is worked out when it is needed, such as the name of a character.
class IText : public ITyped {
 public:
    using Creation = std::unique_ptr<IText>(const NodePtr& node);

    /// `entity`: the player where a character is named; some texts look at none.
    virtual std::string Value(const IEntity* entity) const = 0;
};

}  // namespace game
