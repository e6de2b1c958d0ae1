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

/// The components of one UI element, cached for the canvas's tree traversals.
struct ElementComponents {
    std::vector<Graphic*> graphics;  ///< in drawing order
    Group* group = nullptr;
    Mask* mask = nullptr;
    Layout* layout = nullptr;
    LayoutChild* layoutChild = nullptr;
    FitContent* fit = nullptr;
    /// Multiplies the colours of the element and its children, as for a pressed or disabled button.
    Color tint;
};

/// Base of the UI components that live on a RectTransform.
class ElementComponent : public Component {
 public:
    /// Created before the game's components, which use them in OnCreate.
    static constexpr int FrameOrder = -1000;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    /// Adds a RectTransform when the object has none.
    RectTransform* GetRect() const { return _rect ? _rect : FindRect(); }
    /// Its canvas must rebuild its mesh.
    void MarkDirty() const;
    /// Its preferred size, or that of its content, has changed.
    void MarkLayoutDirty() const;

 private:
    /// Registers itself in the element's component cache, or unregisters.
    virtual void Attach(ElementComponents&, bool /*attached*/) {}
    RectTransform* FindRect() const;

    mutable RectTransform* _rect = nullptr;
};

}  // namespace platform
