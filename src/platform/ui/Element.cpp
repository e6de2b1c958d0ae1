#include "platform/ui/Element.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void ElementComponent::OnCreate() { Join(FindRect()->Parts(), true); }

void ElementComponent::OnDestroy() {
    if (_rect) Join(_rect->Parts(), false);
}

RectTransform* ElementComponent::FindRect() const {
    _rect = Object()->Find<RectTransform>();
    if (!_rect && !Object()->IsGone()) _rect = Object()->Add<RectTransform>();
    return _rect;
}

void ElementComponent::OnEnable() { MarkLayoutChanged(); }
void ElementComponent::OnDisable() { MarkLayoutChanged(); }

void ElementComponent::MarkChanged() const {
    if (RectTransform* rect = GetRect()) rect->MarkChanged();
}

void ElementComponent::MarkLayoutChanged() const {
    if (RectTransform* rect = GetRect()) rect->MarkLayoutChanged();
}

}  // namespace platform
