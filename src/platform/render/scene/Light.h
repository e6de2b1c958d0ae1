#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace platform {

/// Shines on everything that is drawn with a lit shader. The first directional light is the sun; of the point
/// lights, the four that matter most to a camera count.
class Light final : public Component {
 public:
    enum class Type { Directional, Point };

    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    Type type = Type::Directional;
    Color color;
    float intensity = 1;
    float range = 10;  ///< of a point light: nothing farther away is lit
};

}  // namespace platform
