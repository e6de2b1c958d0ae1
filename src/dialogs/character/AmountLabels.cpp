/*
 * Shows numbers that flash in another colour while a clip plays, then return to a resting look.
 * The base class records the text's transform in InitCache, and Reset brings it back, so the cache
 * must be filled before the first Reset. Stat labels take their resting colour from the scene and
 * flash on request. The need label follows a resource through a subscription and picks its resting
 * colour from thresholds.
 */
#include "dialogs/character/AmountLabels.h"

#include "platform/base/Math.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/ConsumableResource.h"

namespace game {

void FlashingAmountLabel::Read(Fields& fields) {
    fields.Need("amount", _amountStat);
    fields.Need("animation", _animationStat);
    fields.Need("increaseColor", _increaseColor);
}

void FlashingAmountLabel::InitCache() {
    const SceneObject& text = *_amountStat->Object();
    _defaultPosition = text.LocalPosition();
    _defaultScale = text.LocalScale();
    _defaultRotation = text.LocalRotation();
}

// The routine and the clip are stopped first, so that neither can change the text after its
// resting state is restored.
void FlashingAmountLabel::Reset() {
    StopRoutines();
    _animationStat->Stop();
    SceneObject& text = *_amountStat->Object();
    text.SetLocalPosition(_defaultPosition);
    text.SetLocalScale(_defaultScale);
    text.SetLocalRotation(_defaultRotation);
    ApplyColor(_restColor);
}

void FlashingAmountLabel::Flash(const char* clip, Color color) {
    if (!Object()->IsActiveInHierarchy()) return;
    // Ends the wait of an earlier flash, so that only one routine is left to restore the colour.
    StopRoutines();
    ApplyColor(color);
    _animationStat->Play(clip);
    StartRoutine(RestoreColorAfterClip());
}

// The resting colour is read when the clip ends, so a colour chosen during the flash is the one
// restored.
Routine FlashingAmountLabel::RestoreColorAfterClip() {
    while (_animationStat->IsPlaying()) co_await NextFrame{};
    ApplyColor(_restColor);
}

void FlashingAmountLabel::ApplyColor(Color color) { _amountStat->SetColor(color); }

void StatLabelComponent::Read(Fields& fields) {
    FlashingAmountLabel::Read(fields);
    fields.Need("icon", _iconStat);
    fields.Need("decreaseColor", _decreaseColor);
}

void StatLabelComponent::InitCache() {
    FlashingAmountLabel::InitCache();
    // Taken before any flash has tinted the label. ApplyColor later gives the icon this colour
    // too.
    _restColor = _amountStat->GetColor();
}

void StatLabelComponent::SetIntAmount(int amount) { _amountStat->SetText(std::to_string(amount)); }

void StatLabelComponent::SetFloatAmount(float amount) { _amountStat->SetText(FormatFixed(amount, 1)); }

void StatLabelComponent::SetIntAnimationAmount(int amount, bool isIncrease) {
    SetIntAmount(amount);
    Animate(isIncrease);
}

void StatLabelComponent::SetFloatAnimationAmount(float amount, bool isIncrease) {
    SetFloatAmount(amount);
    Animate(isIncrease);
}

void StatLabelComponent::Animate(bool isIncrease) {
    // A new flash may cut an earlier clip short, so the text first goes back to its resting
    // transform.
    Reset();
    Flash("Stats_Show", isIncrease ? _increaseColor : _decreaseColor);
}

void StatLabelComponent::ApplyColor(Color color) {
    FlashingAmountLabel::ApplyColor(color);
    _iconStat->SetColor(color);
}

void ColorGradient::Read(Fields& fields) {
    fields.Need("count", Count);
    fields.Need("color", Color);
}

void HungryLabelComponent::Read(Fields& fields) {
    FlashingAmountLabel::Read(fields);
    fields.Need("colors", _colors);
}

// Detaching first prevents a second subscription when called again. The label shows the reverse of
// the resource: with a maximum of 100 and an amount of 30 it shows 70, without a flash.
void HungryLabelComponent::Attach(ConsumableResource& need) {
    Detach();
    _maximum = need.Maximum();
    SetAmount(TruncateToInt(_maximum - need.Amount()), false);
    _subscriptions.Add<&HungryLabelComponent::OnNeedChanged>(need.AmountChanged, this);
}

void HungryLabelComponent::OnNeedChanged(IResource&, double oldAmount, double newAmount) {
    // A falling need raises the shown number. From 30 to 10 of 100 it shows 90 and flashes; from
    // 30.4 to 29.9 the difference truncates to 0, so it does not.
    SetAmount(TruncateToInt(_maximum - newAmount), TruncateToInt(oldAmount - newAmount) > 0);
}

void HungryLabelComponent::SetAmount(int amount, bool isIncrease) {
    _amountStat->SetText(std::to_string(amount));
    _restColor = Color();
    // The last threshold not above the amount wins, which relies on ascending order. With counts
    // 0, 20 and 50, an amount of 35 takes the colour of 20. Below the first count the default
    // colour stays.
    for (const ColorGradient& threshold : _colors) {
        if (threshold.Count > amount) break;
        _restColor = threshold.Color;
    }
    ApplyColor(_restColor);
    if (isIncrease) Play();
}

void HungryLabelComponent::Play() {
    _isPlaying = true;
    Flash("Stats_Low", _increaseColor);
}

void HungryLabelComponent::Stop() {
    if (_isPlaying) Reset();
}

}  // namespace game
