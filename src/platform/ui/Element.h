#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {

class Mask;
class FitContent;
class Graphic;
class Group;
class Layout;
class LayoutChild;
class RectTransform;

/// The components of one interface element, as its canvas needs them on every walk over the tree.
struct ElementComponents {
    std::vector<Graphic*> graphics;  ///< painted in this order
    Group* group = nullptr;
    Mask* mask = nullptr;
    Layout* layout = nullptr;
    LayoutChild* layoutChild = nullptr;
    FitContent* fit = nullptr;
    /// Multiplies the colours of the element and of all below it: a button that is held or switched off.
    Color tint;
};

/// Base of the components that make a rectangle into something.
class ElementComponent : public Component {
 public:
    /// Whoever works with elements when it is created finds them ready.
    static constexpr int FrameOrder = -1000;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    /// The rectangle of its object, which gets one if it has none.
    RectTransform* GetRect() const { return _rect ? _rect : FindRect(); }
    /// The element looks different from now on.
    void MarkDirty() const;
    /// The element, or what is in it, wants another size from now on.
    void MarkLayoutDirty() const;

 private:
    /// Takes its place among the parts of the element, or gives it up.
    virtual void Attach(ElementComponents&, bool /*attached*/) {}
    RectTransform* FindRect() const;

    mutable RectTransform* _rect = nullptr;
};

}  // namespace platform
