#pragma once

#include "platform/ui/Element.h"

namespace platform {

class Painter;
struct Ray;

/// Clips its children to its rectangle, or with "round" to the ellipse inside it, for drawing and
/// hit-testing.
class Mask final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    void SetRound(bool round);
    /// Children fade out over so many units towards the bottom and top edges.
    void SetFade(float bottom, float top);

    /// Pushes its clip region, in the painter's current transform.
    void Push(Painter& painter) const;
    bool Contains(const Ray& ray) const;

 private:
    void Attach(ElementComponents& components, bool attached) override {
        components.mask = attached ? this : nullptr;
    }

    bool _round = false;
    float _fadeBottom = 0;
    float _fadeTop = 0;
};

}  // namespace platform
