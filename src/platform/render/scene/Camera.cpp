/*
 * Holds the view settings of a scene object and converts points between world, viewport and
 * screen. While enabled, the camera is registered with the world's Renderer, which also does the
 * drawing. All conversions combine Projection and WorldToCamera, so an override of either affects
 * them as well.
 */
#include "platform/render/scene/Camera.h"

#include "platform/render/Projection.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <stdexcept>

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {

void Camera::Read(Fields& fields) {
    fields.Get("orthographic", orthographic);
    fields.Get("fieldOfView", fieldOfView);
    fields.Get("size", size);
    fields.Get("near", near);
    fields.Get("far", far);
    fields.Get("order", order);
    fields.Choice("clear", clear, {"color", "depth", "nothing"});
    fields.Get("background", background);
    std::vector<std::string> names;
    fields.Get("layers", names);
    // Without any names the layer mask keeps its previous value instead of becoming empty.
    if (!names.empty()) layers = LayerMaskOf(names);
}

void Camera::OnEnable() { GetWorld().Single<Renderer>().Add(this); }
void Camera::OnDisable() { GetWorld().Single<Renderer>().Remove(this); }

void Camera::SetReplacement(ShaderPtr shader, std::string tag) {
    _replacement = std::move(shader);
    _replacementTag = std::move(tag);
}

void Camera::Render() { GetWorld().Single<Renderer>().Draw(*this); }

Vector2 Camera::PixelSize() const {
    if (target) return {target->Width(), target->Height()};
    const Window* window = Window::Current();
    if (!window) throw std::logic_error("a camera without a render texture needs a window");
    return {window->Width(), window->Height()};
}

Matrix Camera::Projection() const {
    if (_projectionOverride) return *_projectionOverride;
    if (!orthographic) return Perspective(fieldOfView, Aspect(), near, far);
    // `size` is half the visible height: 5 at an aspect of 2 shows an area 20 wide and 10 high.
    const float width = size * Aspect();
    return Orthographic(-width, width, -size, size, near, far);
}

Matrix Camera::WorldToCamera() const {
    if (_viewOverride) return *_viewOverride;
    // The object's scale is left out, so a scaled parent does not distort the view.
    return glm::inverse(TransformMatrix(Object()->Position(), Object()->Rotation(), {1, 1, 1}));
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Vector4 seen = WorldToCamera() * Vector4(point, 1);
    const Vector4 projected = Projection() * seen;
    // z is the distance along the camera's axis, not the projected depth; ViewportToWorld expects
    // the same, which makes the two inverse to each other.
    return {projected.x / projected.w / 2 + 0.5f, projected.y / projected.w / 2 + 0.5f, seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const Matrix projection = Projection();
    const Vector4 onScreen = projection * Vector4(0, 0, point.z, 1);  // clip-space depth at this distance
    const Vector4 projected = Vector4(point.x * 2 - 1, point.y * 2 - 1, onScreen.z / onScreen.w, 1);
    const Vector4 world = glm::inverse(projection * WorldToCamera()) * projected;
    // The inverse projection leaves a w other than 1, and dividing by it yields the actual point.
    return Vector3(world) / world.w;
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    return WorldToViewport(point) * Vector3(PixelSize(), 1);
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
    return ViewportToWorld(point / Vector3(PixelSize(), 1));
}

Ray Camera::ScreenRay(Vector2 point) const {
    const Matrix toWorld = glm::inverse(Projection() * WorldToCamera());
    const Vector2 location = point / PixelSize() * 2.0f - 1.0f;
    // Clip depths -1 and 1 are the near and far planes. The ray starts on the near plane rather
    // than at the camera, so it also works for orthographic cameras, whose rays are parallel.
    const Vector4 start = toWorld * Vector4(location, -1, 1);
    const Vector4 end = toWorld * Vector4(location, 1, 1);
    const Vector3 origin = Vector3(start) / start.w;
    return {origin, Normalized(Vector3(end) / end.w - origin)};
}

}  // namespace platform
