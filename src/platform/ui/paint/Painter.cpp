/*
 * Converts sprites, rectangles and text into coloured quads for the mesh. Each shape is culled
 * first, then laid out in surface coordinates, and goes through AddQuad or AddTexture to Add,
 * which clips it and hands the pieces to the mesh. SetTransform decides both the raster resolution
 * and whether coordinates are whole pixels. Transform, alpha, material and clip edges act on what
 * is added after them. Clip pushes and pops must pair up, while fills and tiles take their
 * temporary edges off again themselves.
 */
#include "platform/ui/paint/Painter.h"

#include "platform/base/Math.h"
#include "platform/ui/paint/Atlas.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/sprites/Sprite.h"
#include "platform/ui/text/TextLayout.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float MaxGlyphSize = 256;     // pixels of an em in the atlas; beyond that, glyphs are stretched
constexpr float CapitalHeight = 0.71f;  // in ems, of all our fonts
constexpr float OutlineWidth = 1.25f;
constexpr int EllipseEdges = 48;
constexpr float MaxTiles = 4096;
constexpr int MaxRadius = 500;  // pixels

Color Multiply(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// Bilinear: x runs from left to right and y from bottom to top, both from 0 to 1.
Color At(const CornerColors& colors, float x, float y) {
    return Lerp(Lerp(colors.bottomLeft, colors.bottomRight, x), Lerp(colors.topLeft, colors.topRight, x), y);
}

}  // namespace

// SetTransform runs here so that the pixel density follows `space` even if the caller draws before
// setting a transform.
Painter::Painter(CanvasMesh& mesh, const Space& space) : _mesh(mesh), _space(space) {
    _mesh.Begin();
    SetTransform(Matrix(1));
}

void Painter::SetTransform(const Matrix& elementToCanvas) {
    _transform = elementToCanvas;
    // On a screen canvas the transform includes pixelsPerUnit, so the scale is measured relative
    // to it.
    const float atRest = _space.isScreen ? _space.pixelsPerUnit : 1;
    const Vector3 right(_transform[0]), up(_transform[1]);
    const float scale = std::max(Length(right), Length(up)) / atRest;
    // Power-of-two steps: a small scale animation stretches the raster, only a large one re-rasterises.
    const float step = std::exp2(std::ceil(std::log2(std::clamp(scale, 0.1f, 8.0f) / 1.25f)));
    // Scales above 0.625 and up to 1.25 share a step of 1; 1.3 gives log2(1.04), rounded up to 1,
    // and so a step of 2. The clamp keeps the step between 1/8 and 8.
    _pixelDensity = _space.pixelsPerUnit * step;
    const auto same = [](float a, float b) { return std::abs(a - b) < 0.001f; };
    // The axes must match those of a canvas at rest to within 0.001. Translation is free, because
    // ToSurface and AddGlyphs round positions to pixels themselves.
    _pixelAligned =
        _space.isScreen && same(right.x, atRest) && same(up.y, atRest) && same(right.y, 0) && same(up.x, 0);
}

Vector3 Painter::ToCanvas(Vector2 point) const {
    return Vector3(_transform[0]) * point.x + Vector3(_transform[1]) * point.y + Vector3(_transform[3]);
}

uint32_t Painter::Pack(Color color) const {
    // Red takes the lowest byte and alpha the highest, which ClipArea relies on for fading. The
    // group alpha is applied here, so colours passed in must not contain it already.
    const auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a * _alpha) << 24;
}

// Clipping

void Painter::AddClipEdge(Vector2 onEdge, Vector2 inward) { _clip.AddEdge(_transform, onEdge, inward); }

// The edges join those already present, so nested clips intersect. _clipStarts keeps the earlier
// count, to which PopClip returns.
void Painter::PushClip(const Rect& rect, float fadeBottom, float fadeTop) {
    _clipStarts.push_back(_clip.Edges());
    AddClipEdge({rect.x, rect.y}, {1, 0});
    _clip.AddEdge(_transform, {rect.x, rect.y}, {0, 1}, fadeBottom);
    AddClipEdge({rect.x + rect.width, rect.y + rect.height}, {-1, 0});
    _clip.AddEdge(_transform, {rect.x + rect.width, rect.y + rect.height}, {0, -1}, fadeTop);
}

void Painter::PushEllipseClip(const Rect& rect) {
    _clipStarts.push_back(_clip.Edges());
    const Vector2 radii = Vector2(rect.width, rect.height) / 2.0f;
    for (int i = 0; i < EllipseEdges; ++i) {
        const float angle = static_cast<float>(i) * 360 / EllipseEdges / DegreesPerRadian;
        const Vector2 direction(std::cos(angle), std::sin(angle));
        // The 48 tangents, one at each 7.5 degrees, form a polygon around the ellipse. Its normal
        // points along (cos / rx, sin / ry), which multiplied by rx * ry is direction * (ry, rx).
        AddClipEdge(rect.Center() + direction * radii, -direction * Vector2(radii.y, radii.x));
    }
}

void Painter::PopClip() {
    // Needs a matching push, as back() on an empty vector is undefined.
    _clip.KeepEdges(_clipStarts.back());
    _clipStarts.pop_back();
}

/// Culled elements are not even rasterised into the atlas: lists are long.
bool Painter::IsCulled(const Rect& rect, Color color) const {
    // An empty rectangle counts as culled, so AddSprite gets past this check only with a width and
    // height that can be divided by.
    if (rect.width <= 0 || rect.height <= 0 || color.a * _alpha <= 0) return true;
    const float right = rect.x + rect.width, top = rect.y + rect.height;
    return _clip.Culls({Vector2(ToCanvas({rect.x, rect.y})), Vector2(ToCanvas({right, rect.y})),
                        Vector2(ToCanvas({right, top})), Vector2(ToCanvas({rect.x, top}))});
}

/// Calls `add` with the unfilled part clipped; twice for a radial fill above a half.
void Painter::AddFilled(const Rect& rect, const Fill& fill, auto add) {
    const float amount = fill.method == Fill::Method::None ? 1 : Clamp01(fill.amount);
    if (amount <= 0) return;
    if (amount >= 1) return add();
    const size_t before = _clip.Edges();
    const float side = fill.reversed ? -1 : 1;
    const Vector2 low{rect.x, rect.y}, high{rect.x + rect.width, rect.y + rect.height},
        center = rect.Center();
    if (fill.method == Fill::Method::Horizontal) {
        // A quarter of a rectangle from 0 to 100 keeps x below 25, or above 75 when reversed.
        AddClipEdge({fill.reversed ? high.x - amount * rect.width : low.x + amount * rect.width, 0},
                    {-side, 0});
        add();
    } else if (fill.method == Fill::Method::Vertical) {
        AddClipEdge({0, fill.reversed ? high.y - amount * rect.height : low.y + amount * rect.height},
                    {0, -side});
        add();
    } else {
        const float angle = amount * 360 / DegreesPerRadian;
        // The hand at this clockwise angle points along (sin, cos); `inward` is perpendicular to
        // it, back towards the part already swept. At an amount of 0.25 it is (0, 1), which
        // together with the edge below leaves the upper right quadrant.
        const Vector2 inward{-std::cos(angle) * side, std::sin(angle)};
        AddClipEdge(center, {side, 0});
        // The clip region is convex and cannot hold more than half a turn at once. For 0.75 the
        // right half is added whole, then the lower left quadrant.
        if (amount > 0.5f) {
            add();
            _clip.KeepEdges(before);
            AddClipEdge(center, {-side, 0});
        }
        AddClipEdge(center, inward);
        add();
    }
    _clip.KeepEdges(before);
}

// Quads. Surface coordinates are whole pixels when the transform is pixel-aligned, otherwise local units.

Vector3 Painter::FromSurface(float x, float y) const {
    return _pixelAligned ? Vector3(x, y, _transform[3].z) : ToCanvas({x, y});
}

Rect Painter::ToSurface(const Rect& rect) const {
    if (!_pixelAligned) return rect;
    // Neighbours share an edge, so each edge is rounded by itself; a thin line stays visible.
    const Vector3 low = ToCanvas({rect.x, rect.y}),
                  high = ToCanvas({rect.x + rect.width, rect.y + rect.height});
    const float x = std::round(low.x), y = std::round(low.y);
    return {x, y, std::max(std::round(high.x) - x, 1.0f), std::max(std::round(high.y) - y, 1.0f)};
}

void Painter::AddQuad(const Segment& x, const Segment& y, const Colors& colors, bool isFlat) {
    // Slices that shrank to nothing end here, such as the centre of a panel no wider than its
    // borders.
    if (x.to <= x.from || y.to <= y.from) return;
    const float scale = 1 / static_cast<float>(Atlas::Instance().Size());
    // Texel coordinates become fractions of the atlas here. The corners run from the bottom left
    // through the bottom right to the top, the order that Colors and Blend follow. A custom
    // material switches the flat mark off.
    Add({_material, nullptr, isFlat && !_material},
        {{{FromSurface(x.from, y.from), Vector2(x.uvFrom, y.uvFrom) * scale, colors[0]},
          {FromSurface(x.to, y.from), Vector2(x.uvTo, y.uvFrom) * scale, colors[1]},
          {FromSurface(x.to, y.to), Vector2(x.uvTo, y.uvTo) * scale, colors[2]},
          {FromSurface(x.from, y.to), Vector2(x.uvFrom, y.uvTo) * scale, colors[3]}}});
}

void Painter::Add(const CanvasMesh::BatchKey& key, const Quad& quad) {
    for (const Quad& it : _clip.Clip(quad)) _mesh.Add(key, it);
}

/// Samples white, so that the quad also works in a textured batch.
void Painter::AddFlat(const Segment& x, const Segment& y, Color color) {
    if (color.a <= 0) return;
    const Atlas::Region& white = Atlas::Instance().GetDisc(0);
    const uint32_t packed = Pack(color);
    // Both ends have the same texel coordinate, so a single point of the region colours the quad
    // at any size. The texel coordinates of the given segments are ignored.
    AddQuad({x.from, x.to, white.x + 2.0f, white.x + 2.0f}, {y.from, y.to, white.y + 2.0f, white.y + 2.0f},
            {packed, packed, packed, packed}, true);
}

void Painter::AddSprite(const Sprite& sprite, const Rect& rect, Color color, SpriteMode mode,
                        const Fill& fill, bool fillCenter) {
    if (IsCulled(rect, color)) return;
    if (mode == SpriteMode::Sliced && sprite.NineSlice().IsEmpty()) mode = SpriteMode::Simple;
    AddFilled(rect, fill, [&] {
        if (mode == SpriteMode::Simple) AddSimple(sprite, rect, color);
        if (mode == SpriteMode::Sliced) AddSliced(GetNative(sprite), rect, color, fillCenter);
        if (mode == SpriteMode::Tiled) AddTiled(sprite, rect, color);
    });
}

const Atlas::Region& Painter::GetNative(const Sprite& sprite) const {
    const Vector2 size = sprite.NativeSize() * _pixelDensity;
    return Atlas::Instance().GetSprite(sprite, RoundToInt(size.x), RoundToInt(size.y));
}

void Painter::AddSimple(const Sprite& sprite, const Rect& rect, Color color) {
    // An icon is rasterised once per pixel size. A sprite stretched out of its aspect ratio changes size too
    // often for that, and uses its native raster.
    const Vector2 native = sprite.NativeSize() * _pixelDensity;
    Vector2 size = Vector2(rect.width, rect.height) * _pixelDensity;
    // Compares the two aspect ratios. At a density of 1, a 32 by 32 sprite drawn at 64 by 64 gives
    // 1 and is rasterised at that size; 96 by 64 gives 1.5 and stretches the 32 by 32 raster.
    const float proportion = size.x * native.y / (size.y * native.x);
    const bool isStretched = proportion < 0.95f || proportion > 1.05f;
    if (!isStretched) size = {std::max(std::round(size.x), 1.0f), std::max(std::round(size.y), 1.0f)};
    const Vector2 drawn = isStretched ? native : size;
    const int width = RoundToInt(drawn.x), height = RoundToInt(drawn.y);
    if (const auto texture = Atlas::Instance().FindOwnTexture(sprite, width, height))
        return AddTexture(texture, rect, color);
    const Atlas::Region& region = Atlas::Instance().GetSprite(sprite, width, height);
    Rect surface = ToSurface(rect);
    if (_pixelAligned && !isStretched) {
        const Vector3 center = ToCanvas(rect.Center());
        // Keeps the raster's size and centres it, so that texels fall one to one on pixels. For x
        // from 0.3 to 10.7, ToSurface would give 11 pixels, but the raster is 10 wide.
        surface = {std::round(center.x - size.x / 2), std::round(center.y - size.y / 2), size.x, size.y};
    }
    const float inset = isStretched ? 0.5f : 0;
    Segment x{surface.x, surface.x + surface.width, region.x + inset, region.x + region.width - inset};
    Segment y{surface.y, surface.y + surface.height, region.y + inset, region.y + region.height - inset};
    if (!isStretched) {
        AntialiasEdges(x, x);
        AntialiasEdges(y, y);
    }
    AddQuad(x, y, Pack(color));
}

/// Edges off the pixel grid are antialiased by half a texel of the atlas's transparent padding.
void Painter::AntialiasEdges(Segment& first, Segment& last) const {
    if (_pixelAligned) return;
    // Position and texel coordinate move by the same half texel, so the image keeps its scale and
    // only its rim grows.
    first.from -= 0.5f / _pixelDensity;
    first.uvFrom -= 0.5f;
    last.to += 0.5f / _pixelDensity;
    last.uvTo += 0.5f;
}

/// The three nine-slice segments along one axis.
std::array<Painter::Segment, 3> Painter::Slice(float from, float length, float before, float after,
                                               int region, int placeLength) const {
    const float pixels = _pixelAligned ? 1 : _pixelDensity;  // texels per surface unit
    const float start = static_cast<float>(region), end = static_cast<float>(region + placeLength);
    // At one texel per unit, borders of 10 and 10 on a length of 15 shrink by 0.75 to 7.5 each and
    // leave no centre. The lower limit of 1 avoids dividing by zero for a region without borders.
    const float fit = std::min(1.0f, length * pixels / std::max(before + after, 1.0f));
    const float low = from + before * fit / pixels, high = from + length - after * fit / pixels;
    // Inset, so that the borders do not bleed into a stretched centre.
    const float inset = std::abs((high - low) * pixels - (end - after - start - before)) < 0.5f ? 0 : 0.5f;
    std::array<Segment, 3> parts{{{from, low, start, start + before},
                                  {low, high, start + before + inset, end - after - inset},
                                  {high, from + length, end - after, end}}};
    // Only the outer ends are widened; the inner ones must keep meeting their neighbours.
    AntialiasEdges(parts[0], parts[2]);
    return parts;
}

void Painter::AddSliced(const Atlas::Region& region, const Rect& rect, Color color, bool fillCenter) {
    const Rect surface = ToSurface(rect);
    const auto columns =
        Slice(surface.x, surface.width, region.edges.left, region.edges.right, region.x, region.width);
    const auto rows =
        Slice(surface.y, surface.height, region.edges.bottom, region.edges.top, region.y, region.height);
    const uint32_t packed = Pack(color);
    // The centre first: after its own borders it would need another draw call.
    if (fillCenter && region.hasFlatCenter) {
        AddFlat(columns[1], rows[1], Multiply(region.center, color));
    } else if (fillCenter) {
        AddQuad(columns[1], rows[1], packed);
    }
    for (size_t y = 0; y < 3; ++y) {
        for (size_t x = 0; x < 3; ++x) {
            if (x != 1 || y != 1) AddQuad(columns[x], rows[y], packed);
        }
    }
}

void Painter::AddTiled(const Sprite& sprite, const Rect& rect, Color color) {
    const Vector2 size = sprite.NativeSize();
    const float columns = std::ceil(rect.width / size.x), rows = std::ceil(rect.height / size.y);
    // The negated test also catches NaN, which fails the comparison. A sprite size of zero gives
    // infinity and likewise falls back to one stretched sprite.
    if (!(columns * rows <= MaxTiles)) return AddSimple(sprite, rect, color);
    const size_t before = _clip.Edges();
    // Tiles start at the lower left, so only the right and top need cutting: a width of 100 with
    // tiles of 32 takes 4 columns, the last from 96 to 128.
    AddClipEdge({rect.x + rect.width, rect.y + rect.height}, {-1, 0});
    AddClipEdge({rect.x + rect.width, rect.y + rect.height}, {0, -1});
    for (float y = 0; y < rows; ++y) {
        for (float x = 0; x < columns; ++x) {
            AddSimple(sprite, {rect.x + x * size.x, rect.y + y * size.y, size.x, size.y}, color);
        }
    }
    _clip.KeepEdges(before);
}

void Painter::AddRectangle(const Rect& rect, Color color, float cornerRadius) {
    if (IsCulled(rect, color)) return;
    const float most = std::min(rect.width, rect.height) / 2;
    const int radius = std::min(RoundToInt(std::min(cornerRadius, most) * _pixelDensity), MaxRadius);
    // Even without a radius, an unaligned rectangle goes through Slice, which antialiases its
    // edges. One flat quad is enough only when the edges lie on whole pixels.
    if (radius > 0 || !_pixelAligned) return AddSliced(Atlas::Instance().GetDisc(radius), rect, color, true);
    const Rect surface = ToSurface(rect);
    AddFlat({surface.x, surface.x + surface.width, 0, 0}, {surface.y, surface.y + surface.height, 0, 0},
            color);
}

void Painter::AddTexture(const std::shared_ptr<Texture>& texture, const Rect& rect, Color color,
                         const Rect& uv) {
    if (!texture || IsCulled(rect, color)) return;
    const uint32_t packed = Pack(color);
    const Rect surface = ToSurface(rect);
    const float right = surface.x + surface.width, top = surface.y + surface.height;
    Add({_material, texture}, {{{FromSurface(surface.x, surface.y), {uv.x, uv.y}, packed},
                                {FromSurface(right, surface.y), {uv.x + uv.width, uv.y}, packed},
                                {FromSurface(right, top), {uv.x + uv.width, uv.y + uv.height}, packed},
                                {FromSurface(surface.x, top), {uv.x, uv.y + uv.height}, packed}}});
}

void Painter::AddText(TextLayout& text, const Rect& rect, Color color, const CornerColors* gradient) {
    AddGlyphs(text, rect, color, gradient, true);
}

void Painter::AddTextOutline(TextLayout& text, const Rect& rect, Color color) {
    const float alpha = _alpha;
    // At an alpha of 0.5 each copy of an opaque outline gets 0.125. Where all four overlap, that
    // makes about 0.41 in total, where 0.5 each would make 0.94.
    _alpha *= alpha * alpha;  // the copies overlap, and would outlast a text that fades out
    for (const Vector2 direction : {Vector2(-1, -1), Vector2(1, -1), Vector2(-1, 1), Vector2(1, 1)}) {
        const Vector2 offset = direction * OutlineWidth;
        AddGlyphs(text, {rect.x + offset.x, rect.y + offset.y, rect.width, rect.height}, color, nullptr,
                  false);
    }
    _alpha = alpha;
}

void Painter::AddGlyphs(TextLayout& text, const Rect& rect, Color color, const CornerColors* gradient,
                        bool usesSpans) {
    text.SetBox({rect.width, rect.height});
    const Rect lines = text.Bounds();
    const float overhang = text.Size() / 4;  // of slanted and accented letters
    if (IsCulled({rect.x + lines.x - overhang, rect.y + lines.y - overhang, lines.width + 2 * overhang,
                  lines.height + 2 * overhang},
                 color)) {
        return;
    }
    const bool isClipped = text.IsClipped();
    // The return for culled text comes before the push, so that push and pop stay paired.
    if (isClipped) PushClip(rect);

    const float wanted = text.Size() * _pixelDensity;
    // The atlas takes the size in quarters of a pixel, at least 4 of them: 18.3 pixels become 73
    // quarters, or 18.25.
    const int quarters = std::max(RoundToInt(std::min(wanted, MaxGlyphSize) * 4), 4);
    // Text of 512 pixels uses a raster of 256, so `unit` is 2 and glyphs are not snapped to
    // pixels.
    const bool isSharp = _pixelAligned && wanted <= MaxGlyphSize;
    // Surface units per texel.
    const float unit =
        isSharp ? 1 : (_pixelAligned ? wanted : text.Size()) * 4 / static_cast<float>(quarters);
    const uint32_t plain = Pack(color);
    Colors colors;
    for (const TextLayout::Glyph& it : text.Glyphs()) {
        Vector2 pen{rect.x + it.x, rect.y + it.y};
        if (_pixelAligned) pen = Vector2(ToCanvas(pen));
        int shift = 0;
        if (isSharp) {  // subpixel positioning, to a quarter of a pixel
            // A pen at 10.3 becomes 41 quarters: pixel 10 and a shift of 1. At 10.9 it becomes 44,
            // which is pixel 11 without a shift.
            const float quarter = std::floor(pen.x * 4 + 0.5f);
            pen = {std::floor(quarter / 4), std::round(pen.y)};
            shift = static_cast<int>(quarter - pen.x * 4);
        }
        const Atlas::Region& region = Atlas::Instance().GetGlyph(it.font, it.id, quarters, shift);
        if (region.width == 0) continue;
        colors.fill(plain);
        // A span's own colour wins over the gradient and takes only the alpha of the text colour.
        if (usesSpans && it.span != 0) {
            const Color own = text.SpanColor(it.span);
            colors.fill(Pack({own.r, own.g, own.b, own.a * color.a}));
        } else if (gradient) {
            const TextLayout::Line& line = text.Lines()[it.line];
            const Vector2 low(it.x - line.left + region.left / _pixelDensity, region.bottom / _pixelDensity);
            const Vector2 size = Vector2(region.width, region.height) / _pixelDensity;
            const Vector2 whole(std::max(line.width, 1.0f), text.Size() * CapitalHeight);
            colors = Blend(*gradient, color, low / whole, (low + size) / whole);
        }
        const float left = pen.x + region.left * unit, low = pen.y + region.bottom * unit;
        Segment x{left, left + region.width * unit, float(region.x), float(region.x + region.width)};
        Segment y{low, low + region.height * unit, float(region.y), float(region.y + region.height)};
        AntialiasEdges(x, x);
        AntialiasEdges(y, y);
        AddQuad(x, y, colors);
    }
    if (isClipped) PopClip();
}

/// The gradient spans each line, from its baseline to its cap height.
Painter::Colors Painter::Blend(const CornerColors& gradient, Color color, Vector2 low, Vector2 high) const {
    const auto at = [&](float x, float y) { return Pack(Multiply(At(gradient, x, y), color)); };
    return {at(low.x, low.y), at(high.x, low.y), at(high.x, high.y), at(low.x, high.y)};
}

}  // namespace platform
