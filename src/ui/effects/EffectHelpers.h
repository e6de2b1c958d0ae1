#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class Drawable;
class Label;
}  // namespace platform

namespace game {

/// Sets a renderer's sorting layer and order whenever it is enabled.
class SortingLayerController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;

    Handle<Drawable> Renderer;
    std::string SortingLayer = "Default";
    int SortingOrder = 0;
};

/// Scrolls a texture of the renderer's shared material, and so of every renderer that shares it.
class TextureScroller final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFixedStep() override;

    Handle<Drawable> Renderer;
    std::string TextureField = "_MainTex";
    Vector2 Direction{0, 0};  ///< UV offset per second
};

/// Deactivates its object when it starts.
class ComponentDisable final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override;

    /// Disables the game's components, the colliders and the renderers on and below its object.
    void DisableObjects();
};

/// Calls back in its first playing frame and then once per interval of unscaled time.
class Timer final : public Component {
 public:
    void Init(float interval, std::function<void()> action, bool autoplay, bool once);
    void OnFrame() override;

    void Play() { _isPlaying = true; }
    void Pause() { _isPlaying = false; }
    void Dispose();

 private:
    std::function<void()> _onTime;
    float _value = 0;  // seconds until the next call
    float _interval = 0;
    bool _isPlaying = false;
    bool _once = false;
};

/// The labels of one row of a score table.
class VpTableItemController final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<Label> NumLabel;
    Handle<Label> StepsLabel;
    Handle<Label> ScoreLabel;
    Handle<Label> WinFailLabel;
    Handle<Label> DamageLabel;
    Handle<Label> FuuuFactorLabel;
};

}  // namespace game
