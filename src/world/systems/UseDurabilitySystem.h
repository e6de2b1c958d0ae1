#pragma once

#include "rules/IEntity.h"
#include "world/System.h"

#include <string>
#include <vector>

namespace game {

/// Lowers the durability of equipped use-durability items every four seconds.
class UseDurabilitySystem : public RateSystem<IEntity> {
 public:
    /// `tags`: the equipment cells that are affected.
    explicit UseDurabilitySystem(std::vector<std::string> tags)
        : RateSystem("use_durability", 0.25f), _tags(std::move(tags)) {}

 private:
    void UpdateItem(IEntity& character, double deltaTime) override;

    std::vector<std::string> _tags;
};

}  // namespace game
