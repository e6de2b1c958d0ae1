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

/// Draws a world in the drawing stage of each frame: `world.Single<Renderer>()`. Cameras follow each other by
/// their order, then comes the interface. Nothing is drawn while there is no window.
class Renderer {
 public:
    explicit Renderer(World& world);

    /// Before a camera looks at what it sees: the moment to draw what its picture needs, such as shadows.
    Event<Camera&> BeforeCamera;
    /// After a camera has drawn everything; its picture is still the target.
    Event<Camera&> AfterCamera;
    /// After the last camera, with the window as target: the interface draws itself here.
    Event<> Overlay;

    /// The light that comes from everywhere.
    Color ambient{0.4f, 0.4f, 0.4f, 1};

    /// Off skips the drawing stage, as in a scripted run between its screenshots. Whoever calls
    /// Camera::Render in every frame checks it too.
    bool enabled = true;

    void Draw();
    void Draw(Camera& camera);

 private:
    friend class Camera;
    friend class Drawable;
    friend class Light;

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
};

}  // namespace platform
