#pragma once

#include "design/Description.h"
#include "rules/IReward.h"

#include <utility>
#include <vector>

namespace game {

class IWorkbenchSkipTimerDescription;

/// What one period of production takes and gives: an entry of "workbench_recipes".
class IWorkbenchRecipeDescription : public Description {
 public:
    using Description::Description;

    /// Item id and amount, taken from the input.
    virtual const std::pair<std::string, int>& Price() const = 0;
    /// Item id and amount, put into the output; an empty id yields no stack.
    virtual const std::pair<std::string, int>& RewardStack() const = 0;
    /// Awarded to the workbench itself.
    virtual const IReward& Reward() const = 0;
    virtual const IWorkbenchSkipTimerDescription& SkipTimer() const = 0;
};

class WorkbenchRecipeDescription : public IWorkbenchRecipeDescription {
 public:
    WorkbenchRecipeDescription(const std::string& id, const NodePtr& node);

    const std::pair<std::string, int>& Price() const override { return _price; }
    const std::pair<std::string, int>& RewardStack() const override { return _rewardStack; }
    const IReward& Reward() const override { return *_reward; }
    const IWorkbenchSkipTimerDescription& SkipTimer() const override { return _skipTimer; }

 private:
    std::pair<std::string, int> _price;
    std::pair<std::string, int> _rewardStack;
    std::unique_ptr<const IReward> _reward;
    const IWorkbenchSkipTimerDescription& _skipTimer;
};

/// An entry of "workbenches". Its type also selects the class of the workbench.
class IWorkbenchDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IWorkbenchDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;

    virtual const std::string& InputInventory() const = 0;
    virtual const std::string& OutputInventory() const = 0;
    /// Recipe ids with their period in seconds, highest priority first.
    virtual const std::vector<std::pair<std::string, int>>& Recipes() const = 0;
};

class WorkbenchDescription : public IWorkbenchDescription {
 public:
    WorkbenchDescription(const std::string& id, const NodePtr& node);

    const std::string& InputInventory() const override { return _inputInventory; }
    const std::string& OutputInventory() const override { return _outputInventory; }
    const std::vector<std::pair<std::string, int>>& Recipes() const override { return _recipes; }

 private:
    std::string _inputInventory;
    std::string _outputInventory;
    std::vector<std::pair<std::string, int>> _recipes;
};

class FuelWorkbenchDescription : public WorkbenchDescription {
 public:
    FuelWorkbenchDescription(const std::string& id, const NodePtr& node);

    const std::string& FuelInventory() const { return _fuelInventory; }
    /// Item ids with the seconds that one of them burns.
    const std::vector<std::pair<std::string, int>>& Fuel() const { return _fuel; }

 private:
    std::string _fuelInventory;
    std::vector<std::pair<std::string, int>> _fuel;
};

}  // namespace game
