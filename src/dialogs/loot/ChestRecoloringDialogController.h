#pragma once

#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "platform/base/Selection.h"

#include <memory>

namespace platform {
class Image;
}

namespace game {

class ChestPaintViews;
class ContainerFurnitureBuilding;

/// A colour swatch. A tap writes it into the dialog's selection.
class ChestColorButton final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(const std::string& id, const ChestPaintViews& colors, Selection<ChestColorButton*>& selection);

    const std::string& Id() const { return _id; }
    void SetSelected(bool state);

 private:
    void OnClick() { _selection->SetItem(this); }

    Handle<platform::Button> Button;
    Handle<Image> ButtonBack, ButtonHighlight;
    std::string _id;
    Selection<ChestColorButton*>* _selection = nullptr;
};

/// Repaints a chest. The chest's design gives the colours and their prices; the content view "chest_colors"
/// gives their swatches and the paints that are displayed as the cost.
class ChestRecoloringDialogController final : public YesNowNotifyDialog {
 public:
    ChestRecoloringDialogController();
    ~ChestRecoloringDialogController() override;

    void Read(Fields& fields) override;
    void Dispose() override;
    /// Before every Show.
    void Setup(ContainerFurnitureBuilding& chest);

 private:
    using ColorSelection = Selection<ChestColorButton*>;

    void OnConfirmButtonClick() override;
    void OnHide() override;
    void OnColorSelected(const ColorSelection&, ChestColorButton* const& old,
                         ChestColorButton* const& button);

    Handle<SceneObject> Colors, PricePaintList;  // the parents of the swatches and of the paint cells
    Handle<Label> NotifyLabel;                   // "this is the current colour"
    Handle<SceneObject> CostRoot;

    Handle<ContainerFurnitureBuilding> _chest;
    std::unique_ptr<const ChestPaintViews> _chestColors;
    std::unique_ptr<ColorSelection> _colorSelection;
    std::string _colorId;  // chosen for buying
};

}  // namespace game
