#pragma once

#include "app/hud/NotifyHudType.h"
#include "app/pools/PoolItemController.h"
#include "ui/follow/Followers.h"

#include <string_view>

namespace platform {
class Group;
class Label;
class RectTransform;
}  // namespace platform

// Short-lived pooled texts that animate and fade by themselves. Their templates are in `templates/floating/`;
// `floating/Pools` holds all four pools.
namespace game {

class AlphaAnimation;
class LineAnimation;
class ScaleAnimation;

/// The references that every floating text has.
struct FloatingTextContainer {
    void Read(Fields& fields);

    Handle<platform::Group> Group;
    Handle<platform::Label> Label;
};

struct NotifyHudColors {
    void Read(Fields& fields);
    Color ColorOf(NotifyHudType type) const;

    Color BadColor;
    Color GoodColor{0, 1, 0, 1};
    Color NeutralColor;
};

struct RisingTextContainer : FloatingTextContainer {
    void Read(Fields& fields);

    Handle<SceneObject> TweenTransform;  ///< carries the tweens
    Handle<LineAnimation> TweenPosition;
};

struct UiHpHudContainer : RisingTextContainer {
    Handle<ScaleAnimation> TweenScale;
    Color DamageColor;
    Color DamageSelfColor;
    Color HealColor;
    Color NotifyColor;
};

struct UiNotifyHudContainer : RisingTextContainer, NotifyHudColors {
    Vector3 Offset{0, 100, 0};
    float AlphaDelay = 0.1f;  ///< seconds
};

struct NotifyHudContainer : FloatingTextContainer, NotifyHudColors {
    void Read(Fields& fields);

    Handle<game::AlphaAnimation> AlphaAnimation;
};

struct SpeechHudContainer : NotifyHudContainer {
    Handle<platform::RectTransform> Tail;
};

/// Base of the floating texts that stay over an object of the world.
class FollowingTextController : public PoolItemController {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder;

    void Init(GameManager& manager, SceneObject* followTransform, Canvas& canvas, Camera& camera);
    void Dispose() override;
    void Prepare() override;

 protected:
    /// Leaves the text where it is once its object is destroyed.
    void UpdatePosition(float height);

 private:
    Handle<SceneObject> _followTransform;
    Handle<Canvas> _canvas;
    Handle<Camera> _camera;
    bool _updatePos = false;
};

/// A damage or heal number over a character. It returns to its pool when its rise ends.
class UiHpHudController final : public FollowingTextController {
 public:
    static constexpr std::string_view PoolKey = "hp_hud";

    void Read(Fields& fields) override;
    void OnLateFrame() override { UpdatePosition(0); }
    void Dispose() override;
    void Prepare() override;

    /// `speed` is the duration of the rise, in seconds.
    void Show(std::string_view text, int size, float delay, float speed, HpHudType type);

    UiHpHudContainer Container;

 private:
    /// Whether no other number stands there; `start` is relative to the followed object.
    bool IsClear(Vector3 start) const;
    Routine Animate(float delay, float speed);
};

/// A text that rises and fades where the caller placed it between Init and Show.
class UiNotifyHudController final : public PoolItemController {
 public:
    static constexpr std::string_view PoolKey = "ui_hud";

    void Read(Fields& fields) override;
    void Init(GameManager& manager) { InnerInit(manager); }
    void Dispose() override;
    void Prepare() override;

    /// `speed` is its lifetime in seconds, and must exceed the delay of the rise tween.
    void Show(std::string_view text, int size, float delay, float speed, NotifyHudType type);

    UiNotifyHudContainer Container;

 private:
    Routine Animate(float delay, float speed);
};

/// One toast of NotificationController.
class NotifyHudController final : public PoolItemController {
 public:
    static constexpr std::string_view PoolKey = "notify_hud";

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager) { InnerInit(manager); }
    void Dispose() override;
    void Prepare() override;

    void Show(std::string_view text, NotifyHudType type);

    NotifyHudContainer Container;
};

/// One speech bubble of SpeechController. It fades out by itself but stays taken until it is disposed.
class SpeechHudController final : public FollowingTextController {
 public:
    static constexpr std::string_view PoolKey = "speech_hud";

    void Read(Fields& fields) override;
    void OnLateFrame() override;
    void Dispose() override;
    void Prepare() override;

    /// A visible bubble only takes the new text, colour and time.
    void Show(std::string_view text, NotifyHudType type, float showTime);
    /// Fades out now.
    void Hide() { _showTimeCounter = 0; }

    bool IsVisible() const;
    /// Where OnLateFrame has placed it, in the space of its canvas.
    Rect RestingRect() const;
    /// Slides it from there, out of the way of other bubbles and of the HUD; once in each frame. Its tail
    /// stays over the speaker.
    void Shift(Vector2 target);

    /// Free space below a bubble for its tail and the speaker's name tag, in canvas units.
    static constexpr float NameClearance = 52;

    SpeechHudContainer Container;

 private:
    void Fade(float from, float to) const;

    float _showTimeCounter = 2;  // seconds left
    bool _isShow = false;
    Vector2 _shift{0, 0};
};

}  // namespace game
