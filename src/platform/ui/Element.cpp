#include "platform/ui/Element.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void ElementComponent::OnCreate() {
    _rect = Object()->Find<RectTransform>();
    if (!_rect) _rect = Object()->Add<RectTransform>();
}

void ElementComponent::OnEnable() { MarkLayoutChanged(); }
void ElementComponent::OnDisable() { MarkLayoutChanged(); }

void ElementComponent::MarkChanged() const {
    if (_rect) _rect->MarkChanged();
}

void ElementComponent::MarkLayoutChanged() const {
    if (_rect) _rect->MarkLayoutChanged();
}

}  // namespace platform
