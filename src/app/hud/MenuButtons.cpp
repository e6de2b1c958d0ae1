/*
 * Connects the HUD's menu buttons to the screens they open and keeps their badges and the
 * connection icon current. Init stores the manager and subscribes to clicks and, where a badge
 * needs it, to game events; the click handlers then open a dialog by its id or show the settings
 * overlay. The craft badge follows a resource that serves as a flag, while the store badge is a
 * sum that is recounted on each change. The store button also runs a routine that updates the
 * inbox items until Dispose.
 */
#include "app/hud/MenuButtons.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/settings/SettingsDialog.h"
#include "app/hud/HudHelpers.h"
#include "app/network/RequestManager.h"
#include "app/scenes/ISceneController.h"
#include "design/References.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxItem.h"
#include "inventory/progress/Research.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/IResource.h"
#include "rules/requirements/ResourceRequirements.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <utility>

namespace game {

void InventoryButtonController::Read(Fields& fields) { fields.Need("button", _button); }

void InventoryButtonController::Init(GameManager& manager, ISceneController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    _subscriptions.Add<&InventoryButtonController::OnButtonClick>(_button->Clicked, this);
}

void InventoryButtonController::OnButtonClick() { OpenScreen(*_manager, *_sceneController, "stats"); }

void CraftButtonContainer::Read(Fields& fields) {
    fields.Need("button", Button);
    fields.Need("badge", PointsGo);
    fields.Need("badgeLabel", PointsCountLabel);
}

void CraftButtonController::Init(GameManager& manager, ISceneController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    ResourceCollection& resources = manager.Player()->Resources();
    _researchPointsResource = &resources["research_points"];
    _subscriptions.Add<&CraftButtonController::OnLevelChanged>(
        resources.Get<ExperienceResource>("experience").LevelChanged, this);
    _subscriptions.Add<&CraftButtonController::OnButtonClick>(Container.Button->Clicked, this);
    Container.PointsCountLabel->SetText("!");
    // The flag is kept in the player's resources, so the badge is right from the start, before any
    // level change.
    Container.PointsGo->SetActive(_researchPointsResource->Amount() > 0);
}

void CraftButtonController::OnLevelChanged(ExperienceResource&, int oldIndex, int newIndex) {
    if (!IsRunning()) return;
    for (const auto& [id, research] : _manager->References().Researches()) {
        const auto* level = dynamic_cast<const LevelRequirement*>(&research->Requirement());
        // Indices start at 0 and levels at 1. Going from index 1 to 3 means levels 2 to 4, so
        // requirements of level 3 and 4 count as newly reached, including those passed in a jump
        // of several levels.
        if (!level || level->Level() <= oldIndex + 1 || level->Level() > newIndex + 1) continue;
        Container.PointsGo->SetActive(true);
        // One match is enough: the amount is set to 1 as a mark and does not count the new
        // researches.
        return _researchPointsResource->SetAmount(1);
    }
}

void CraftButtonController::OnButtonClick() {
    // Opening the screen counts as having seen the news, so the mark and the badge go together.
    if (_researchPointsResource->Amount() > 0) {
        Container.PointsGo->SetActive(false);
        _researchPointsResource->SetAmount(0);
    }
    OpenScreen(*_manager, *_sceneController, "craft");
}

void StoreButtonContainer::Read(Fields& fields) {
    fields.Need("button", Button);
    fields.Need("badge", NotificationGo);
    fields.Need("badgeLabel", NotificationLabel);
}

void StoreButtonController::Init(GameManager& manager, ISceneController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    _inbox = &manager.Player()->ShopInbox();
    _subscriptions.Add<&StoreButtonController::SetItemsCount>(_inbox->Changed, this);
    _subscriptions.Add<&StoreButtonController::OnButtonClick>(Container.Button->Clicked, this);
    SetItemsCount();
    StartUpdatingCoroutine();
}

// Clearing the inbox pointer also ends the loop in WaitUpdate and makes SetItemsCount leave out
// the inbox. Init has to run again before the button follows an inbox.
void StoreButtonController::Dispose() {
    _subscriptions.Clear();
    _updatingCoroutine.Stop();
    _inbox = nullptr;
}

void StoreButtonController::SetCategoriesNotifyCount(int count) {
    _shopCategoryMarkedPacksCount = count;
    SetItemsCount();
}

void StoreButtonController::OnButtonClick() { OpenScreen(*_manager, *_sceneController, "shop"); }

void StoreButtonController::SetItemsCount() {
    // The badge adds the inbox items to the marked packs of the shop's categories, and hides at a
    // sum of 0.
    const auto count = (_inbox ? std::ssize(_inbox->Items()) : 0) + _shopCategoryMarkedPacksCount;
    Container.NotificationGo->SetActive(count != 0);
    Container.NotificationLabel->SetText(std::to_string(count));
}

void StoreButtonController::StartUpdatingCoroutine() {
    // Stops an earlier routine first, so that no two loops update the same items.
    _updatingCoroutine.Stop();
    if (_inbox) _updatingCoroutine = StartRoutine(WaitUpdate());
}

Routine StoreButtonController::WaitUpdate() {
    // The first update runs at once and the others follow a second apart. The pointer is checked
    // again after each wait.
    while (_inbox) {
        UpdateItems();
        co_await Seconds{1};
    }
}

void StoreButtonController::UpdateItems() {
    const auto& items = _inbox->Items();
    // Goes by index because Update can shrink the list, which would break iterators. If the second
    // of three items removes itself, the size falls from 3 to 2, the index stays at 1, and the
    // former third item is updated next.
    for (size_t i = 0; i < items.size();) {
        const size_t count = items.size();
        items[i]->Update();
        if (items.size() >= count) ++i;  // an item that expired has removed itself
    }
}

void SettingsController::Read(Fields& fields) { fields.Need("button", _settingsButton); }

void SettingsController::Init(GameManager& manager) {
    _manager = &manager;
    _subscriptions.Add<&SettingsController::OnButtonClick>(_settingsButton->Clicked, this);
}

void SettingsController::OnButtonClick() {
    PlayClickSound(*_manager);
    _manager->ModelView.DialogsModel.OverlayDialogs()->SettingsDialog->Show();
}

void ConnectionController::Read(Fields& fields) { fields.Need("icon", _icon); }

void ConnectionController::OnFrame() {
    if (!_manager) return;
    const int count = _manager->RequestManager->CountFail();
    // The icon is touched only when the number of failed requests has changed since the last
    // frame; it shows while that number is above zero.
    if (std::exchange(_prevCount, count) != count) _icon->SetEnabled(count > 0);
}

}  // namespace game
