#pragma once

#include "dialogs/grid/InventoryCellContainer.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/VisibleObjects.h"
#include "ui/ControllerBase.h"

#include <limits>
#include <memory>

namespace game {

class GameManager;
class IInventoryCell;
class IStackController;
class Inventories;
class InventoryViewModel;

/// The view of one inventory cell. It draws the cell's stack and reports taps, long presses and drags on the
/// view model; it never changes an inventory. It can be bound again after Dispose.
class InventoryCellController final : public ControllerBase,
                                      public PressHandler,
                                      public ClickHandler,
                                      public DragHandler,
                                      public DropHandler,
                                      public Aliased {
 public:
    InventoryCellController();
    ~InventoryCellController() override;

    void Read(Fields& fields) override { Container.Read(fields); }
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { CancelGestures(); }

    /// Binds the view and enters it into the view model's Slots. Ignored while it is bound.
    void Init(GameManager& manager, InventoryViewModel& viewModel, game::Inventories& inventories,
              IInventoryCell& cell, int inventoryIndex, int cellIndex);
    /// Init with the cell at those indexes, then SetActive(true).
    void Bind(GameManager& manager, InventoryViewModel& viewModel, game::Inventories& inventories,
              int inventoryIndex, int cellIndex);
    void Dispose() override;

    bool IsInitialized() const { return _viewModel != nullptr; }
    game::Inventories& Inventories() const { return *_inventories; }
    int InventoryIndex() const { return _inventoryIndex; }
    /// The index of the cell within its inventory.
    int InventoryCell() const { return _cellIndex; }
    IInventoryCell& Cell() const { return *_cell; }

    /// The id of its item, or "empty".
    std::string_view Alias() const override;

    /// An inactive view stays visible with the blocked background and ignores gestures.
    void SetActive(bool state);
    void SetSelect(bool state);
    /// False makes the cell look empty while its item is dragged.
    void SetEnabled(bool state);
    void ResetBackground();
    /// Lights the cell up while this item is dragged. Cells restricted to a tag or an item do so by
    /// themselves.
    void SetWantedItem(std::string itemId) { _wantedItem = std::move(itemId); }
    /// Clears the highlight.
    void ResetHithligth();
    void UpdateCell();

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnDrop(PointerEvent& event) override;

    InventoryCellContainer Container;

 private:
    bool AcceptsInput() const { return _active && IsInitialized(); }
    bool IsSelected() const;
    void OnAnyDragBegin();
    void DisposeStackView();
    void HideTooltip();
    void CancelGestures();

    // The view whose drag scrolls a list. While there is one, all views ignore taps, drops and item drags.
    static inline Handle<InventoryCellController> _scrolling;

    GameManager* _manager = nullptr;
    InventoryViewModel* _viewModel = nullptr;
    game::Inventories* _inventories = nullptr;
    IInventoryCell* _cell = nullptr;
    int _inventoryIndex = 0, _cellIndex = 0;
    std::unique_ptr<IStackController> _stackView;
    std::string _wantedItem;

    double _lastTapTime = std::numeric_limits<double>::lowest();
    float _pressTime = 0;  // seconds
    bool _pressed = false, _active = false, _highlighted = false, _scrollEnabled = false;
};

/// The icon that follows the pointer during an item drag.
class DragAndDropCellController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    /// Copies the icon of a cell view.
    void Init(const InventoryCellContainer& target);

    void SetActive(bool state) { Object()->SetActive(state); }
    void MoveTo(Vector2 screenPoint);

 private:
    Handle<RectTransform> _rect;
    Handle<Image> _icon;
};

}  // namespace game
