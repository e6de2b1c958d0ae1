#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Material.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {
class Camera;
class Light;
}  // namespace platform

namespace clearing {

/// Lets the sun go down: its height and colour, the light of the sky, and the lamps that take over. Lives on
/// the object of the sun.
class Daylight final : public platform::Component {
 public:
    void OnStart() override;
    void OnFrame() override;

    /// Burns in the dark; in the daylight it is only to be guessed.
    void AddLamp(platform::Vector3 place, platform::Color color, float range, float strength);

    float hour = 0;  ///< 0 in the afternoon, 1 at nightfall
    double secondsToDusk = 150;
    platform::MaterialPtr glowing;  ///< of things that shine by themselves
    platform::Camera* camera = nullptr;

 private:
    struct Lamp {
        platform::Light* light;
        float strength;
    };
    void Show();

    platform::Light* _sun = nullptr;
    std::vector<Lamp> _lamps;
};

}  // namespace clearing
