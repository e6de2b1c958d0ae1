#pragma once

#include "location/scene/rendering/RenderingSupport.h"
#include "platform/base/math/Curve.h"
#include "ui/ControllerBase.h"

namespace platform {
class Light;
}

namespace game {

class GameManager;
class MobileShadow;

/// Day and night lighting of a location: turns and colours the sun, and sets the ambient light, the player's
/// point light, the shadow opacity and the fog from the hour, on a timer. It also applies the graphics
/// quality to the location. The battle scene calls Init after generation and Dispose at teardown.
class SunLightSystem final : public ControllerBase {
 public:
    struct Mood {
        Color light;
        Color ambient;

        void Read(Fields& fields);
    };

    /// Seconds between light updates. Shared: the last quality applied by any instance sets it.
    static inline float UpdateLightSpeed = 0.5f;

    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    void Dispose() override;
    bool IsInitialized() const { return _initialized; }

    /// Null changes nothing.
    void QualitySet(const GraphicsQuality* quality);
    void SetFogEnabled(bool enable);
    void SetFogDistanceScale(float scale);
    /// Fixed dim lighting without sun, point light or fog; the hour is ignored while it is on.
    void SetDungeonMode(bool on);
    void UpdateLightColor(float hour);
    /// Starts or restarts the periodic update; Init does that.
    void StartLightUpdate();
    void StopLightUpdate() { _lightUpdate.Stop(); }

    Handle<game::MobileShadow> MobileShadow;
    Handle<Light> PointLight;  ///< moved by the camera rig
    Mood Morning, Day, Evening, DarkestNight, Night;
    // The sun's Euler angles in degrees over hour / 24.
    Curve rotationX;
    Curve rotationY;
    Vector2 FogDistance{25, 35};

 private:
    Routine UpdatePeriodically();
    void QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality);
    Quaternion SunRotationAt(float hour) const;

    Handle<GameManager> _manager;
    RoutineHandle _lightUpdate;
    bool _initialized = false;
    bool _dungeonMode = false;
};

/// The ambient light of places without a sky.
inline constexpr Color DungeonAmbient{0.2f, 0.22f, 0.25f, 1};

}  // namespace game
