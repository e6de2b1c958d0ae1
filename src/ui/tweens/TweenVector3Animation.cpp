/*
 * Interpolates a vector between two ends and leaves it to subclasses to write it as position,
 * scale or rotation. Play copies the ends, so reversing swaps only the copies.
 */
#include "ui/tweens/TweenVector3Animation.h"

#include "platform/scene/Fields.h"

#include <utility>

namespace game {

void TweenVector3Animation::Read(Fields& fields) {
    TweenAnimation::Read(fields);
    fields.Get("from", From);
    fields.Get("to", To);
    fields.Offer<&TweenVector3Animation::PlayInvert>("PlayInvert", this);
}

void TweenVector3Animation::Play() {
    _played = true;
    _from = From;
    _to = To;
    TweenAnimation::Play();
}

void TweenVector3Animation::PlayInvert() {
    Play();
    // The swap must follow Play, which sets both ends afresh.
    PinPongReset();
}

void TweenVector3Animation::OnProcessUpdate() { Apply(_from + (_to - _from) * Factor()); }

void TweenVector3Animation::PinPongReset() { std::swap(_from, _to); }

void TweenVector3Animation::Reset() {
    _from = From;
    _to = To;
    // Destroying an unplayed tween also comes through here and must leave the object as it is.
    if (_played) Apply(From);
}

void LineAnimation::Apply(Vector3 value) {
    InLocal ? Object()->SetLocalPosition(value) : Object()->SetPosition(value);
}

void ScaleAnimation::Apply(Vector3 value) { Object()->SetLocalScale(value); }

void RotateAnimation::Apply(Vector3 value) {
    InLocal ? Object()->SetLocalEuler(value) : Object()->SetEuler(value);
}

}  // namespace game
