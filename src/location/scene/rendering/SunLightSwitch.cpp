/*
 * Polls the hour on each fixed step and switches the lamps when day turns to night or back.
 */
#include "location/scene/rendering/SunLightSwitch.h"

#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "platform/render/scene/Drawable.h"
#include "platform/render/scene/Light.h"
#include "platform/scene/Fields.h"

namespace game {

void SunLightSwitch::Read(Fields& fields) {
    fields.Get("lights", Lights);
    fields.Get("renderers", Renderers);
}

void SunLightSwitch::OnFixedStep() {
    if (!_dayNight) {
        _dayNight = GameManager::Instance().DayNightTimeManager;
        // The hour is first looked at on the step after the manager is found.
        return;
    }
    const float hour = _dayNight->CurrentTime();
    const bool isDay = hour >= 6.5f && hour <= 17.5f;
    // `_dayMode` starts as true, which matches the Switch(false) in OnCreate, so a location
    // entered by day needs no switch. Both bounds count as day: 17.5 is day, 17.6 is night.
    if (isDay == _dayMode) return;
    _dayMode = isDay;
    Switch(!isDay);
}

void SunLightSwitch::Switch(bool on) {
    for (const Handle<Light>& light : Lights) {
        if (light) light->SetEnabled(on);
    }
    for (const Handle<Drawable>& renderer : Renderers) {
        if (renderer) renderer->OwnMaterial().SetFloat("_EmitValue", on ? 1 : 0);
    }
}

}  // namespace game
