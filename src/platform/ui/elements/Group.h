#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Fades an element together with all below it, and switches them on and off for the player.
class Group final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// 0 to 1. What has faded away completely still takes hits.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// Off: buttons, sliders and fields below it stand still, but nothing behind them is hit either.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }
    /// Off: fingers go through to what lies behind.
    bool IsHitTestable() const { return _hitTestable; }
    void SetHitTestable(bool hitTestable) { _hitTestable = hitTestable; }

    /// Whether all groups around an element let the player use it.
    static bool AllowsInteraction(const RectTransform& element);

 private:
    void Attach(ElementComponents& parts, bool attached) override { parts.group = attached ? this : nullptr; }

    float _alpha = 1;
    bool _interactable = true;
    bool _hitTestable = true;
};

}  // namespace platform
