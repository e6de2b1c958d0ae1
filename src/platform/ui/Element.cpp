/*
 * Ties a UI component to the RectTransform of its object, registers it there through Attach, and
 * passes its dirty marks on.
 */
#include "platform/ui/Element.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void ElementComponent::OnCreate() { Attach(FindRect()->Components(), true); }

void ElementComponent::OnDestroy() {
    if (_rect) Attach(_rect->Components(), false);
}

RectTransform* ElementComponent::FindRect() const {
    _rect = Object()->Find<RectTransform>();
    // An object that is going away gets no new RectTransform, so this can return null and callers
    // on that path must check.
    if (!_rect && !Object()->IsGone()) _rect = Object()->Add<RectTransform>();
    return _rect;
}

void ElementComponent::OnEnable() { MarkLayoutDirty(); }
void ElementComponent::OnDisable() { MarkLayoutDirty(); }

void ElementComponent::MarkDirty() const {
    if (RectTransform* rect = GetRect()) rect->MarkDirty();
}

void ElementComponent::MarkLayoutDirty() const {
    if (RectTransform* rect = GetRect()) rect->MarkLayoutDirty();
}

}  // namespace platform
