#pragma once

#include "platform/base/Selection.h"
#include "platform/base/Vector.h"
#include "ui/ControllerBase.h"

#include <string>
#include <vector>

namespace platform {
class Label;
}

#include "builder/scene/BuilderController.h"

namespace game {

class BattleController;
class BuildButtonControllerBase;
class BuilderStructureControllerBase;
class FollowUi;
class GameManager;

struct BuildButtonsType {
    BuildButtons Type = BuildButtons::Build;
    Handle<BuilderStructureControllerBase> StructureController;
};

struct BuildButtonsTooltip {
    std::string Term;  ///< empty hides it
    bool IsRefusal = false;
};

/// Shared by the panel and its buttons.
struct BuildButtonsViewModel {
    Event<bool> OnHide;  ///< raising it hides the panel
    Selection<BuildButtonsType> ButtonsState;
    Selection<BuildButtonsTooltip> Tooltip;
};

/// The line above the build buttons: what the structure needs, or, in another colour, why a button refused.
/// Often that is the same text, and the colour is the answer to the press.
class BuilderTooltipController final : public Component {
 public:
    void Read(Fields& fields) override;
    void Show(std::string_view text, bool isRefusal);
    void Hide();

 private:
    Handle<Label> TooltipLabel;
    Color _hintColor, _refusalColor;
};

struct BuildButtonsContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootGo;
    Handle<game::FollowUi> FollowUi;
    Handle<BuilderTooltipController> Tooltip;
    std::vector<Handle<BuildButtonControllerBase>> Buttons;
};

/// The context buttons that float over the draft or the selected structure. Part of the location's HUD; the
/// BuilderController shows and hides it. Template: "builder/ui/BuildButtons".
class BuildButtonsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;

    void Show(BuilderStructureControllerBase& item, BuildButtons type);
    void Hide();

 private:
    void OnTooltipShow();

    BuildButtonsContainer Container;
    BuildButtonsViewModel _viewModel;
    BuilderController* _builder = nullptr;
};

}  // namespace game
