#pragma once

#include "rules/IEntity.h"
#include "world/System.h"

#include <string>
#include <vector>

namespace game {

/// Wears down, every four seconds, what characters wear.
class UseDurabilitySystem : public RateSystem<IEntity> {
 public:
    /// `tags`: only what lies in equipment cells with one of these tags.
    explicit UseDurabilitySystem(std::vector<std::string> tags)
        : RateSystem("use_durability", 0.25f), _tags(std::move(tags)) {}

 private:
    void UpdateItem(IEntity& character, double deltaTime) override;

    std::vector<std::string> _tags;
};

}  // namespace game
