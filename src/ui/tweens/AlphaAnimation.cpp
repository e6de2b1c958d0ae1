/*
 * Fades either one group or a list of graphics between two alpha values. Play copies the
 * configured ends into a working pair, which reversing swaps, so the configuration stays intact.
 */
#include "ui/tweens/AlphaAnimation.h"

#include "platform/scene/Fields.h"
#include "ui/extensions/UiExtension.h"

#include <utility>

namespace game {

void AlphaAnimation::Read(Fields& fields) {
    TweenAnimation::Read(fields);
    fields.Get("from", From);
    fields.Get("to", To);
    fields.Get("group", CanvasGroup);
    fields.Get("graphics", ImageList);
    fields.Offer<&AlphaAnimation::PlayInvert>("PlayInvert", this);
    // Listed graphics take precedence over the group.
    TweenGroup = ImageList.empty();
}

void AlphaAnimation::Play() {
    _from = From;
    _to = To;
    TweenAnimation::Play();
}

void AlphaAnimation::PlayInvert() {
    // Play must come first, since it overwrites the pair that is swapped next. No value is written
    // before the next late frame.
    Play();
    PinPongReset();
}

void AlphaAnimation::OnProcessUpdate() { Apply(_from + (_to - _from) * Factor()); }

void AlphaAnimation::PinPongReset() { std::swap(_from, _to); }

void AlphaAnimation::Reset() {
    _from = From;
    _to = To;
    Apply(From);
}

void AlphaAnimation::Apply(float alpha) {
    if (TweenGroup) {
        if (CanvasGroup) CanvasGroup->SetAlpha(alpha);
        return;
    }
    for (const Handle<Graphic>& image : ImageList) {
        if (image) UiExtension::SetAlpha(*image, alpha);
    }
}

}  // namespace game
