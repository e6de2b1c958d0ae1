/*
 * Reads a group's settings, marks the element dirty when its alpha changes, and decides whether a
 * control may be used.
 */
#include "platform/ui/elements/Group.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void Group::Read(Fields& fields) {
    fields.Get("alpha", _alpha);
    fields.Get("interactable", _interactable);
    fields.Get("hitTest", _hitTestable);
}

void Group::SetAlpha(float alpha) {
    // Clamping first means that 1.5 on an opaque group counts as no change.
    alpha = Clamp01(alpha);
    if (alpha == _alpha) return;
    _alpha = alpha;
    MarkDirty();
}

bool Group::AllowsInteraction(const RectTransform& element) {
    // Starts at the element itself, so its own group counts too.
    for (const RectTransform* rect = &element; rect; rect = rect->ParentRect()) {
        const Group* group = rect->Components().group;
        if (group && group->IsRunning() && !group->_interactable) return false;
    }
    return true;
}

}  // namespace platform
