#pragma once

#include "inventory/progress/RecipeDescription.h"
#include "platform/base/Event.h"

namespace game {

/// Something done by id, to the player or to a character: the daily reward, washing, a shop purchase.
class ActionDescription : public ExchangeDescription {
 public:
    using ExchangeDescription::ExchangeDescription;

    void Make(IEntity* entity) const override {
        ExchangeDescription::Make(entity);
        Maked.Raise();
    }

    /// Raised when the action has been made. Mutable because design data is only reached as const.
    mutable Event<> Maked;
};

}  // namespace game
