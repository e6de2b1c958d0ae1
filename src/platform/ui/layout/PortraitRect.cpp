/*
 * Switches an element between two placements when its canvas turns portrait or back.
 */
#include "platform/ui/layout/PortraitRect.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"

namespace platform {

void PortraitRect::Read(Fields& fields) {
    // Both start as the RectTransform's placement, so that component must be read first; fields
    // given here then override the portrait copy.
    _landscape = _portrait = Object()->Find<RectTransform>()->Placement();
    _portrait.Read(fields);
}

void PortraitRect::Apply() {
    auto* rect = Object()->Find<RectTransform>();
    const Canvas* canvas = rect->GetCanvas();
    // Writing only on a change keeps later adjustments to the rectangle until the next turn.
    if (!canvas || canvas->IsPortrait() == _isPortrait) return;
    _isPortrait = !_isPortrait;
    rect->SetPlacement(_isPortrait ? _portrait : _landscape);
}

}  // namespace platform
