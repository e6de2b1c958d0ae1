/*
 * Turns a list of world-space points into a ribbon of quads that faces the camera. WorldBounds
 * gives a box around the ribbon for any viewing direction, while Collect rebuilds the quads for
 * the camera at hand, since their sides depend on the eye position. ColorAt supplies blended or
 * stepped colours.
 */
#include "platform/render/scene/LineRenderer.h"

#include "platform/render/scene/Camera.h"
#include "platform/render/scene/DrawList.h"
#include "platform/scene/Fields.h"

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {

void LineRenderer::Read(Fields& fields) {
    Drawable::Read(fields);
    fields.Get("points", _points);
    fields.Get("startWidth", startWidth);
    fields.Get("endWidth", endWidth);
    fields.Get("colors", gradient.colors);
    fields.Get("colorSteps", colorSteps);
}

Color LineRenderer::ColorAt(float fraction) const {
    if (colorSteps.empty()) return gradient.At(fraction);
    // Steps {0.5, 1} give colour 0 up to and including 0.5 and colour 1 beyond it. Past the last
    // step, the index is capped at the last colour.
    size_t index = 0;
    while (index < colorSteps.size() && fraction > colorSteps[index]) ++index;
    return gradient.colors[std::min(index, gradient.colors.size() - 1)];
}

Box LineRenderer::WorldBounds() {
    if (_points.empty()) return {};
    Box bounds{_points[0], _points[0]};
    for (const Vector3 point : _points) bounds.Include(point);
    const float reach = std::max(startWidth, endWidth) / 2;
    return {bounds.min - reach, bounds.max + reach};
}

void LineRenderer::Collect(DrawList& list, const Camera& camera) {
    if (_points.size() < 2) return;
    const Vector3 eye = glm::inverse(camera.WorldToCamera())[3];
    const size_t last = _points.size() - 1;
    float length = 0, distance = 0;
    for (size_t i = 1; i <= last; ++i) length += Distance(_points[i - 1], _points[i]);
    // Points that all coincide would make the division by length below 0 / 0.
    if (length == 0) return;
    _billboards.Clear();
    BillboardBatch::Vertex before[2];
    for (size_t i = 0; i <= last; ++i) {
        if (i > 0) distance += Distance(_points[i - 1], _points[i]);
        const float along = distance / length;
        // An inner point takes the direction between its two neighbours, so adjoining quads share
        // an edge there; an end point has only its one segment.
        const Vector3 tangent = _points[std::min(i + 1, last)] - _points[i == 0 ? 0 : i - 1];
        // For points at 0, 1 and 4 on a line and widths 1 to 3, the middle point has along = 0.25
        // and a half width of 0.75.
        const Vector3 side =
            Normalized(glm::cross(tangent, _points[i] - eye)) * (Lerp(startWidth, endWidth, along) / 2);
        const Color color = ColorAt(along);
        const BillboardBatch::Vertex now[2] = {{_points[i] - side, {distance, 0}, color},
                                               {_points[i] + side, {distance, 1}, color}};
        if (i > 0) _billboards.Add(before[0], before[1], now[1], now[0]);
        before[0] = now[0];
        before[1] = now[1];
    }
    list.AddVertices(*this, _billboards.Upload(), _points[last / 2]);
}

}  // namespace platform
