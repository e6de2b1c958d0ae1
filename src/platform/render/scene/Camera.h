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

/// Steps that run after a camera's transparent queue, while its render target is still bound.
struct CommandBuffer {
    std::string name;
    std::vector<std::function<void(Camera&)>> steps;
};

/// Renders along its object's forward axis, every frame while enabled; a disabled camera renders on request.
///
/// Screen positions are pixels from the lower left corner, viewport positions run from 0 to 1; z is the view
/// depth.
class Camera final : public Component {
 public:
    enum class Clear { Color, Depth, Nothing };
    /// Replaces the scene's lighting, without shadows or fog: for model previews in the UI.
    struct LightOverride {
        Vector3 direction{0, -1, 0};
        Color sun;
        Color ambient;
    };

    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    bool orthographic = false;
    float fieldOfView = 60;  ///< vertical, in degrees
    float size = 5;          ///< half the height of an orthographic view
    float near = 0.3f;
    float far = 1000;
    int order = 0;          ///< lower renders first
    uint32_t layers = ~0u;  ///< culling mask
    Clear clear = Clear::Color;
    Color background{0, 0, 0, 1};
    RenderTexturePtr target;  ///< null: the window
    std::optional<LightOverride> light;
    bool windingFlipped = false;  ///< for mirrored views
    std::vector<std::shared_ptr<CommandBuffer>> afterTransparent;

    /// Replacement shader: draws each object with the pass whose value for `tag` matches the object's
    /// material, and skips objects without one.
    void SetReplacement(ShaderPtr shader, std::string tag);
    void ResetReplacement() { SetReplacement(nullptr, ""); }
    const ShaderPtr& ReplacementShader() const { return _replacement; }
    const std::string& ReplacementTag() const { return _replacementTag; }

    /// Renders now, with its callbacks.
    void Render();

    Vector2 PixelSize() const;
    float Aspect() const { return PixelSize().x / PixelSize().y; }

    /// Override the computed matrices; nullopt restores them.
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
