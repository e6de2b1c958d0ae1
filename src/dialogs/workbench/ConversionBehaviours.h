#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"
#include "platform/scene/Routine.h"

// What the workbench dialog does during one showing, by the kind of workbench.
namespace game {

class ConversionContainer;
class FuelWorkbench;
class GameManager;
class IInventoryCell;
class IWorkbench;
class InventoryViewModel;

/// Binds the cells, lets the workbench catch up ten times a second, shows its progress and runs the skip
/// buttons.
class ConversionBehaviourBase : public Tracked {
 public:
    ConversionBehaviourBase(GameManager& manager, game::InventoryViewModel& viewModel,
                            ConversionContainer& container, IWorkbench& workbench);
    virtual ~ConversionBehaviourBase() = default;

    virtual void Init();
    virtual void Dispose();

 protected:
    /// After every catch-up.
    virtual void OnUpdate() = 0;
    /// The workbench started or stopped.
    virtual void OnEnableCraft(bool working);

    GameManager& Manager;
    game::InventoryViewModel& InventoryViewModel;
    ConversionContainer& Container;
    Subscriptions _subscriptions;

 private:
    Routine UpdateRoutine();
    void UpdateUi();
    void OnWorkingChanged();
    /// The material changed.
    void OnMaterialChenge();
    /// The result changed.
    void OnResultChenge();
    void OnSkipClick();
    void OnSkipAllClick();

    IWorkbench& _workbench;
    RoutineHandle _updateRoutine;
};

/// The progress bar shows while the workbench works.
class ConversionRegularBehaviour final : public ConversionBehaviourBase {
 public:
    using ConversionBehaviourBase::ConversionBehaviourBase;

 private:
    void OnUpdate() override {}
    void OnEnableCraft(bool working) override;
};

/// Adds the fuel cell and gauge. The progress bar stays while a period waits for fuel.
class ConversionFuelBehaviour final : public ConversionBehaviourBase {
 public:
    ConversionFuelBehaviour(GameManager& manager, game::InventoryViewModel& viewModel,
                            ConversionContainer& container, FuelWorkbench& workbench);

    void Init() override;
    void Dispose() override;

 private:
    void OnUpdate() override;
    void UpdateFuelLabel();

    FuelWorkbench& _fuelWorkbench;
};

}  // namespace game
