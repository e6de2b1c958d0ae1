/*
 * Animates pooled texts on a canvas: numbers, rising texts, toasts and speech bubbles. An item
 * goes through Prepare, which hides it, then Init, then Show, which fills the label and starts the
 * animation. For all but the bubbles, the end of a tween calls Dispose, which stops what still
 * runs before the base class takes over. Numbers and bubbles also follow a world object, and are
 * placed anew in each late frame. A bubble is then moved from that place by Shift.
 */
#include "app/hud/FloatingTexts.h"

#include "platform/base/random/Random.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Label.h"
#include "ui/tweens/AlphaAnimation.h"
#include "ui/tweens/TweenVector3Animation.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game {
namespace {

// Canvas units above the followed object, on a canvas 1080 units high.
constexpr float NumberHeight = 150;
constexpr float BubbleHeight = 140;
constexpr float BubbleSpeed = 1200;  // canvas units a second
constexpr float TailInset = 32;      // from the corners of its bubble

void SetLabel(Label& label, std::string_view text, Color color) {
    label.SetText(text);
    label.SetColor(color);
}

Routine FadeOut(Handle<Group> group, float delay, float duration) {
    co_await Seconds{delay};
    for (float alpha = 1; alpha > 0;) {
        co_await EndOfFrame{};
        alpha = MoveTowards(alpha, 0, static_cast<float>(group->Time().delta) / duration);
        group->SetAlpha(alpha);
    }
}

// The callback keeps a reference to the item, so the item has to outlive the tween's run.
void DisposeOnFinish(TweenAnimation& tween, PoolItemController& item) {
    tween.AddOnFinish([&item](TweenAnimation&) { item.Dispose(); });
}

}  // namespace

void FloatingTextContainer::Read(Fields& fields) {
    fields.Need("group", Group);
    fields.Need("label", Label);
}

void NotifyHudColors::Read(Fields& fields) {
    fields.Get("badColor", BadColor);
    fields.Get("goodColor", GoodColor);
    fields.Get("neutralColor", NeutralColor);
}

Color NotifyHudColors::ColorOf(NotifyHudType type) const {
    return type == NotifyHudType::Bad ? BadColor : type == NotifyHudType::Good ? GoodColor : NeutralColor;
}

void RisingTextContainer::Read(Fields& fields) {
    FloatingTextContainer::Read(fields);
    fields.Need("tweenTransform", TweenTransform);
    fields.Need("tweenPosition", TweenPosition);
}

void NotifyHudContainer::Read(Fields& fields) {
    FloatingTextContainer::Read(fields);
    NotifyHudColors::Read(fields);
    fields.Need("alphaAnimation", AlphaAnimation);
}

// Following starts here and lasts until Dispose or Prepare clears the flag. Call it before Show,
// which already needs the position.
void FollowingTextController::Init(GameManager& manager, SceneObject* followTransform, Canvas& canvas,
                                   Camera& camera) {
    InnerInit(manager);
    _followTransform = followTransform;
    _canvas = &canvas;
    _camera = &camera;
    _updatePos = true;
}

void FollowingTextController::Dispose() {
    _updatePos = false;
    PoolItemController::Dispose();
}

void FollowingTextController::Prepare() {
    _updatePos = false;
    PoolItemController::Prepare();
}

void FollowingTextController::UpdatePosition(float height) {
    if (!_updatePos || !_followTransform || !_canvas || !_camera) return;
    PlaceOverWorldPoint(*Object(), *_canvas, *_camera, _followTransform->Position(), 0);
    // The camera's field of view is vertical: on a higher canvas the characters are as much taller.
    const float growth = _canvas->GetRect()->Size().y / 1080 - 1;
    Object()->SetLocalPosition(Object()->LocalPosition() + Vector3(0, height + BubbleHeight * growth, 0));
}

void UiHpHudController::Read(Fields& fields) {
    Container.Read(fields);
    fields.Need("tweenScale", Container.TweenScale);
    fields.Get("damageColor", Container.DamageColor);
    fields.Get("damageSelfColor", Container.DamageSelfColor);
    fields.Get("healColor", Container.HealColor);
    fields.Get("notifyColor", Container.NotifyColor);
}

void UiHpHudController::Show(std::string_view text, int size, float delay, float speed, HpHudType type) {
    // The type's numeric value is the index, so this order has to match the order of HpHudType.
    const Color colors[] = {Container.DamageColor, Container.DamageSelfColor, Container.HealColor,
                            Container.NotifyColor};
    SetLabel(*Container.Label, text, colors[static_cast<int>(type)]);
    Container.Label->SetFontSize(static_cast<float>(size));
    // IsClear compares positions on the canvas, so this number must stand over its object before a
    // place is sought.
    UpdatePosition(0);
    Vector3 start(0, NumberHeight, 0);
    if (type != HpHudType::Notify) {
        // What the player takes rises on the left, what they deal on the right. On either side each number
        // takes the next of two staggered columns of three, so that the hits of a whole pack never read as
        // one number. It skips places where another fighter's number stands, if need be up to the next six.
        constexpr int PlaceCount = 6;
        // One counter for each side, shared by all numbers and kept between calls, so successive
        // hits go on to the next place even over different fighters. Heals count on the left side
        // too.
        static std::array<int, 2> counts{};
        const bool isDealt = type == HpHudType::DamageSelf;
        const float distance = Random::Shared().Float(45, 50);
        const float height = Random::Shared().Float(NumberHeight, NumberHeight + 6);
        // Six successive counts visit each of the six places once; the second six tries repeat
        // them three rows higher. If all twelve are taken, the number stays at the last one tried.
        for (int tried = 0; tried < 2 * PlaceCount; ++tried) {
            const int place = counts[isDealt]++ % PlaceCount;
            // For example, place 4 on the eighth try (tried is 7) gives column 1 and row 1 + 3 =
            // 4, which is 36 * 4 + 18 = 162 units above the base height.
            const int column = place / 3, row = place % 3 + 3 * (tried / PlaceCount);
            start.x = (isDealt ? 1.0f : -1.0f) * (distance + 52.0f * static_cast<float>(column));
            start.y = height + 36.0f * static_cast<float>(row) + 18.0f * static_cast<float>(column);
            if (IsClear(start)) break;
        }
    }
    // Animate takes the start of the rise from this transform, so the place must be set before the
    // routine starts.
    Container.TweenTransform->SetLocalPosition(start);
    Object()->SetActive(true);
    StartRoutine(Animate(delay, speed));
}

bool UiHpHudController::IsClear(Vector3 start) const {
    return std::ranges::none_of(GetWorld().All<UiHpHudController>(), [&](const UiHpHudController* other) {
        // A number that still waits for its delay, or has faded out, has an opacity of 0 and
        // blocks no place.
        if (other == this || other->Container.Group->Alpha() == 0) return false;
        const Vector3 gap = other->Object()->LocalPosition() +
                            other->Container.TweenTransform->LocalPosition() - Object()->LocalPosition() -
                            start;
        // The limits leave room for the random offsets in Show: columns 52 apart can come as near
        // as 47, and rows 36 apart as near as 30, and both still count as clear.
        return std::abs(gap.x) < 44 && std::abs(gap.y) < 30;
    });
}

// The rise decides the lifetime: it ends 0.4 + speed seconds after the delay and disposes the
// number. The fade takes 0.3 + 0.6 = 0.9 seconds beside it, so a speed below 0.5 cuts the fade
// short.
Routine UiHpHudController::Animate(float delay, float speed) {
    if (delay > 0) co_await Seconds{delay};
    Container.Group->SetAlpha(1);

    LineAnimation& rise = *Container.TweenPosition;
    rise.From = Container.TweenTransform->LocalPosition();
    rise.To = rise.From + Vector3(0, 30, 0);
    rise.Delay = 0.4f;
    rise.Duration = speed;
    rise.Curve = {{0, 0, 0, 0}, {1, 1, 1, 1}};
    DisposeOnFinish(rise, *this);

    ScaleAnimation& pop = *Container.TweenScale;
    pop.From = {0.8f, 0.8f, 0};
    pop.To = {1.2f, 1.2f, 1.2f};
    pop.Delay = 0;
    pop.Duration = 0.5f;
    pop.Curve = {{0, 0, 2, 2}, {0.5f, 1.3f, 0, 0}, {4, -2, 0, 0}};

    rise.Play();
    pop.Play();
    co_await FadeOut(Container.Group, 0.3f, 0.6f);
}

void UiHpHudController::Dispose() {
    // The routine and both tweens stop before the item is given back; otherwise an old fade or
    // rise would go on changing a number that has been taken again.
    StopRoutines();
    Container.TweenPosition->Stop();
    Container.TweenScale->Stop();
    FollowingTextController::Dispose();
}

void UiHpHudController::Prepare() {
    // Keeps the number unseen through the delay, until Animate sets the opacity to 1.
    Container.Group->SetAlpha(0);
    FollowingTextController::Prepare();
}

void UiNotifyHudController::Read(Fields& fields) {
    // Both bases of the container have a Read, so each call has to name its base.
    Container.RisingTextContainer::Read(fields);
    Container.NotifyHudColors::Read(fields);
    fields.Get("offset", Container.Offset);
    fields.Get("alphaDelay", Container.AlphaDelay);
}

void UiNotifyHudController::Show(std::string_view text, int size, float delay, float speed,
                                 NotifyHudType type) {
    SetLabel(*Container.Label, text, Container.ColorOf(type));
    Container.Label->SetFontSize(static_cast<float>(size));
    Container.TweenTransform->SetLocalPosition({0, 0, 0});
    Object()->SetActive(true);
    StartRoutine(Animate(delay, speed));
}

Routine UiNotifyHudController::Animate(float delay, float speed) {
    if (delay > 0) co_await Seconds{delay};
    Container.Group->SetAlpha(1);
    LineAnimation& rise = *Container.TweenPosition;
    rise.From = {0, 0, 0};
    rise.To = Container.Offset;
    // The template's own delay is taken off, so that rise and delay together last `speed` seconds.
    rise.Duration = speed - rise.Delay;
    DisposeOnFinish(rise, *this);
    rise.Play();
    // The fade ends together with the rise: a speed of 1.5 and an alpha delay of 0.1 leave 1.4
    // seconds. The lower bound keeps the divisor in FadeOut above zero when the speed is not
    // longer than the alpha delay.
    co_await FadeOut(Container.Group, Container.AlphaDelay, std::max(0.01f, speed - Container.AlphaDelay));
}

void UiNotifyHudController::Dispose() {
    StopRoutines();
    Container.TweenPosition->Stop();
    PoolItemController::Dispose();
}

void UiNotifyHudController::Prepare() {
    Container.Group->SetAlpha(0);
    PoolItemController::Prepare();
}

void NotifyHudController::Show(std::string_view text, NotifyHudType type) {
    SetLabel(*Container.Label, text, Container.ColorOf(type));
    // The opacity animation is the toast's whole lifetime: its end disposes the item.
    DisposeOnFinish(*Container.AlphaAnimation, *this);
    Container.AlphaAnimation->Play();
}

void NotifyHudController::Dispose() {
    Container.AlphaAnimation->Stop();
    PoolItemController::Dispose();
}

void NotifyHudController::Prepare() {
    Container.Group->SetAlpha(0);
    PoolItemController::Prepare();
}

void SpeechHudController::Read(Fields& fields) {
    Container.Read(fields);
    fields.Need("tail", Container.Tail);
}

void SpeechHudController::Show(std::string_view text, NotifyHudType type, float showTime) {
    SetLabel(*Container.Label, text, Container.ColorOf(type));
    // A bubble already shown keeps its opacity; one that is fading out starts again from 0.
    if (!_isShow) Fade(0, 1);
    _showTimeCounter = showTime;
    _isShow = true;
    // Places the bubble at once instead of leaving it at an old position for a frame. This also
    // takes the current frame's time off the counter.
    OnLateFrame();
}

void SpeechHudController::OnLateFrame() {
    if (_isShow) {
        _showTimeCounter -= static_cast<float>(Time().delta);
        // Hide sets the counter to 0, so the next frame with a positive delta takes it below zero
        // and starts the fade.
        _isShow = _showTimeCounter >= 0;
        if (!_isShow) Fade(1, 0);
    }
    // Runs during the fade-out as well, so the bubble keeps following. It sets the place 140 + 52
    // = 192 units up without any shift, which Shift has to add again afterwards.
    UpdatePosition(BubbleHeight + NameClearance);
}

void SpeechHudController::Shift(Vector2 target) {
    const float step = BubbleSpeed * static_cast<float>(Time().delta);
    // A visible bubble slides by at most 1200 units a second, 24 in a frame of 0.02 seconds. An
    // invisible one jumps to its target, as nobody sees it move.
    _shift = Container.Group->Alpha() > 0 ? MoveTowards(_shift, target, step) : target;
    Object()->SetLocalPosition(Object()->LocalPosition() + Vector3(_shift, 0));
    // The tail moves against the shift but stays 32 units inside the corners: a bubble 200 wide
    // has a reach of 68, so a shift of 90 puts the tail at -68. The lower bound of 0 keeps the
    // limits of std::clamp in order for bubbles narrower than 64.
    const float reach = std::max(0.0f, Object()->Find<RectTransform>()->Size().x / 2 - TailInset);
    Container.Tail->SetAnchoredPosition(
        {std::clamp(-_shift.x, -reach, reach), Container.Tail->AnchoredPosition().y});
}

// Covers the first moment of a fade-in, when the opacity is still 0, and the whole fade-out, when
// the bubble no longer counts as shown.
bool SpeechHudController::IsVisible() const { return _isShow || Container.Group->Alpha() > 0; }

// Has to be read between OnLateFrame and Shift, because Shift moves the same local position.
Rect SpeechHudController::RestingRect() const {
    const Rect rect = Object()->Find<RectTransform>()->LocalRect();
    const Vector3 position = Object()->LocalPosition();
    return {position.x + rect.x, position.y + rect.y, rect.width, rect.height};
}

void SpeechHudController::Fade(float from, float to) const {
    AlphaAnimation& fade = *Container.AlphaAnimation;
    // Ends a fade in the other direction before its range is replaced.
    fade.Stop();
    fade.From = from;
    fade.To = to;
    fade.Play();
}

void SpeechHudController::Dispose() {
    Container.AlphaAnimation->Stop();
    // Lets the next Show fade in instead of taking the bubble for one already visible.
    _isShow = false;
    FollowingTextController::Dispose();
}

void SpeechHudController::Prepare() {
    Container.Group->SetAlpha(0);
    _isShow = false;
    _shift = {0, 0};
    FollowingTextController::Prepare();
}

}  // namespace game
