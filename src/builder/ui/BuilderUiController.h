#pragma once

#include "platform/base/Selection.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

#include <string>

namespace platform {
class Button;
class Image;
class Label;
class RectTransform;
class Sprite;
}  // namespace platform

namespace game {

class AlphaAnimation;
class BattleController;
class BuilderController;
class BuilderPanelControllerBase;
class GameManager;
class IInventoryCell;

/// A tab with its panel, on the object with its Button. Opening it decides what a tap in the scene can
/// select.
class BuilderUiTabControllerBase : public ControllerBase {
 public:
    using CurrentTab = Selection<BuilderUiTabControllerBase*>;

    void Read(Fields& fields) override;
    void Init(GameManager& manager, BuilderController& builderController, CurrentTab& currentTab,
              Selection<std::string>& notify);
    void Dispose() override;

    void SetActive(bool state);
    void Reset();
    void SelectItem(const IInventoryCell& cell);

 protected:
    explicit BuilderUiTabControllerBase(int structureCategory) : _structureCategory(structureCategory) {}

 private:
    void OnButtonClick();

    int _structureCategory;
    Handle<SceneObject> ActiveState, InactiveState;
    Handle<BuilderPanelControllerBase> PanelController;
    BuilderController* _builderController = nullptr;
    CurrentTab* _currentTab = nullptr;
};

class BuildTabController final : public BuilderUiTabControllerBase {
 public:
    BuildTabController() : BuilderUiTabControllerBase(0) {}
};

class InventoryTabController final : public BuilderUiTabControllerBase {
 public:
    InventoryTabController() : BuilderUiTabControllerBase(1) {}
};

/// Shows or hides the roofs while building. The choice lasts as long as the scene.
class RoofButtonController final : public Component, public PressHandler {
 public:
    void Read(Fields& fields) override;
    void Init(BuilderController& builderController) { _builderController = &builderController; }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

    void ChangeState();
    void UpdateState();

 private:
    Handle<Image> StateIcon;
    const Sprite* VisibleSprite = nullptr;
    const Sprite* InvisibleSprite = nullptr;
    BuilderController* _builderController = nullptr;
    bool _isVisible = false;
};

struct BuilderUiContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootGo;
    Handle<Button> CloseButton;
    Handle<BuilderUiTabControllerBase> BuildTab, InventoryTab;
    Handle<game::RoofButtonController> RoofButtonController;
    Handle<AlphaAnimation> NotifyAnimation;
    Handle<SceneObject> NotifyGo;
    Handle<Label> Notify;
    Handle<RectTransform> MenuPanel, Cathegories;  ///< the list and, above it, the row of category tabs
};

/// The panel that replaces the HUD in build mode. Template: "builder/ui/BuilderUi".
class BuilderUiController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;

    /// At home it opens on the build tab.
    void Enable(bool state);
    /// Opens the furniture tab and starts a draft of the piece in that cell.
    void SetEnableInventory(const IInventoryCell& cell);
    /// Clears the selection of the current panel. The notify line shows the reason, a term, if there is one.
    void Reset(std::string_view reason = {});
    /// The translated text of the notify line.
    const Selection<std::string>& Notify() const { return _notify; }
    /// Whether a screen point lies on the menu in the lower left corner, where a swipe scrolls instead of
    /// panning.
    bool IsInMenu(Vector2 screenPoint) const;

 private:
    using Tab = BuilderUiTabControllerBase;

    void OnTabSelected(const Tab::CurrentTab&, Tab* const& oldTab, Tab* const& newTab);
    void OnCloseClick();
    void OnNotify();

    BuilderUiContainer Container;
    Tab::CurrentTab _currentTab;
    Selection<std::string> _notify;
    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
};

}  // namespace game
