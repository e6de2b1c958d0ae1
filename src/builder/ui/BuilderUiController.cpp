/*
 * Runs the build mode screen: two tabs with their lists, the roof switch, the close button and a
 * notify line. A tab click only writes the tab into the shared _currentTab; OnTabSelected then
 * closes the old one and opens the new one, which refreshes its panel and sets the structure
 * category. Messages from the panels and from Reset meet in _notify, and OnNotify decides whether
 * they appear. Init has to come before Enable, as it gives the tabs and the roof button their
 * builder.
 */
#include "builder/ui/BuilderUiController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "builder/scene/BuilderController.h"
#include "builder/ui/BuilderPanels.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/tweens/AlphaAnimation.h"

namespace game {
void BuilderUiTabControllerBase::Read(Fields& fields) {
    fields.Need("activeState", ActiveState);
    fields.Need("inactiveState", InactiveState);
    fields.Need("panel", PanelController);
}

void BuilderUiTabControllerBase::Init(GameManager& manager, BuilderController& builderController,
                                      CurrentTab& currentTab, Selection<std::string>& notify) {
    _builderController = &builderController;
    _currentTab = &currentTab;
    _subscriptions.Add<&BuilderUiTabControllerBase::OnButtonClick>(Object()->Find<Button>()->Clicked, this);
    PanelController->Init(manager, builderController, notify);
}

void BuilderUiTabControllerBase::Dispose() {
    _subscriptions.Clear();
    PanelController->Dispose();
}

void BuilderUiTabControllerBase::OnButtonClick() {
    PlayClickSound(_builderController->Manager());
    // Without this check a tap on the open tab would close and reopen it, and its list would lose
    // the selection.
    if (_currentTab->Item() != this) _currentTab->SetItem(this);
}

void BuilderUiTabControllerBase::SetActive(bool state) {
    ActiveState->SetActive(state);
    InactiveState->SetActive(!state);
    PanelController->SetActive(state);
    // Only the opening tab sets a category, 0 for the build tab and 1 for the inventory tab; a
    // closing one leaves it alone.
    if (state) _builderController->ChangeStructureCategory(_structureCategory, true);
}

void BuilderUiTabControllerBase::Reset() { PanelController->ResetSelection(); }

void BuilderUiTabControllerBase::SelectItem(const IInventoryCell& cell) { PanelController->SetCell(cell); }

void RoofButtonController::Read(Fields& fields) {
    fields.Need("icon", StateIcon);
    fields.Need("visibleSprite", VisibleSprite);
    fields.Need("invisibleSprite", InvisibleSprite);
}

void RoofButtonController::OnPointerDown(PointerEvent&) { Object()->SetLocalScale(Vector3(0.9f)); }

void RoofButtonController::OnPointerUp(PointerEvent&) {
    // Restored before the check, so a button hidden during the press does not come back at 0.9 of
    // its size.
    Object()->SetLocalScale(Vector3(1));
    // Build mode may have ended under the finger, and roofs stay hidden outside it.
    if (Object()->IsActiveInHierarchy()) ChangeState();
}

void RoofButtonController::ChangeState() {
    // The flag starts as false, so the first tap shows the roofs and the second hides them.
    _isVisible = !_isVisible;
    UpdateState();
}

void RoofButtonController::UpdateState() {
    StateIcon->SetSprite(_isVisible ? VisibleSprite : InvisibleSprite);
    // Applies the stored choice without flipping it, which lets Enable call this on entry to bring
    // icon and scene into line.
    _builderController->ShowRoof(_isVisible);
}

void BuilderUiContainer::Read(Fields& fields) {
    fields.Need("root", RootGo);
    fields.Need("closeButton", CloseButton);
    fields.Need("buildTab", BuildTab);
    fields.Need("inventoryTab", InventoryTab);
    fields.Need("roofButton", RoofButtonController);
    fields.Need("notifyAnimation", NotifyAnimation);
    fields.Need("notifyRoot", NotifyGo);
    fields.Need("notify", Notify);
    fields.Need("menuPanel", MenuPanel);
    fields.Need("categories", Cathegories);
}

void BuilderUiController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    BuilderController& builder = BuilderController::Of(battleController);
    // Both tabs work on the same two selections, which are members here, so this controller must
    // outlive their use of them.
    Container.BuildTab->Init(manager, builder, _currentTab, _notify);
    Container.InventoryTab->Init(manager, builder, _currentTab, _notify);
    Container.RoofButtonController->Init(builder);
    _subscriptions.Add<&BuilderUiController::OnCloseClick>(Container.CloseButton->Clicked, this);
    _subscriptions.Add<&BuilderUiController::OnTabSelected>(_currentTab.Selected, this);
    _subscriptions.Add<&BuilderUiController::OnNotify>(_notify.Selected, this);
}

void BuilderUiController::Dispose() {
    // Dropped first, so that nothing the tabs set off while they are disposed comes back to this
    // controller.
    _subscriptions.Clear();
    Container.NotifyAnimation->Stop();
    Container.BuildTab->Dispose();
    Container.InventoryTab->Dispose();
}

void BuilderUiController::Enable(bool state) {
    Container.RootGo->SetActive(state);
    // Away from home only the root is switched; tabs, roofs and the notify line are left as they
    // are.
    if (!_battleController->IsHome()) return;
    // Goes past the roof button on purpose: its flag keeps the player's choice, and the next
    // Enable(true) applies it again.
    if (!state) return BuilderController::Of(*_battleController).ShowRoof(false);
    Container.NotifyAnimation->Stop();
    // Hides the line wherever the stopped animation left it, so an old message does not greet the
    // player.
    Container.NotifyAnimation->CanvasGroup->SetAlpha(0);
    // Also needed when the build tab is already current, since setting it again reopens it and
    // brings its prices up to date.
    _currentTab.SetItem(Container.BuildTab.Get());
    Container.RoofButtonController->UpdateState();
}

void BuilderUiController::SetEnableInventory(const IInventoryCell& cell) {
    // The tab has to open first: that fills its entries from the cells, and SelectItem searches
    // those entries.
    _currentTab.SetItem(Container.InventoryTab.Get());
    Container.InventoryTab->SelectItem(cell);
}

void BuilderUiController::Reset(std::string_view reason) {
    // There is no current tab until one has been set, so Reset may be called before the first
    // Enable.
    if (Tab* tab = _currentTab.Item()) tab->Reset();
    if (!reason.empty()) _notify.SetItem(Localisation::Instance().Translate(reason));
}

bool BuilderUiController::IsInMenu(Vector2 screenPoint) const {
    const Vector2 menu = Container.MenuPanel->Size();
    const Rect deadZone{0, 0, menu.x, menu.y + Container.Cathegories->Size().y};
    // The point is converted to canvas units before the test. With a menu of 400 by 300, a
    // category row 50 high and a scale factor of 2, the point (600, 600) becomes (300, 300) and
    // lies inside the 400 by 350 zone.
    return deadZone.Contains(screenPoint / Container.MenuPanel->GetCanvas()->ScaleFactor());
}

/// Selecting the current tab again switches it off and on, which refreshes it.
void BuilderUiController::OnTabSelected(const Tab::CurrentTab&, Tab* const& oldTab, Tab* const& newTab) {
    // Closing comes first, so a tab that is both old and new ends up open; the reverse order would
    // leave it closed.
    if (oldTab) oldTab->SetActive(false);
    if (newTab) newTab->SetActive(true);
}

void BuilderUiController::OnCloseClick() {
    PlayClickSound(*_manager);
    _battleController->BattleUiModelView.UiSelection.SetItem(UiState::Main);
    _battleController->BuilderController->ChangeBuilderMode(false);
}

void BuilderUiController::OnNotify() {
    // Such a message is dropped, not queued. So a panel can pass on its placement hint after every
    // choice, and it shows only if no draft came of it.
    if (BuilderController::Of(*_battleController).HasDraft() || Container.NotifyAnimation->IsPlaying())
        return;
    Container.NotifyAnimation->Play();
    Container.Notify->SetText(_notify.Item());
}

}  // namespace game
