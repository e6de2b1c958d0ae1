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

class ArgumentAmount : public Amount {
 public:
    explicit ArgumentAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _argument;
};

class TsNowAmount : public Amount {
 public:
    using Amount::Amount;
    double Generate(const IEntity* entity, const IArguments* arguments) const override;
};

/// The price of skipping a timer: its seconds divided by the period, rounded up.
class WorkbenchSkipPriceAmount : public Amount {
 public:
    explicit WorkbenchSkipPriceAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _secondsArgument;
    int32_t _period;
};

}  // namespace game
