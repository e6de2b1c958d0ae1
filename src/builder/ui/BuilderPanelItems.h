#pragma once

#include "platform/base/Selection.h"
#include "ui/ControllerBase.h"

namespace platform {
class Image;
class Label;
class Sprite;
}  // namespace platform

namespace game {

class GameManager;
class GradeDescription;
class IInventoryCell;
class PriceItem;
class StructureView;
enum class StructureType;

/// An entry of a builder panel, on the object with its Button and background. A click selects it.
class BuilderPanelItem : public ControllerBase {
 public:
    using CurrentItem = Selection<BuilderPanelItem*>;

    void Read(Fields& fields) override;
    void Dispose() override;

    /// What it builds.
    const StructureView& GradeView() const { return *_gradeView; }

 protected:
    void InitItem(GameManager& manager, CurrentItem& currentItem);
    /// Asked on a click.
    virtual bool CanSelect() { return true; }
    void ShowView(const StructureView& view, const std::string& sprite);

    GameManager* _manager = nullptr;
    CurrentItem* _currentItem = nullptr;
    const StructureView* _gradeView = nullptr;

 private:
    void OnClick();
    void UpdateBackground();

    Handle<Image> Icon, Background;
    Handle<Label> Name;
    const Sprite* ActiveSprite = nullptr;
    const Sprite* InactiveSprite = nullptr;
};

/// A foundation or wall at its first grade, with the first entry of its price.
class BuildPanelItemController final : public BuilderPanelItem {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, CurrentItem& currentItem, const GradeDescription& grade);

    game::StructureType StructureType() const;
    SceneObject* CostPanelGo() const;
    void UpdateState();

    /// A click while the player cannot pay. It leaves the selection, and with it the draft, as they are.
    Event<> TooExpensive;

 private:
    bool CanSelect() override;

    Handle<PriceItem> _price;
    const GradeDescription* _grade = nullptr;
};

/// Follows one cell of the player's inventories, and shows itself while that holds furniture.
class InventoryPanelItemController final : public BuilderPanelItem {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, CurrentItem& currentItem, IInventoryCell& cell);
    void Dispose() override;

    const IInventoryCell* Cell() const { return _cell.Get(); }
    bool IsEmpty() const { return _isEmpty; }

    /// It started (true) or stopped showing furniture.
    Event<bool> OnChange;

 private:
    void UpdateItem();

    Handle<Label> Count;
    Handle<IInventoryCell> _cell;
    bool _isEmpty = true;
};

}  // namespace game
