#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Camera;
}

namespace game {

class CharacterController;
class SunLightSystem;

/// The camera rig of a location, on the rig's root. It follows the player's character from a fixed diagonal,
/// eases pitch and zoom, shakes, and keeps the fog, the shadow distance and the character's point light in
/// step. The builder takes it over through the public fields.
class CameraSystemController final : public ControllerBase {
 public:
    /// Also the distance at which fog and shadows have their normal range.
    static constexpr float CameraDistanceDefault = 25;
    /// After the character views, so that the camera never lags a frame behind.
    static constexpr int FrameOrder = 100;

    void Read(Fields& fields) override;
    void Init(CharacterController& characterController);
    void Dispose() override { Inited = false; }
    void OnFrame() override;

    /// Fades out over `power` seconds; replaces a running shake.
    void Shake(float power, float amplitude, float frequency);
    void ReduceView(bool reduce) { CameraDistance = reduce ? 15 : CameraDistanceDefault; }

    Handle<game::SunLightSystem> SunLightSystem;
    Handle<Camera> LocationCamera;  ///< on a child of the rig
    SceneObject* Transform() const { return Object(); }

    float CameraHeight = 0.75f;
    bool FollowCharacter = true;
    Vector3 FollowPosition{0, 0, 0};  ///< followed instead while FollowCharacter is false
    float PitchAngle = 55;
    float CameraDistance = CameraDistanceDefault;
    bool Inited = false;

 private:
    void UpdateShake(float deltaTime);
    void UpdateFog(float distance);
    void UpdateLight(Vector3 target);

    Handle<CharacterController> _characterController;
    float _cameraDistance = 0;  // the fog scale applied last
    float _shakePower = 0, _shakeAmplitude = 0, _shakeFrequency = 0;
    Vector3 _shakeShift{0, 0, 0};
    Vector3 _oldPos{0, 0, 0};
};

}  // namespace game
