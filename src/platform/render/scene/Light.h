#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace platform {

/// Lights everything drawn with a lit shader. The first directional light is the sun. Point lights are
/// evaluated per vertex; a camera uses up to 12 of those in its view, the ones nearest to the centre first.
class Light final : public Component {
 public:
    enum class Type { Directional, Point };

    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    Type type = Type::Directional;
    Color color;
    float intensity = 1;
    float range = 10;   ///< of a point light: nothing farther away is lit
    float flicker = 0;  ///< of a point light: by how much of its intensity it wavers, 0 to 1
};

}  // namespace platform
