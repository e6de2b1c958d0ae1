/*
 * Moves the battle camera rig once per frame and derives the scene's fog, shadows and point light
 * from it. Init stores the character, raises Inited and runs the first frame; before that, and
 * after Dispose, OnFrame returns at once. A frame picks the target, places and tilts the rig, then
 * updates the shake before it places the camera, because the camera's local position includes the
 * shift. The zoom eased there goes on to the fog, and the target to the light.
 */
#include "battle/camera/CameraSystemController.h"

#include "battle/characters/CharacterController.h"
#include "location/scene/rendering/MobileShadow.h"
#include "location/scene/rendering/SunLightSystem.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Noise.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

namespace {
constexpr float Yaw = 45;
constexpr float ShadowDistanceDefault = 29;
}  // namespace

void CameraSystemController::Read(Fields& fields) {
    fields.Need("sunLightSystem", SunLightSystem);
    fields.Need("locationCamera", LocationCamera);
}

void CameraSystemController::Init(CharacterController& characterController) {
    _characterController = &characterController;
    Inited = true;
    OnFrame();
}

void CameraSystemController::Shake(float power, float amplitude, float frequency) {
    _shakePower = power;
    _shakeAmplitude = amplitude;
    _shakeFrequency = frequency;
}

void CameraSystemController::OnFrame() {
    if (!Inited) return;
    const auto deltaTime = static_cast<float>(Time().delta);
    const Vector3 target =
        FollowCharacter ? _characterController->CharacterContainer->Transfrom->Position() : FollowPosition;
    SceneObject& rig = *Object();
    rig.SetPosition({target.x, CameraHeight, target.z});
    rig.SetRotation(Slerp(rig.Rotation(), FromEuler({PitchAngle, Yaw, 0}), Clamp01(deltaTime * 10)));

    UpdateShake(deltaTime);
    SceneObject& camera = *LocationCamera->Object();
    // The shift has no z part, so the camera's local z holds the eased zoom alone and can be read
    // back as the start of the next frame.
    const float z = Lerp(camera.LocalPosition().z, -CameraDistance, deltaTime * 5);
    camera.SetLocalPosition(Vector3(0, 0, z) + _shakeShift);

    UpdateFog(std::abs(z));
    UpdateLight(target);
}

void CameraSystemController::UpdateShake(float deltaTime) {
    if (_shakePower <= 0) return;
    // MoveTowards stops at 0, so the last pass multiplies by zero and leaves no shift behind when
    // the early return takes over.
    _shakePower = MoveTowards(_shakePower, 0, deltaTime);
    const float t = static_cast<float>(Time().now) * _shakeFrequency * _shakePower;
    const Vector3 noise(PerlinNoise(t, 0.5f) - 0.5f, PerlinNoise(0.5f, t) - 0.5f, 0);
    _shakeShift = noise * _shakeAmplitude * _shakePower;
}

void CameraSystemController::UpdateFog(float distance) {
    const float scale = distance / CameraDistanceDefault;
    if (std::abs(std::exchange(_cameraDistance, scale) - scale) <= 0.001f) return;
    // At distance 15 the scale is 15 / 25 = 0.6, and the shadows reach 0.6 * 29 = 17.4.
    SunLightSystem->SetFogDistanceScale(scale);
    SunLightSystem->MobileShadow->ShadowDistance = scale * ShadowDistanceDefault;
}

/// The light follows the character even while the rig does not, but only moves when the rig does.
void CameraSystemController::UpdateLight(Vector3 target) {
    if (std::exchange(_oldPos, Flattened(target)) == Flattened(target)) return;
    const SceneObject& character = *_characterController->CharacterContainer->Transfrom;
    const Vector3 ahead = character.Position() + character.Forward() * 0.5f;
    SunLightSystem->PointLight->Object()->SetPosition({ahead.x, 2, ahead.z});
}

}  // namespace game
