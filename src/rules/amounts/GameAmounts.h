#pragma once

#include "rules/amounts/Amount.h"

#include <cstdint>

namespace game {

class IResource;

// Numbers that are read from the game: the entity, the arguments, the clock.

class ResourceAmount : public Amount {
 public:
    explicit ResourceAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

    /// Its id.
    const std::string& Resource() const { return _resource; }
    IResource& GetResource(const IEntity* entity, const IArguments* arguments) const;

 private:
    std::string _resource;
};

}  // namespace game
