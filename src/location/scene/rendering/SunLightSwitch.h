#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {
class Drawable;
class Light;
}  // namespace platform

namespace game {

class DayNightTimeManager;

/// Turns lamps on at dusk and off at dawn: their lights, and `_EmitValue` of their renderers. Needs no
/// set-up.
class SunLightSwitch final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { Switch(false); }
    void OnFixedStep() override;

    std::vector<Handle<Light>> Lights;
    std::vector<Handle<Drawable>> Renderers;

 private:
    void Switch(bool on);

    Handle<DayNightTimeManager> _dayNight;
    bool _dayMode = true;
};

}  // namespace game
