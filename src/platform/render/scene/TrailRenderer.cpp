/*
 * Samples both ends of the edge in world space while active and joins neighbouring samples into
 * quads that fade with age. `_opacity` is also the active flag: Activate raises it, a fade lowers
 * it, and at zero the samples are dropped. Only OnLateFrame adds samples; WorldBounds and Collect
 * just read them.
 */
#include "platform/render/scene/TrailRenderer.h"

#include "platform/render/scene/DrawList.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

void TrailRenderer::Read(Fields& fields) {
    Drawable::Read(fields);
    fields.Get("base", base);
    fields.Get("tip", tip);
    fields.Get("lifetime", lifetime);
    fields.Get("colors", gradient.colors);
}

void TrailRenderer::OnDisable() {
    Drawable::OnDisable();
    Deactivate();
}

void TrailRenderer::Activate() {
    _opacity = 1;
    _fadeRate = 0;
}

void TrailRenderer::Deactivate() {
    _opacity = 0;
    // Otherwise the next Activate would join its first sample to the place where the last trail
    // ended.
    _samples.clear();
}

void TrailRenderer::StopSmoothly(float seconds) {
    if (seconds <= 0) return Deactivate();
    // From full opacity, 0.5 seconds give a rate of 2, so a frame of 0.1 s takes off 0.2.
    _fadeRate = 1 / seconds;
}

void TrailRenderer::OnLateFrame() {
    if (!IsActive() || Time().delta <= 0) return;
    _opacity -= _fadeRate * float(Time().delta);
    if (!IsActive()) return Deactivate();
    _samples.push_front({Object()->ToWorld(base), Object()->ToWorld(tip), Time().now});
    while (_samples.size() > 1 && Time().now - _samples.back().time > lifetime) _samples.pop_back();
}

Box TrailRenderer::WorldBounds() {
    if (_samples.empty()) return {};
    Box bounds{_samples[0].tip, _samples[0].tip};
    for (const Sample& sample : _samples) {
        bounds.Include(sample.base);
        bounds.Include(sample.tip);
    }
    return bounds;
}

void TrailRenderer::Collect(DrawList& list, const Camera&) {
    if (_samples.size() < 2) return;
    const auto vertex = [&](const Sample& sample, bool atTip) {
        // With a lifetime of 0.2, a sample 0.05 s old has age 0.25.
        const float age = Clamp01(float(Time().now - sample.time) / lifetime);
        Color color = gradient.At(age);
        color.a *= atTip ? _opacity : 0;
        return BillboardBatch::Vertex{atTip ? sample.tip : sample.base, {age, atTip ? 1 : 0}, color};
    };
    _quads.Clear();
    for (size_t i = 1; i < _samples.size(); ++i) {
        const Sample &newer = _samples[i - 1], &older = _samples[i];
        // The corners go round the quad; swapping the last two would cross its sides.
        _quads.Add(vertex(newer, false), vertex(newer, true), vertex(older, true), vertex(older, false));
    }
    list.AddVertices(*this, _quads.Upload(), _samples[0].tip);
}

}  // namespace platform
