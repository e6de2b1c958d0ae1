#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class ClipPlayer;
class Image;
class Label;
}  // namespace platform

// The number labels of the character's stats and needs.
namespace game {

class ConsumableResource;
class IResource;

/// Base of a number that flashes in another colour while a clip plays.
class FlashingAmountLabel : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { InitCache(); }

    /// Records the resting transform of the text.
    virtual void InitCache();
    /// Ends a flash.
    void Reset();

 protected:
    /// Does nothing while the label is hidden.
    void Flash(const char* clip, Color color);
    virtual void ApplyColor(Color color);

    Handle<Label> _amountStat;
    Handle<ClipPlayer> _animationStat;
    Color _increaseColor;
    Color _restColor;

 private:
    Routine RestoreColorAfterClip();

    Vector3 _defaultPosition{0}, _defaultScale{1};
    Quaternion _defaultRotation = NoRotation;
};

/// A combat stat. A rise and a fall flash in different colours.
class StatLabelComponent final : public FlashingAmountLabel {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override { Reset(); }
    void InitCache() override;

    void SetIntAmount(int amount);
    /// With one decimal.
    void SetFloatAmount(float amount);
    void SetIntAnimationAmount(int amount, bool isIncrease);
    void SetFloatAnimationAmount(float amount, bool isIncrease);

 private:
    void ApplyColor(Color color) override;
    void Animate(bool isIncrease);

    Handle<Image> _iconStat;
    Color _decreaseColor;
};

/// One threshold of a colour scale: the colour of amounts from Count up.
struct ColorGradient {
    void Read(Fields& fields);

    int Count = 0;
    platform::Color Color;
};

/// The food or water level, coloured by how low it is. Eating and drinking flash it.
class HungryLabelComponent final : public FlashingAmountLabel {
 public:
    void Read(Fields& fields) override;

    /// Shows what is left below the need's maximum, until Detach. Replaces an earlier Attach.
    void Attach(ConsumableResource& need);
    void Detach() { _subscriptions.Clear(); }

    void SetAmount(int amount, bool isIncrease);
    void Play();
    void Stop();

 private:
    void OnNeedChanged(IResource&, double oldAmount, double newAmount);

    std::vector<ColorGradient> _colors;  // ascending
    int _maximum = 0;
    bool _isPlaying = false;
    Subscriptions _subscriptions;
};

}  // namespace game
