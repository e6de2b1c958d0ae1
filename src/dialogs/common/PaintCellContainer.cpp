/*
 * Shows how much of each needed paint the player carries. ShowPaints reads the carried paint
 * stacks, then gives each cell below a list its icon and count; SetCount picks the colouring.
 */
#include "dialogs/common/PaintCellContainer.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "dialogs/common/Repeater.h"
#include "inventory/Inventories.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "world/player/Player.h"

namespace game {

void PaintCellContainer::Read(Fields& fields) {
    fields.Need("icon", Icon);
    fields.Need("countLabel", CountLabel);
}

void PaintCellContainer::SetCount(int count, int max) {
    // Exactly enough counts as enough: 5 of 5 uses the plain format, 4 of 5 the coloured one.
    CountLabel->SetText(FillText(count < max ? CountStr1 : CountStr2, count, max));
}

void PaintCellContainer::ShowPaints(const GameManager& manager, const SceneObject& list,
                                    const PaintList& paints) {
    // Fetched once, then searched for each shown cell.
    const auto carried = manager.Player()->Character().Inventories().GetStacks<IInventoryStack>("paint");
    const auto cells = ViewsBelow<PaintCellContainer>(list);
    const size_t shown = ClampToViews(paints.size(), cells.size(), "paints");
    for (size_t i = 0; i < cells.size(); ++i) {
        cells[i]->Object()->SetActive(i < shown);
        if (i >= shown) continue;
        const auto& [paintId, needed] = paints[i];
        int count = 0;
        // A paint may be spread over several stacks, so they are summed: stacks of 3 and 4 against
        // 10 needed show 7/10. A paint that is not carried shows 0.
        for (const IInventoryStack* stack : carried) count += stack->Id() == paintId ? stack->GetAmount() : 0;
        ShowItemIcon(manager, *cells[i]->Icon, paintId);
        cells[i]->SetCount(count, needed);
    }
}

}  // namespace game
