/*
 * Plays named clips whose tracks drive one property of a target element along a curve. Play picks
 * a clip, resets the clock and applies the start; OnLateFrame then advances the clock and applies
 * the clip again until it ends or, if it loops, indefinitely. One clip plays at a time, as a new
 * one replaces the current.
 */
#include "platform/ui/elements/ClipPlayer.h"

#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"

#include <algorithm>
#include <cmath>

namespace platform {

void ClipPlayer::Read(Fields& fields) {
    fields.Get("clips", _clips);
    fields.Offer<&ClipPlayer::Play>("Play", this);
    fields.Offer<&ClipPlayer::Stop>("Stop", this);
}

void ClipPlayer::Clip::Read(Fields& fields) {
    fields.Need("name", name);
    fields.Get("loop", loop);
    fields.Need("tracks", tracks);
}

void ClipPlayer::Track::Read(Fields& fields) {
    fields.Need("target", target);
    fields.Choice("property", property, {"alpha", "scale", "x", "y", "rotation"});
    fields.Need("curve", curve);
    if (property == Property::Alpha && target && !target->Components().group &&
        !target->Object()->Find<Group>())
        fields.Report("fades an element that has no Group");
}

const ClipPlayer::Clip* ClipPlayer::Find(std::string_view name) const {
    const auto it = std::ranges::find(_clips, name, &Clip::name);
    return it == _clips.end() ? nullptr : &*it;
}

void ClipPlayer::Play(std::string_view name) {
    const Clip* clip = Find(name);
    if (!clip) return LogError("\"" + Object()->Name() + "\" has no clip \"" + std::string(name) + "\"");
    // This points into the list of clips, which must not change while the clip plays.
    _clip = clip;
    _time = 0;
    _clip->Apply(0);
}

void ClipPlayer::OnLateFrame() {
    if (!_clip) return;
    _time += static_cast<float>(Time().delta);
    _clip->Apply(_time);
    // The end is tested after applying, so the last values applied are those at or past the full
    // length.
    if (_time >= _clip->Length() && !_clip->loop) _clip = nullptr;
}

void ClipPlayer::Clip::Apply(float time) const {
    const float length = Length();
    // A loop of 2 seconds is at 1 after 5. The length check avoids a remainder by zero, which is
    // not a number.
    if (loop && length > 0) time = std::fmod(time, length);
    for (const Track& track : tracks) track.Apply(time);
}

float ClipPlayer::Clip::Length() const {
    float length = 0;
    for (const Track& track : tracks) {
        // Takes the last key as the latest, so the keys must be in order of time.
        if (!track.curve.Keys().empty()) length = std::max(length, track.curve.Keys().back().time);
    }
    return length;
}

void ClipPlayer::Track::Apply(float time) const {
    if (!target) return;
    const float value = curve.At(time);
    // Read afresh for each track, so that an x and a y track on the same target keep each other's
    // value.
    const Vector2 position = target->AnchoredPosition();
    switch (property) {
        case Property::Alpha:
            return target->Object()->Find<Group>()->SetAlpha(value);
        case Property::Scale:
            return target->Object()->SetLocalScale({value, value, 1});
        case Property::X:
            return target->SetAnchoredPosition({value, position.y});
        case Property::Y:
            return target->SetAnchoredPosition({position.x, value});
        case Property::Rotation:
            return target->Object()->SetLocalEuler({0, 0, value});
    }
}

}  // namespace platform
