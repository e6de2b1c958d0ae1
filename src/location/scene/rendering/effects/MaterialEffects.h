#pragma once

#include "design/Namespace.h"
#include "platform/render/Shader.h"
#include "platform/scene/Component.h"

namespace platform {
class LineRenderer;
class ParticleSystem;
}  // namespace platform

namespace game {

/// Fades the renderers of its direct children in and out through the alpha of `_Color`, 0.15 a frame. Starts
/// hidden.
class MaterialColorFader final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { EnableRenderers(false); }
    void OnFrame() override;

    void ShowTrue();
    void ShowFalse();

 private:
    Routine Fade(bool in);
    void EnableRenderers(bool enabled);
    void SetAlpha(float alpha);

    bool _show = false;
    bool _isFinish = true;
    float fadeAmount = 0;
    RoutineHandle _fade;
};

/// A wavy streamer of a random colour that grows along its y axis with particles at its tip, holds and
/// shrinks, once.
class ShiftingEffectLine final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnStart() override { StartRoutine(Play()); }
    void OnFrame() override;

    float speed = 20;
    float freq = 0.4f;
    float amplitude = 25;

 private:
    Routine Play();

    Handle<LineRenderer> _lineRenderer;
    Handle<ParticleSystem> _particleSystem;
    float _length = 200;
    float _tempLength = 0;    // the current length
    bool _needRepos = false;  // the particles follow the tip
};

/// While enabled, the camera on its object renders with a replacement shader for the tag "XRay". In a
/// location that camera follows the view camera with the same projection and no clear, and shows the player
/// behind cover.
class XRayReplacement final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    ShaderPtr XRayShader;
};

}  // namespace game
