/*
 * Controls when layouts run and rebuild, and fades a scrollbar according to the list's velocity.
 */
#include "ui/controls/LayoutControls.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"

namespace game {

void LayoutControl::Read(Fields& fields) { fields.Need("layouts", _layouts); }

void LayoutControl::SetLayoutEnable(bool state) {
    for (const Handle<Layout>& layout : _layouts) layout->SetEnabled(state);
}

void LayoutControl::ForceRebuild() {
    if (!_layouts.empty()) RebuildLayout(*_layouts[0]->GetRect());
}

void LayoutForceRebuild::OnEnable() {
    // Dropping a pending rebuild first means that enabling twice within a frame still leads to one
    // rebuild.
    StopRoutine();
    _rebuild = StartRoutine(Rebuild());
}

Routine LayoutForceRebuild::Rebuild() {
    // Waiting lets changes made later in the same frame count in the rebuild.
    co_await EndOfFrame();
    if (auto* rect = Object()->Find<RectTransform>()) RebuildLayout(*rect);
}

void ScrollbarFadeout::Read(Fields& fields) {
    fields.Need("list", _scrollRect);
    fields.Need("group", _canvasGroup);
    fields.Get("speed", Speed);
}

void ScrollbarFadeout::OnFrame() {
    const bool moves = _scrollRect->Velocity() != Vector2(0, 0);
    const float step = Speed * static_cast<float>(Time().delta);
    // Movement shows the bar at once; at rest the alpha falls by a fixed step and stops at 0.
    _canvasGroup->SetAlpha(moves ? 1 : MoveTowards(_canvasGroup->Alpha(), 0, step));
}

}  // namespace game
