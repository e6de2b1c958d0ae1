/*
 * Animates two things in the scene: the turning of a structure and the corner marks of a selector.
 * A rotation is requested through SetRotation, which either applies it at once or enables the
 * component so that OnLateFrame works towards it. The selector swings its corner meshes each frame
 * but lays out the corners only when its size changes.
 */
#include "builder/scene/structures/StructureMotion.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <numbers>

namespace game {

void BuilderRotationController::SetRotation(float angle, bool instant, float speed) {
    _nextAngle = angle;
    _rotationSpeed = speed;
    // The component is enabled only while a turn is under way, so a structure at rest costs no
    // frame updates.
    SetEnabled(!instant);
    if (!instant) return;
    _currentAngle = angle;
    Object()->SetEuler({0, angle, 0});
}

void BuilderRotationController::OnLateFrame() {
    // Turns the shorter way round: from 350 to 10 degrees is 20 degrees, which takes four frames
    // at speed 5 and 60 frames a second.
    _currentAngle =
        MoveTowardsAngle(_currentAngle, _nextAngle, _rotationSpeed * static_cast<float>(Time().delta) * 60);
    Object()->SetEuler({0, _currentAngle, 0});
    // Compares by angle difference, so 360 and 0 count as equal. The instant call then sets the
    // exact target and disables the component.
    if (std::abs(DeltaAngle(_currentAngle, _nextAngle)) < 1e-3f) SetRotation(_nextAngle, true);
}

void BuilderSelectorController::Read(Fields& fields) {
    fields.Need("corners", Corners);
    if (!Corners.empty() && Corners.size() != 4) fields.Report("needs four corners");
    fields.Get("cornersMeshes", CornersMeshes);
    fields.Get("size", Size);
    fields.Get("amplitude", CornerMeshesAmplitude);
    fields.Get("speed", CornerMeshesSpeed);
}

Vector3 BuilderSelectorController::GetPosition(Vector3 position) const {
    return Object()->Position() + Object()->Rotation() * position;
}

Quaternion BuilderSelectorController::GetRotation(Quaternion rotation) const {
    return Object()->Rotation() * rotation;
}

void BuilderSelectorController::OnFrame() {
    constexpr float Period = 2 * std::numbers::pi_v<float>;
    _timer += static_cast<float>(Time().delta) * CornerMeshesSpeed;
    // Subtracting the period instead of resetting to zero keeps the swing smooth and stops the
    // timer from growing without limit.
    if (_timer >= Period) _timer -= Period;
    const float swing = std::sin(_timer) * CornerMeshesAmplitude;
    for (const Handle<SceneObject>& mesh : CornersMeshes) mesh->SetLocalPosition({swing, 0, swing});

    // The swing above has to stay ahead of this return, or it would stop once the size settles.
    if (Size == _sizeOld) return;
    _sizeOld = Size;
    constexpr struct {
        float x, z, yaw;
    } Layout[] = {{-0.5f, -0.5f, 0}, {0.5f, -0.5f, -90}, {-0.5f, 0.5f, 90}, {0.5f, 0.5f, 180}};
    for (size_t i = 0; i < std::size(Layout); ++i) {
        // Size.y is the depth along z. For a size of 4 by 2, the first corner lies at (-2, 0, -1)
        // and the last at (2, 0, 1), so Corners must be listed in the order of Layout.
        const Vector3 offset(Layout[i].x * Size.x, 0, Layout[i].z * Size.y);
        Corners.at(i)->SetPosition(GetPosition(offset));
        Corners.at(i)->SetRotation(GetRotation(FromEuler({0, Layout[i].yaw, 0})));
    }
}

}  // namespace game
