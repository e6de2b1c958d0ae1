/*
 * Ties a reaction to the click of the ISelectable on the same object. The base subscribes on
 * creation, and the derived classes play a clip or raise a template event.
 */
#include "ui/controls/SelectableDispatcher.h"

#include "platform/scene/Fields.h"

namespace game {

void SelectableDispatcher::OnCreate() {
    if (auto* selectable = Object()->Find<ISelectable>())
        selectable->Click().Add<&SelectableDispatcher::OnClick>(this);
}

void SelectableAnimation::Read(Fields& fields) {
    fields.Need("animation", _animation);
    fields.Need("clip", _clipName);
}

void SelectableAnimation::OnClick() {
    if (_animation) _animation->Play(_clipName);
}

void SelectableEvent::Read(Fields& fields) { fields.Call("clicked", _onClick); }

}  // namespace game
