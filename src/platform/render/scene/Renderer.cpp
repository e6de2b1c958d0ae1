/*
 * Draws the cameras of a world in order, then raises Overlay for the UI. For each camera it binds
 * the target, sets the global view and light uniforms, collects the drawables into the shared draw
 * list and draws the opaque queue before the transparent one. The uniforms are global and the list
 * is reused, so a camera has to be finished before the next begins. Prewarm sends the same path
 * through two special modes that replace culling with a sample of drawables.
 */
#include "platform/render/scene/Renderer.h"

#include "platform/base/random/Noise.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Drawable.h"
#include "platform/render/scene/Light.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <set>
#include <typeindex>

#include <glm/geometric.hpp>

namespace platform {
namespace {

constexpr size_t MaxPointLights = 12;  // the array size in shaders/include/LightVertex.glsl

Vector4 Radiance(const Light& light) {
    return Vector4(light.color.r, light.color.g, light.color.b, 0) * light.intensity;
}

}  // namespace

Renderer::Renderer(World& world) {
    // The step captures this, so the renderer must stay at its address for as long as the world
    // runs its steps. Direct calls to Draw do not check enabled.
    world.AddStep(Stage::Draw, [this] {
        if (enabled) Draw();
    });
}

void Renderer::Remove(Drawable* drawable) {
    // Search from the back: the newest drawables are usually removed first.
    const auto it = std::find(_drawables.rbegin(), _drawables.rend(), drawable);
    // The base of a reverse iterator is the element after the one it refers to, so the iterator is
    // advanced once first: for b in a, b, c, it.base() is c and next(it).base() is b.
    if (it != _drawables.rend()) _drawables.erase(std::next(it).base());
}

void Renderer::Draw() {
    if (!Window::Current()) return;
    DrawCameras();
    // The last camera may have left a target of its own bound, but the overlay belongs in the
    // window.
    SetRenderTarget(nullptr);
    Overlay.Raise();
}

void Renderer::Prewarm() {
    if (!Window::Current()) return;
    for (const Mode mode : {Mode::Prewarm, Mode::PrewarmPointLights}) {
        _mode = mode;
        DrawCameras();
    }
    _mode = Mode::Normal;
}

void Renderer::DrawCameras() {
    // Event handlers and steps run while cameras draw and may destroy one. The handles are a copy
    // of the list, and a camera that is gone by its turn is skipped.
    std::vector<Handle<Camera>> cameras(_cameras.begin(), _cameras.end());
    // Cameras of equal order keep the order in which they were added.
    std::ranges::stable_sort(cameras, {}, [](const Handle<Camera>& it) { return it->order; });
    const auto clears = [](const Handle<Camera>& it) {
        return !it->target && it->clear == Camera::Clear::Color;
    };
    // When no camera clears the window's colour, it is cleared to black here so that the previous
    // content does not show through. Cameras with their own target do not count.
    if (std::ranges::none_of(cameras, clears)) {
        SetRenderTarget(nullptr);
        Clear({0, 0, 0, 1});
    }
    for (const Handle<Camera>& camera : cameras) {
        if (camera) Guarded("drawing a camera", [&] { Draw(*camera); });
    }
}

void Renderer::Draw(Camera& camera) {
    // Handlers may render other views and change the target and uniforms, so this comes before any
    // state is set for the camera.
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
    // Iterating over a copy lets a step add or remove buffers of this camera.
    for (const auto& buffer : std::vector(camera.afterTransparent)) {
        for (const auto& step : buffer->steps) step(camera);
    }

    // The steps may have bound other targets, and AfterCamera promises the camera's own.
    SetRenderTarget(camera.target.get());
    AfterCamera.Raise(camera);
}

void Renderer::Collect(const Camera& camera) {
    const Frustum frustum(camera.Projection() * camera.WorldToCamera());
    _list.Begin(camera);
    std::set<std::pair<const Material*, std::type_index>> sampled;
    for (Drawable* drawable : _drawables) {
        // Bit n of the mask stands for layer n: with a mask of 10, binary 1010, layers 1 and 3 are
        // drawn and layer 2 is skipped. This holds for prewarming too.
        if ((camera.layers >> drawable->Object()->Layer() & 1) == 0) continue;
        // Prewarming takes one drawable of each kind and material, wherever it is.
        const bool isDrawn =
            _mode == Mode::Normal
                ? frustum.Intersects(drawable->WorldBounds())
                : sampled.emplace(drawable->SharedMaterial().get(), typeid(*drawable)).second;
        if (isDrawn) drawable->Collect(_list, camera);
    }
}

void Renderer::SetViewUniforms(const Camera& camera) const {
    static const ShaderName viewProjection("_ViewProjection"), position("_CameraPosition"),
        screenSize("_ScreenSize");
    Uniforms& uniforms = GlobalUniforms();
    const Matrix toCamera = camera.WorldToCamera();
    uniforms.SetMatrix(viewProjection, camera.Projection() * toCamera);
    // The last column of the camera-to-world matrix is the camera's position.
    uniforms.SetVector(position, glm::inverse(toCamera)[3]);
    uniforms.SetVector(screenSize, Vector4(camera.PixelSize(), 0, 0));
}

void Renderer::SetLightUniforms(const Camera& camera) const {
    static const ShaderName toSun("_ToSun"), sunColor("_SunColor"), ambientColor("_AmbientColor"),
        fogColor("_FogColor"), sceneEffects("_SceneEffects"), pointLights("_PointLights"),
        pointLightCount("_PointLightCount"), keyword("POINT_LIGHTS"), surfaceSaturation("_Saturation");
    Uniforms& uniforms = GlobalUniforms();
    std::vector<Matrix> packed;
    // A camera with its own light setup shows full saturation, no fog and no point lights,
    // whatever the scene has.
    uniforms.SetFloat(sceneEffects, camera.light ? 0 : 1);
    uniforms.SetFloat(surfaceSaturation, camera.light ? 1 : saturation);
    // Dialogs switch this keyword. As a uniform it costs no second variant of every shader, and no hitch.
    static const ShaderName fogKeyword("FOG"), fogStrength("_FogStrength");
    uniforms.SetFloat(fogStrength, !camera.light && IsGlobalKeyword(fogKeyword) ? 1 : 0);
    if (camera.light) {
        uniforms.SetVector(toSun, Vector4(-Normalized(camera.light->direction), 0));
        uniforms.SetColor(sunColor, camera.light->sun);
        uniforms.SetColor(ambientColor, camera.light->ambient);
    } else {
        const auto sun =
            std::ranges::find(_lights, Light::Type::Directional, [](Light* it) { return it->type; });
        const bool hasSun = sun != _lights.end();
        const Vector4 radiance = hasSun ? Radiance(**sun) : Vector4(0, 0, 0, 0);
        // Without a sun the direction points straight up, so shaders still get a unit vector,
        // while the zero radiance removes its light.
        uniforms.SetVector(toSun, Vector4(hasSun ? -(*sun)->Object()->Forward() : Vector3(0, 1, 0), 0));
        uniforms.SetVector(sunColor, radiance);
        uniforms.SetColor(ambientColor, ambient);
        // Haze scatters the light around it, so it follows the time of day.
        uniforms.SetVector(fogColor, Vector4(ambient.r, ambient.g, ambient.b, 1) * 0.6f + radiance * 0.25f);
        packed = PackPointLights(camera);
    }
    // Prewarming forces the keyword off in one pass and on in the other, so both variants are
    // drawn regardless of the lights in view.
    SetGlobalKeyword(keyword, _mode == Mode::Normal ? !packed.empty() : _mode == Mode::PrewarmPointLights);
    uniforms.SetFloat(pointLightCount, float(packed.size()));
    // The matrices are moved away here, so the keyword and the count have to be taken from them
    // first.
    uniforms.SetMatrices(pointLights, std::move(packed));
}

std::vector<Matrix> Renderer::PackPointLights(const Camera& camera) const {
    const Matrix toCamera = camera.WorldToCamera();
    const Frustum frustum(camera.Projection() * toCamera);
    std::vector<std::pair<float, const Light*>> visible;  // by distance from the view axis
    for (const Light* light : _lights) {
        // Leaving out a range of 0 also keeps the 1 / range below finite.
        if (light->type != Light::Type::Point || light->intensity <= 0 || light->range <= 0) continue;
        const Vector3 position = light->Object()->Position();
        if (!frustum.Intersects(Box::Around(position, Vector3(light->range * 2)))) continue;
        // Only x and y in camera space count, not depth: a light at (3, 4, -20) has the distance
        // 5.
        visible.emplace_back(Length(Vector2(toCamera * Vector4(position, 1))), light);
    }
    std::ranges::stable_sort(visible, {}, [](const auto& it) { return it.first; });
    visible.resize(std::min(visible.size(), MaxPointLights));

    std::vector<Matrix> packed;
    for (const auto& [distance, light] : visible) {
        const Vector3 position = light->Object()->Position();
        // Mixing the position into the second coordinate makes lamps in different places waver out
        // of step.
        const float noise = PerlinNoise(float(light->Time().now) * 5, position.x * 1.7f + position.z * 2.3f);
        Matrix& entry = packed.emplace_back(0);
        entry[0] = Vector4(position, 1 / light->range);
        // A flicker of 0.2 and a noise of 0.75 give a factor of 1.1; a noise of 0.5 leaves the
        // intensity unchanged.
        entry[1] = Radiance(*light) * pointLightScale * (1 + light->flicker * (noise * 2 - 1));
    }
    return packed;
}

}  // namespace platform
