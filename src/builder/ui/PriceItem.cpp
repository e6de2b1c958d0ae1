/*
 * Binds an icon and an amount label from the scene and fills them from one entry of a grade's
 * price. Read has to bind both handles before Show uses them. Show may be called again with
 * another grade or index, as it sets the visibility, icon, text and colour anew.
 */
#include "builder/ui/PriceItem.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "builder/model/GradeDescription.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/rules/InventoryPrices.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "world/player/Player.h"

namespace game {

void PriceItem::Read(Fields& fields) {
    fields.Need("icon", ResourseIcon);
    fields.Need("amount", ResourseAmount);
}

void PriceItem::Show(const GameManager& manager, const GradeDescription& grade, size_t index,
                     Color missingColor) {
    // The cast to a reference throws std::bad_cast when the grade has another kind of price.
    const StackCounts& stacks = dynamic_cast<const InventoryStacksPrice&>(grade.Price()).Stacks();
    CostPanel()->SetActive(index < stacks.size());
    // With two stacks, indexes 0 and 1 are shown and 2 stops here, which keeps stacks[index] in
    // range.
    if (index >= stacks.size()) return;
    const auto& [id, amount] = stacks[index];
    ResourseIcon->SetSprite(
        manager.LoadManager->GetSprite(manager.References().InventoryStackViews()[id].Sprite()));
    ResourseAmount->SetText(std::to_string(amount));
    const bool isCarried = manager.Player()->Character().Inventories().CheckStackAmount(id, amount);
    ResourseAmount->SetColor(isCarried ? Color{} : missingColor);
}

}  // namespace game
