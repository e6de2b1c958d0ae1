#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Alpha, interactability and hit-testing for an element and all its children.
class Group final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// 0 to 1. A fully transparent group is still hit-tested.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// False disables the controls in it; they still block touches.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }
    /// False lets touches pass through.
    bool IsHitTestable() const { return _hitTestable; }
    void SetHitTestable(bool hitTestable) { _hitTestable = hitTestable; }

    /// Whether every group above the element is interactable.
    static bool AllowsInteraction(const RectTransform& element);

 private:
    void Attach(ElementComponents& parts, bool attached) override { parts.group = attached ? this : nullptr; }

    float _alpha = 1;
    bool _interactable = true;
    bool _hitTestable = true;
};

}  // namespace platform
