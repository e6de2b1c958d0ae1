/*
 * Requests the tooltip on pointer down, with the texts translated at that moment, and hides it on
 * pointer up.
 */
#include "dialogs/common/ItemTooltipSource.h"

#include "inventory/views/InventoryStackViews.h"
#include "ui/TextHelper.h"

namespace game {

void ItemTooltipSource::InitTooltip(TooltipChannel& channel, float height) {
    _channel = &channel;
    _height = height;
}

void ItemTooltipSource::OnPointerDown(PointerEvent&) {
    // Silent until both InitTooltip and SetTooltipItem have supplied their part, and again after
    // Dispose.
    if (!_channel || !_item) return;
    _channel->SetItem(TooltipParams{Object()->Position(), Vector3(0, _height, 0),
                                    TextHelper::Translate(_item->Name()),
                                    TextHelper::Translate(_item->Description())});
}

void ItemTooltipSource::OnPointerUp(PointerEvent&) {
    if (_channel) _channel->SetItem(std::nullopt);
}

}  // namespace game
