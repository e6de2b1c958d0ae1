#pragma once

#include "builder/ui/BuildButtonsController.h"
#include "builder/ui/PriceItem.h"
#include "platform/base/Vector.h"

namespace game {

class BuilderController;
class ConfirmDeleteDialog;
class StructureView;

/// One context button, on the object with its Button. It shows itself in its states, turns a click into calls
/// on the BuilderController, and reports a refusal through the tooltip.
class BuildButtonControllerBase : public ControllerBase {
 public:
    void Init(GameManager& manager, BuilderController& builderController, BuildButtonsViewModel& viewModel);

 protected:
    explicit BuildButtonControllerBase(std::vector<BuildButtons> states) : CompareStates(std::move(states)) {}

    virtual bool Check() const { return true; }
    /// It was shown for a structure.
    virtual void OnAttach() {}
    virtual void OnButtonClick() = 0;

    BuildButtons State() const { return _viewModel->ButtonsState.Item().Type; }
    /// The draft or the selected structure. Many calls on the builder replace it, so do not keep it across
    /// them.
    BuilderStructureControllerBase& Structure() const;
    /// Shows why the button refused.
    void ShowTooltip(const std::string& term) { _viewModel->Tooltip.SetItem({term, true}); }
    /// The same with a click.
    void Refuse(const std::string& term);
    void PlayClick() const;
    void PlayRandomSound(const std::vector<std::string>& sounds) const;
    /// Clears the selection of the builder's panel; see BuilderUiController::Reset.
    void ResetPanel(std::string_view reason = {}) const;

    GameManager* _manager = nullptr;
    BuilderController* _builder = nullptr;

 private:
    void OnButtonsSelected() { UpdateState(); }
    void UpdateState();
    void ButtonClick();

    std::vector<BuildButtons> CompareStates;
    BuildButtonsViewModel* _viewModel = nullptr;
};

/// Confirms a draft. Where the draft may not stand it is faded, and pressing it says why.
class OkBuildButton final : public BuildButtonControllerBase {
 public:
    OkBuildButton()
        : BuildButtonControllerBase({BuildButtons::Build, BuildButtons::ItemPlace, BuildButtons::ItemMove}) {}

 private:
    void OnAttach() override;
    void OnButtonClick() override;
    void Build(const StructureView& view);
    void Place(const StructureView& view, int rotationIndex);
    void Move(const StructureView& view, int rotationIndex);
};

class CancelBuildButton final : public BuildButtonControllerBase {
 public:
    CancelBuildButton()
        : BuildButtonControllerBase({BuildButtons::Build, BuildButtons::ItemPlace, BuildButtons::ItemMove}) {}

 private:
    void OnButtonClick() override;
};

class RotateBuildButton final : public BuildButtonControllerBase {
 public:
    RotateBuildButton()
        : BuildButtonControllerBase(
              {BuildButtons::ItemPlace, BuildButtons::ItemEdit, BuildButtons::ItemMove}) {}

 private:
    void OnButtonClick() override;
};

/// Starts moving a piece.
class ReplaceBuildButton final : public BuildButtonControllerBase {
 public:
    ReplaceBuildButton() : BuildButtonControllerBase({BuildButtons::ItemEdit}) {}

 private:
    void OnButtonClick() override;
};

class PickUpBuildButton final : public BuildButtonControllerBase {
 public:
    PickUpBuildButton() : BuildButtonControllerBase({BuildButtons::ItemEdit}) {}

 private:
    void OnButtonClick() override;
};

class DestroyBuildButton final : public BuildButtonControllerBase {
 public:
    DestroyBuildButton() : BuildButtonControllerBase({BuildButtons::BuildingEdit}) {}
    void Dispose() override;

 private:
    void OnButtonClick() override;
    void OnClose(bool confirmed);
    bool TryDestroy(bool checkOnly);

    Handle<BuilderStructureControllerBase> _askedAbout;
    Subscriptions _dialogSubscription;
};

/// Shows the price of the next grade.
class UpgradeBuildButton final : public BuildButtonControllerBase {
 public:
    UpgradeBuildButton() : BuildButtonControllerBase({BuildButtons::BuildingEdit}) {}
    void Read(Fields& fields) override;

 private:
    bool Check() const override;
    void OnAttach() override;
    void OnButtonClick() override;

    Handle<Image> Icon;
    Color ActiveColor, InActiveColor;
    std::vector<Handle<PriceItem>> PriceItems;
};

/// Repair. Walls heal by themselves when a location loads, so it never shows.
class FixBuildButton final : public BuildButtonControllerBase {
 public:
    FixBuildButton() : BuildButtonControllerBase({BuildButtons::BuildingEdit}) {}

 private:
    bool Check() const override { return false; }
    void OnButtonClick() override { PlayClick(); }
};

}  // namespace game
