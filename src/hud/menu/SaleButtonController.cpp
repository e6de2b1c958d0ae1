/*
 * Fills a row of HUD buttons with the sales whose requirement holds, and runs each one's countdown
 * and dialog. A button gets its sale in Init, refreshes once per displayed second in OnFrame, and
 * ends through OnSaleComplete, whether the dialog reports a result or the requirement stops
 * holding. A null sale pointer marks a button as idle.
 */
#include "hud/menu/SaleButtonController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/HudHelpers.h"
#include "app/hud/TooltipController.h"
#include "app/loading/LoadManager.h"
#include "app/network/TsNow.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/IRequirement.h"
#include "rules/IResource.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopView.h"
#include "shop/ui/sale/SaleDialogController.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {

void SaleButtonContainer::Read(Fields& fields) {
    Root = fields.Object();
    fields.Need("button", Button);
    fields.Need("icon", Icon);
    fields.Need("time", TimeLabel);
}

void SaleButtonController::Init(GameManager& manager, const ShopView& sale, TooltipController* tooltip) {
    _manager = &manager;
    _sale = &sale;
    _tooltip = tooltip;
    // The end time is read once; a later change of the resource does not move the countdown.
    _durationTime = manager.Player()->Resources()[sale.DurationResourseId()].Amount();
    SetIcon(*Container.Icon, manager.LoadManager->GetSprite(sale.Image()));
    _subscriptions.Add<&SaleButtonController::OnButtonClick>(Container.Button->Clicked, this);
    Container.Root->SetActive(true);
}

void SaleButtonController::Dispose() {
    _subscriptions.Clear();
    _dialogSubscriptions.Clear();
    // This also stops OnFrame, which returns at once without a sale.
    _sale = nullptr;
}

void SaleButtonController::OnFrame() {
    if (!_sale) return;
    // Rounds up the time left: at 9.4 seconds trunc gives 9 and the label shows 10.
    const double seconds = std::trunc(_durationTime - _manager->TsNow().Now()) + 1;
    // The label and the requirement are handled only when the whole second changes, not on each
    // frame.
    if (std::exchange(_time, seconds) == seconds) return;
    Container.TimeLabel->SetText(TextHelper::ParsTimeDigits(std::max(seconds, 0.0), false));
    // Must stay last, since OnSaleComplete clears _sale.
    if (!_sale->RequirementActive().Check(_manager->Player())) OnSaleComplete(true);
}

void SaleButtonController::OnButtonClick() {
    SaleDialogController& dialog = *_manager->ModelView.DialogsModel.OverlayDialogs()->SaleDialog;
    // Leaving before the subscription keeps a repeated click from adding a second close handler.
    if (dialog.IsShow()) return;
    PlayClickSound(*_manager);
    // Held apart from _subscriptions, so that closing the dialog can drop this handler while the
    // button stays clickable.
    _dialogSubscriptions.Add<&SaleButtonController::OnSaleComplete>(dialog.OnSalesClose, this);
    dialog.Setup(*_sale, _tooltip.Get());
    dialog.Show();
}

void SaleButtonController::OnSaleComplete(bool result) {
    // Dropped for either result, as the next click subscribes again. A false result leaves the
    // button and its countdown running.
    _dialogSubscriptions.Clear();
    if (!result) return;
    Dispose();
    Container.Root->SetActive(false);
}

void SaleButtonsController::Read(Fields& fields) { fields.Need("buttons", SaleButtons); }

void SaleButtonsController::Init(GameManager& manager, TooltipController* tooltip) {
    auto button = SaleButtons.begin();
    for (const auto& [id, sale] : manager.References().SaleViews()) {
        // Sales take buttons in the order of iteration. With two buttons and three active sales
        // the third is not shown; buttons left over are not initialised.
        if (button == SaleButtons.end()) return;
        if (sale->RequirementActive().Check(manager.Player())) (*button++)->Init(manager, *sale, tooltip);
    }
}

void SaleButtonsController::Dispose() {
    for (const Handle<SaleButtonController>& button : SaleButtons) button->Dispose();
}

}  // namespace game
