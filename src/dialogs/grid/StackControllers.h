#pragma once

#include "dialogs/grid/InventoryCellContainer.h"
#include "platform/base/Subscriptions.h"

#include <memory>

// The views of a stack inside a cell view, built by the factory under the stack's type key.
namespace game {

class DurabilityInventoryStack;
class GameManager;
class IInventoryStack;
class InventoryStackView;
class InventoryViewModel;
class LimitedInvetoryStack;
class SingleInventoryStack;

class IStackController {
 public:
    using Creation = std::unique_ptr<IStackController>(GameManager& manager, InventoryViewModel& viewModel,
                                                       const InventoryCellContainer& container,
                                                       IInventoryStack& stack);
    virtual ~IStackController() = default;

    virtual const Sprite* BackgroundSprite() const = 0;
    virtual void Init() = 0;
    /// False makes the cell look empty while its item is dragged.
    virtual void SetEnabled(bool state) = 0;
    virtual void Dispose() = 0;
};

/// Shows the icon. T is the class of the stack.
template <class T>
class StackControllerBase : public IStackController {
 public:
    StackControllerBase(GameManager& manager, InventoryViewModel& viewModel,
                        const InventoryCellContainer& container, IInventoryStack& stack);

    const Sprite* BackgroundSprite() const override;
    void Init() override;
    void SetEnabled(bool state) override;
    void Dispose() override;

 protected:
    void ReportChange();

    GameManager& Manager;
    game::InventoryViewModel& InventoryViewModel;
    const InventoryCellContainer& Container;
    T& Stack;
    const game::InventoryStackView& InventoryStackView;
    Subscriptions _subscriptions;

 private:
    void ShowIcon(bool state);

    const Sprite* _sprite = nullptr;
    Color _defaultColor;  // of the placeholder; the item has the same at full alpha
};

class SingleStackController final : public StackControllerBase<SingleInventoryStack> {
 public:
    using StackControllerBase::StackControllerBase;
};

/// Icon and amount.
class LimitedStackController final : public StackControllerBase<LimitedInvetoryStack> {
 public:
    using StackControllerBase::StackControllerBase;

    void Init() override;
    void SetEnabled(bool state) override;
    void Dispose() override;

 private:
    void OnAmountChanged();
    void UpdateAmountLabel();

    bool _enabled = true;
};

/// Icon and durability bar.
class DurabilityStackController : public StackControllerBase<DurabilityInventoryStack> {
 public:
    using StackControllerBase::StackControllerBase;

    void Init() override;
    void SetEnabled(bool state) override;
    void Dispose() override;

 private:
    void ShowBar(bool state);
    void UpdateBar();
};

class OverheatStackController final : public DurabilityStackController {
 public:
    using DurabilityStackController::DurabilityStackController;
};

}  // namespace game
