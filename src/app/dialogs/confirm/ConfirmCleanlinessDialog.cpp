/*
 * Fills in a confirmation dialog for an action that is paid for with items. SetAmount compares
 * what the character owns with what the price asks, writes both numbers and enables the confirm
 * button to match. The derived dialog adds an icon and translated texts around the same
 * calculation, and needs Init first because it uses the manager.
 */
#include "app/dialogs/confirm/ConfirmCleanlinessDialog.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "inventory/Inventories.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/rules/InventoryPrices.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"

namespace game {

void ConfirmCleanlinessDialog::Read(Fields& fields) {
    YesNowNotifyDialog::Read(fields);
    fields.Need("progressText", ProgressText);
}

void ConfirmCleanlinessDialog::SetAmount(const CharacterModel& character,
                                         const ActionDescription& actionDescription,
                                         const std::string& stackId) {
    // The cast gives null for a price of another kind, and the next line turns that into an
    // exception.
    const auto* price = dynamic_cast<const InventoryStacksPrice*>(&actionDescription.Price());
    if (!price) throw std::invalid_argument("the action \"" + actionDescription.Id() + "\" costs no items");
    // Equipped items count too: one in the inventories and one equipped make 2.
    const int owned = character.Inventories().StackAmount(stackId) + character.Equip().StackAmount(stackId);
    int needed = 0;
    // Entries for other items add nothing, and several entries for stackId are summed. If the
    // price does not list stackId, needed stays 0 and confirming is allowed.
    for (const auto& [id, amount] : price->Stacks()) needed += id == stackId ? amount : 0;
    // Owning 2 of 3 shows "2/3" with the 2 in the NotEnoughStr colour and disables the button;
    // owning 3 of 3 enables it.
    ProgressText->SetText(FillText(owned < needed ? NotEnoughStr : EnoughStr, owned, needed));
    ConfirmButton->SetInteractable(owned >= needed);
}

// Switches the button's whole object on or off, unlike SetAmount, which only changes whether it
// can be pressed.
void ConfirmCleanlinessDialog::ShowConfirmButton(bool show) { ConfirmButton->Object()->SetActive(show); }

void SupplyTerminalDialog::Read(Fields& fields) {
    ConfirmCleanlinessDialog::Read(fields);
    fields.Need("icon", ResourseIcon);
    fields.Need("title", Title);
    fields.Need("text1", Text1);
    fields.Need("text2", Text2);
}

void SupplyTerminalDialog::SetAmount(const CharacterModel& character,
                                     const ActionDescription& actionDescription, const std::string& stackId) {
    ShowItemIcon(Manager(), *ResourseIcon, stackId);
    ConfirmCleanlinessDialog::SetAmount(character, actionDescription, stackId);
    // The texts are looked up by the action's id, while the icon above goes by the item's.
    const NodePtr& params = Manager().References().ContentViews()[actionDescription.Id()].ParamsNode();
    const auto translate = [&](std::string_view key) {
        const std::string term = RawNodeExtension::GetTerm(params, key);
        // A missing term leaves the label empty and is not passed on for translation.
        return term.empty() ? term : TextHelper::Translate(term);
    };
    Title->SetText(translate("title"));
    Text1->SetText(translate("description_1"));
    Text2->SetText(translate("description_2"));
}

}  // namespace game
