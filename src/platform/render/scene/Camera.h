#pragma once

#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Shader.h"
#include "platform/scene/Component.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

class Camera;

/// Steps that run right after a camera has drawn its transparent objects, while its picture is still the
/// target.
struct CommandBuffer {
    std::string name;
    std::vector<std::function<void(Camera&)>> steps;
};

/// Looks along the forward axis of its object and draws what it sees, every frame while it is switched on.
/// One that is switched off draws only when asked.
///
/// Screen positions are pixels from the lower left corner of its picture, viewport positions run from 0 to 1
/// over it; their third number is the distance in front of the camera.
class Camera final : public Component {
 public:
    enum class Clear { Color, Depth, Nothing };
    /// Light of its own, for figures that are shown outside the world. No shadows fall into it.
    struct LightOverride {
        Vector3 direction{0, -1, 0};
        Color sun;
        Color ambient;
    };

    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    bool orthographic = false;
    float fieldOfView = 60;  ///< degrees from the lower to the upper edge
    float size = 5;          ///< half the height of an orthographic view
    float near = 0.3f;
    float far = 1000;
    int order = 0;          ///< a camera with a lower one draws earlier
    uint32_t layers = ~0u;  ///< which it sees, one bit each
    Clear clear = Clear::Color;
    Color background{0, 0, 0, 1};
    RenderTexturePtr target;  ///< none: the window
    std::optional<LightOverride> light;
    bool windingFlipped = false;  ///< for mirrored views
    std::vector<std::shared_ptr<CommandBuffer>> afterTransparent;

    /// Draws every object with the pass of this shader that has the same value for the tag as the object's
    /// material. Objects without such a pass are not drawn.
    void SetReplacement(ShaderPtr shader, std::string tag);
    void ResetReplacement() { SetReplacement(nullptr, ""); }
    const ShaderPtr& ReplacementShader() const { return _replacement; }
    const std::string& ReplacementTag() const { return _replacementTag; }

    /// Draws now, with everything that belongs to it.
    void Render();

    Vector2 PixelSize() const;
    /// The viewport in pixels of the target; a camera always fills its target.
    Rect PixelRect() const { return {0, 0, PixelSize().x, PixelSize().y}; }
    float Aspect() const { return PixelSize().x / PixelSize().y; }

    /// Its own ones replace what follows from the fields above; none ends that.
    void SetProjection(std::optional<Matrix> projection) { _projectionOverride = projection; }
    void SetWorldToCamera(std::optional<Matrix> matrix) { _viewOverride = matrix; }
    Matrix Projection() const;
    Matrix WorldToCamera() const;

    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const;
    /// From the near plane through that pixel.
    Ray ScreenRay(Vector2 point) const;

 private:
    std::optional<Matrix> _projectionOverride;
    std::optional<Matrix> _viewOverride;
    ShaderPtr _replacement;
    std::string _replacementTag;
};

}  // namespace platform
