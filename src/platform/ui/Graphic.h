#pragma once

#include "platform/ui/Element.h"

#include <memory>
#include <optional>
#include <string>

namespace platform {

class Material;
class Painter;

/// Base of what is drawn and hit-tested. By itself it is an invisible hit area.
class Graphic : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// Adds its quads; `color` is its own colour with the inherited tint.
    virtual void Paint(Painter& painter, Color color);
    /// For FitContent, at the given width.
    virtual Vector2 PreferredSize(float width) const;
    /// Its text without markup, for scripts.
    virtual std::string VisibleText() const { return {}; }

    Color GetColor() const { return _color; }
    void SetColor(Color color);
    /// Overrides the colour until it is reset, as for a disabled button.
    void SetStateColor(std::optional<Color> color);
    Color EffectiveColor() const { return _stateColor.value_or(_color); }
    /// Null is the default material. Each other one costs a draw call.
    const std::shared_ptr<Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<Material> material);
    /// False lets touches pass through.
    bool IsHitTestable() const { return _hitTestable; }
    virtual void SetHitTestable(bool hitTestable) { _hitTestable = hitTestable; }

 private:
    void Attach(ElementComponents& parts, bool attached) override;

    Color _color;
    std::optional<Color> _stateColor;
    std::shared_ptr<Material> _material;
    bool _hitTestable = true;
};

}  // namespace platform
