/*
 * Three independent visual effects. The fader steps a shared alpha toward shown or hidden, one
 * request at a time. The streamer splits its work: the Play routine only changes the current
 * length, and OnFrame rebuilds the line from it, so the wave keeps moving while the length holds.
 * The last one switches its camera to a replacement shader for as long as it is enabled.
 */
#include "location/scene/rendering/effects/MaterialEffects.h"

#include "platform/base/random/Random.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <cmath>

namespace game {

void MaterialColorFader::Read(Fields& fields) {
    fields.Offer<&MaterialColorFader::ShowTrue>("ShowTrue", this);
    fields.Offer<&MaterialColorFader::ShowFalse>("ShowFalse", this);
}

void MaterialColorFader::ShowTrue() {
    // The renderers must be on before the fade, or its rising alpha would not be seen.
    EnableRenderers(true);
    _show = true;
    _isFinish = false;
}

void MaterialColorFader::ShowFalse() {
    _show = false;
    _isFinish = false;
}

/// Restarting every frame lets a new request reverse a running fade.
void MaterialColorFader::OnFrame() {
    if (_isFinish) return;
    _fade.Stop();
    _fade = StartRoutine(Fade(_show));
}

Routine MaterialColorFader::Fade(bool in) {
    // Starts from the stored alpha, so a reversed fade continues where the other stood: turned
    // around at 0.45, it sets 0.45 again and then 0.3.
    for (float alpha = fadeAmount; in ? alpha <= 1 : alpha >= 0; alpha += in ? 0.15f : -0.15f) {
        SetAlpha(alpha);
        co_await EndOfFrame{};
    }
    // Hiding waits for the end of the fade, so the children stay drawn while they grow
    // transparent.
    if (!in) EnableRenderers(false);
    // Until this is set, OnFrame goes on restarting the routine.
    _isFinish = true;
}

void MaterialColorFader::EnableRenderers(bool enabled) {
    for (const SceneObject* child : Object()->Children()) {
        if (auto* renderer = child->Find<Drawable>()) renderer->SetEnabled(enabled);
    }
}

void MaterialColorFader::SetAlpha(float alpha) {
    fadeAmount = alpha;
    for (const SceneObject* child : Object()->Children()) {
        auto* renderer = child->Find<Drawable>();
        if (!renderer) continue;
        // Reads the colour first so that only alpha changes and each child keeps its own tint.
        Color color = renderer->OwnMaterial().GetColor(MainColor);
        color.a = alpha;
        renderer->OwnMaterial().SetColor(MainColor, color);
    }
}

void ShiftingEffectLine::Read(Fields& fields) {
    fields.Need("lineRenderer", _lineRenderer);
    fields.Need("particleSystem", _particleSystem);
    fields.Get("speed", speed);
    fields.Get("freq", freq);
    fields.Get("amplitude", amplitude);
    fields.Get("length", _length);
}

void ShiftingEffectLine::OnCreate() {
    constexpr Color colors[] = {{1, 0, 0, 1}, {1, 0.92f, 0.016f, 1}, {1, 0, 1, 1},
                                {0, 1, 0, 1}, {0, 0.6f, 1, 1},       {1, 0.5f, 0, 1}};
    LineRenderer& line = *_lineRenderer;
    line.SetPointCount(2);
    // Stays hidden until OnFrame has placed the points for the first time.
    line.SetEnabled(false);
    line.SetSortingLayer("Effects");
    line.SetSortingOrder(10000);
    line.gradient.colors = {Random::Shared().Pick(colors)};
    // The first matrix column's length is the x scale, so the width follows the object's size: a
    // scale of 2 gives 60.
    line.startWidth = line.endWidth = 30 * Length(Vector3(Object()->WorldMatrix()[0]));
}

Routine ShiftingEffectLine::Play() {
    _particleSystem->Play();
    _needRepos = true;
    for (float grown = 0; grown < 1; grown += 0.15f) {
        _tempLength = grown * _length;
        co_await EndOfFrame{};
    }
    // The loop's last step is 0.9, so the full length is set here.
    _tempLength = _length;
    co_await Seconds{0.8};
    // From here on the particles stay where the tip was, while the line shrinks back.
    _needRepos = false;
    for (float shrunk = 0; shrunk < 1; shrunk += 0.2f) {
        _tempLength = (1 - shrunk) * _length;
        co_await EndOfFrame{};
    }
    _tempLength = 0;
}

void ShiftingEffectLine::OnFrame() {
    // Adds points as the line grows: 2 at length 0, 7 at half and 12 at full length. At least 2
    // also keeps count - 1 from being zero below.
    const int count = RoundToInt(2 + 10 * _tempLength / _length);
    const float compression =
        _tempLength < 1e-5f ? 0 : _length / _tempLength;  // a short line has as many waves
    _lineRenderer->SetPointCount(count);
    for (int i = 0; i < count; ++i) {
        const float along = _tempLength / static_cast<float>(count - 1) * static_cast<float>(i);
        // A triangle that is zero at both ends and highest in the middle, so the base and the tip
        // do not sway. At length 200 it peaks at 100, which with amplitude 25 allows a sideways
        // offset of 25.
        const float envelope = _tempLength / 2 - std::abs(_tempLength / 2 - along);
        // Compression cancels the current length: the phase at the tip is _length * freq, 80
        // radians by default, at any length above the threshold.
        const auto wave = static_cast<float>(std::sin(compression * (along * freq) + Time().realNow * speed));
        const Vector3 point = Object()->ToWorld({envelope / 100 * wave * amplitude, along, 0});
        _lineRenderer->SetPoint(i, point);
        if (i == count - 1 && _needRepos) _particleSystem->Object()->SetPosition({point.x, point.y, 10});
    }
    _lineRenderer->SetEnabled(true);
}

void XRayReplacement::Read(Fields& fields) {
    std::string shader;
    fields.Need("shader", shader);
    // An empty name leaves XRayShader as it was.
    if (!shader.empty()) XRayShader = Shader::Find(shader);
}

void XRayReplacement::OnEnable() {
    if (auto* camera = Object()->Find<Camera>()) camera->SetReplacement(XRayShader, "XRay");
}

void XRayReplacement::OnDisable() {
    if (auto* camera = Object()->Find<Camera>()) camera->ResetReplacement();
}

}  // namespace game
