#pragma once

#include "builder/model/workbench/IWorkbench.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/Saved.h"
#include "inventory/Inventories.h"

namespace game {

/// Recipe choice, production and skipping, shared by both kinds. A kind decides how elapsed time becomes
/// progress.
class Workbench : public IWorkbench {
 public:
    Workbench(const std::string& id, const IWorkbenchDescription& description, const ITsNow& tsNow,
              const NodePtr& save);

    const IWorkbenchDescription& Description() const override { return _description; }
    Inventories& InputInventories() const override { return *_inputInventories; }
    Inventories& OutputInventories() const override { return *_outputInventories; }
    bool IsEmpty() const override;
    bool HasInventories() const override;

    const IWorkbenchRecipeDescription* Recipe() const override { return _recipe; }
    bool Working() const override { return _isWorking; }
    double LastUpdateTs() const override { return _lastUpdateTs; }
    double Progress() const override { return _progress; }
    double InverseProgress() const override { return _recipe ? _period - _progress : 0; }
    double ClampProgress() const override { return _recipe ? _progress / _period : 0; }

    void Init() override;
    void Update() override;
    void Attach() override;
    void Detach() override;

    int SkipPriceAmount(const IEntity* player) const override;
    bool CheckSkip(const IEntity* player) override;
    void Skip(IEntity* player) override;
    int SkipAllCount() const;
    int SkipAllPriceAmount(const IEntity* player) const override;
    bool CheckSkipAll(const IEntity* player) override;
    void SkipAll(IEntity* player) override;

    const LiveNode& Node() const override { return _rawData; }

 protected:
    /// The production step for the seconds since the last update; negative when the clock was set back.
    virtual void InnerUpdate(double elapsed) = 0;
    virtual bool CheckStartWork() const { return CheckRecipe() && !_isWorking; }

    /// Loads inventories, saves them under the same key, and follows them while attached.
    Owned<Inventories> LoadInventories(const NodePtr& save, std::string_view key);
    /// There is a recipe, and the output has room for one period of it.
    bool CheckRecipe() const { return _recipe && CheckRewardFreeSpace(); }
    /// Produces the periods that these seconds complete. Those that cannot be paid are lost.
    void MoveProgress(double seconds);
    /// Drops the recipe and its progress.
    void Clear();
    /// Does nothing unless it is working.
    void StopWork();
    void CallInventoriesChanged() { Call(InventoriesChanged); }

    LiveNode _rawData{9};

 private:
    void OnInventoryChange(Inventories&) { Update(); }
    void OnInventoryChanged(Inventories&);
    void CallStarted() { Call(Started); }
    void CallStoped() { Call(Stoped); }
    /// Raises the event, then Changed.
    void Call(const Event<IWorkbench&>& event);
    /// Runs a step that changes the inventories, detached and shielded from nested updates.
    template <class Step>
    void RunDetached(Step step);

    void UpdateRecipe();
    /// An id that this workbench does not run means no recipe.
    void SetRecipe(const std::string& id);
    void StartWork();
    bool CheckRewardFreeSpace() const;
    /// How many periods of the recipe the input pays for.
    int PayablePeriods(const IWorkbenchRecipeDescription& recipe) const;
    bool CheckRecipePrice(const IWorkbenchRecipeDescription& recipe) const {
        return PayablePeriods(recipe) > 0;
    }
    /// The whole periods in the progress that the input pays for.
    int CalculatePeriods() const;
    /// Null for a recipe that yields no stack.
    Owned<IInventoryStack> GetRecipeRewardStack() const;
    /// Pays and produces one period, for elapsed time as for a skip.
    void ProducePeriod();
    void PayPrice();
    void AwardRecipe();

    double SkipPrice(int periods) const;
    void SkipPeriods(IEntity* player, int periods);

    const IWorkbenchDescription& _description;
    const ITsNow& _tsNow;
    std::vector<Inventories*> _followed;
    Owned<Inventories> _inputInventories;
    Owned<Inventories> _outputInventories;
    Saved<double> _lastUpdateTs;
    Saved<double> _progress;
    Saved<std::string> _recipeId;
    Saved<bool> _isWorking;
    const IWorkbenchRecipeDescription* _recipe = nullptr;
    int _period = 0;  // of the recipe, in seconds
    bool _isAttached = false;
    bool _isProducing = false;
};

class RegularWorkbench : public Workbench {
 public:
    using Workbench::Workbench;

 private:
    void InnerUpdate(double elapsed) override { CheckRecipe() ? MoveProgress(elapsed) : Clear(); }
};

}  // namespace game
