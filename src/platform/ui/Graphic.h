#pragma once

#include "platform/ui/Element.h"

#include <memory>
#include <optional>
#include <string>

namespace platform {

class Material;
class Painter;

/// Something that an element shows, and on which a finger can land. Taken as it is, it shows nothing and only
/// takes hits.
class Graphic : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// Adds itself to the painting; `color` is its own one as its surroundings let it appear.
    virtual void Paint(Painter& painter, Color color);
    /// How large it would be by itself, for layouts that fit their content. `width` is the one that it has.
    virtual Vector2 PreferredSize(float width) const;
    /// The text that a player reads on it.
    virtual std::string VisibleText() const { return {}; }

    Color GetColor() const { return _color; }
    void SetColor(Color color);
    /// Shows this one for as long as a state lasts, whatever colour is set meanwhile.
    void SetStateColor(std::optional<Color> color);
    Color EffectiveColor() const { return _stateColor.value_or(_color); }
    /// None: drawn like everything else. Each material of its own costs a draw call.
    const std::shared_ptr<Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<Material> material);
    /// Whether a finger lands here or goes through to what lies below.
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
