#pragma once

#include "platform/base/Event.h"
#include "platform/base/Vector.h"
#include "platform/render/scene/DrawList.h"

#include <vector>

namespace platform {

class Camera;
class Drawable;
class Light;
class World;

/// Renders a world in Stage::Draw: `world.Single<Renderer>()`. Cameras render by their order, then the UI.
/// Does nothing without a window.
class Renderer {
 public:
    explicit Renderer(World& world);

    /// Raised before a camera culls: render its shadow map or reflection here.
    Event<Camera&> BeforeCamera;
    /// Raised after a camera has rendered, with its target still bound.
    Event<Camera&> AfterCamera;
    /// Raised after the last camera, with the window bound: the UI draws here.
    Event<> Overlay;

    Color ambient{0.4f, 0.4f, 0.4f, 1};
    /// Scales every point light: the exposure of a bright scene, in which lamps hardly show.
    float pointLightScale = 1;
    /// Of surfaces in the sun and the ambient light; moonlight shows less colour than day does.
    float saturation = 1;

    /// Off skips the drawing stage, as in a scripted run between its screenshots. Whoever calls
    /// Camera::Render in every frame checks it too.
    bool enabled = true;

    void Draw();
    void Draw(Camera& camera);
    /// Has the driver compile every shader variant that the enabled drawables can need, in view or not, with
    /// and without point lights. A driver finishes that only in a draw call, so this overwrites the frame.
    void Prewarm();

 private:
    friend class Camera;
    friend class Drawable;
    friend class Light;

    enum class Mode { Normal, Prewarm, PrewarmPointLights };

    void DrawCameras();
    void Add(Camera* camera) { _cameras.push_back(camera); }
    void Add(Light* light) { _lights.push_back(light); }
    void Add(Drawable* drawable) { _drawables.push_back(drawable); }
    void Remove(Camera* camera) { std::erase(_cameras, camera); }
    void Remove(Light* light) { std::erase(_lights, light); }
    void Remove(Drawable* drawable);

    void SetViewUniforms(const Camera& camera) const;
    void SetLightUniforms(const Camera& camera) const;
    std::vector<Matrix> PackPointLights(const Camera& camera) const;
    void Collect(const Camera& camera);

    std::vector<Camera*> _cameras;
    std::vector<Light*> _lights;
    std::vector<Drawable*> _drawables;
    DrawList _list;
    Mode _mode = Mode::Normal;
};

}  // namespace platform
