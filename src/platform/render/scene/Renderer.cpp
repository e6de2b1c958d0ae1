#include "platform/render/scene/Renderer.h"

#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Drawable.h"
#include "platform/render/scene/Light.h"
#include "platform/scene/World.h"

#include <algorithm>

#include <glm/geometric.hpp>

namespace platform {
namespace {

constexpr size_t MaxPointLights = 4;  // as many as shaders/include/Light.glsl has room for

Vector4 Radiance(const Light& light) {
    return Vector4(light.color.r, light.color.g, light.color.b, 0) * light.intensity;
}

}  // namespace

Renderer::Renderer(World& world) {
    world.AddStep(Stage::Draw, [this] { Draw(); });
}

void Renderer::Remove(Drawable* drawable) {
    // Usually the youngest ones go first: an effect, a bullet, the objects of a place that is left.
    const auto it = std::find(_drawables.rbegin(), _drawables.rend(), drawable);
    if (it != _drawables.rend()) _drawables.erase(std::next(it).base());
}

void Renderer::Draw() {
    if (!Window::Current()) return;
    std::vector<Handle<Camera>> cameras(_cameras.begin(), _cameras.end());
    std::ranges::stable_sort(cameras, {}, [](const Handle<Camera>& it) { return it->order; });
    const auto clears = [](const Handle<Camera>& it) {
        return !it->target && it->clear == Camera::Clear::Color;
    };
    if (std::ranges::none_of(cameras, clears)) {
        SetRenderTarget(nullptr);
        Clear({0, 0, 0, 1});
    }
    for (const Handle<Camera>& camera : cameras) {
        if (camera) Guarded("drawing a camera", [&] { Draw(*camera); });
    }
    SetRenderTarget(nullptr);
    Overlay.Raise();
}

void Renderer::Draw(Camera& camera) {
    BeforeCamera.Raise(camera);

    SetRenderTarget(camera.target.get());
    if (camera.clear == Camera::Clear::Color) Clear(camera.background);
    if (camera.clear == Camera::Clear::Depth) ClearDepth();
    SetViewUniforms(camera);
    SetLightUniforms(camera);
    SetWindingFlipped(camera.windingFlipped);
    Collect(camera);
    _list.Draw(RenderQueue::Opaque);
    _list.Draw(RenderQueue::Transparent);
    SetWindingFlipped(false);
    for (const auto& buffer : std::vector(camera.afterTransparent)) {
        for (const auto& step : buffer->steps) step(camera);
    }

    SetRenderTarget(camera.target.get());
    AfterCamera.Raise(camera);
}

void Renderer::Collect(const Camera& camera) {
    const Frustum frustum(camera.Projection() * camera.WorldToCamera());
    _list.Begin(camera);
    for (Drawable* drawable : _drawables) {
        if ((camera.layers >> drawable->Object()->Layer() & 1) == 0) continue;
        if (frustum.Intersects(drawable->WorldBounds())) drawable->Collect(_list, camera);
    }
}

void Renderer::SetViewUniforms(const Camera& camera) const {
    static const ShaderName viewProjection("_ViewProjection"), position("_CameraPosition"), fog("_FogColor");
    Uniforms& values = GlobalUniforms();
    const Matrix toCamera = camera.WorldToCamera();
    values.SetMatrix(viewProjection, camera.Projection() * toCamera);
    values.SetVector(position, glm::inverse(toCamera)[3]);
    values.SetColor(fog, camera.background);
}

void Renderer::SetLightUniforms(const Camera& camera) const {
    static const ShaderName toSun("_ToSun"), sunColor("_SunColor"), ambientColor("_AmbientColor"),
        lamps("_PointLights"), lampCount("_PointLightCount"), shadows("_SunShadows");
    Uniforms& values = GlobalUniforms();
    values.SetFloat(shadows, camera.light ? 0 : 1);
    if (camera.light) {
        values.SetVector(toSun, Vector4(-Normalized(camera.light->direction), 0));
        values.SetColor(sunColor, camera.light->sun);
        values.SetColor(ambientColor, camera.light->ambient);
        values.SetFloat(lampCount, 0);
        return;
    }
    values.SetColor(ambientColor, ambient);

    const auto sun = std::ranges::find(_lights, Light::Type::Directional, [](Light* it) { return it->type; });
    const bool shines = sun != _lights.end();
    values.SetVector(toSun, Vector4(shines ? -(*sun)->Object()->Forward() : Vector3(0, 1, 0), 0));
    values.SetVector(sunColor, shines ? Radiance(**sun) : Vector4(0, 0, 0, 0));

    const Vector3 focus = camera.Object()->Position() + camera.Object()->Forward() * 20.0f;
    std::vector<const Light*> near;
    for (const Light* light : _lights) {
        if (light->type == Light::Type::Point && light->intensity > 0) near.push_back(light);
    }
    std::ranges::stable_sort(
        near, {}, [&](const Light* it) { return Distance(it->Object()->Position(), focus) - it->range; });
    near.resize(std::min(near.size(), MaxPointLights));
    std::vector<Matrix> packed;
    for (const Light* light : near) {
        Matrix& lamp = packed.emplace_back(0);
        lamp[0] = Vector4(light->Object()->Position(), 1 / light->range);
        lamp[1] = Radiance(*light);
    }
    values.SetMatrices(lamps, std::move(packed));
    values.SetFloat(lampCount, float(near.size()));
}

}  // namespace platform
