#pragma once

#include "platform/base/Selection.h"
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

/// Shared by the panel and its buttons.
struct BuildButtonsViewModel {
    Event<bool> OnHide;  ///< raising it hides the panel
    Selection<BuildButtonsType> ButtonsState;
    Selection<std::string> Tooltip;  ///< a term; empty hides the tooltip
};

/// The line above the build buttons: what the structure needs, or why an action was refused.
class BuilderTooltipController final : public Component {
 public:
    void Read(Fields& fields) override;
    void Show(std::string_view text);
    void Hide();

 private:
    Handle<Label> TooltipLabel;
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
