#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/paint/Atlas.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/paint/ClipArea.h"
#include "platform/ui/paint/PaintStyle.h"
#include "platform/ui/text/TextLayout.h"

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Material;
class Sprite;
class Texture;

/// Turns sprites, text and rectangles into the quads of a CanvasMesh. A dirty canvas creates one, walks its
/// tree and lets each Graphic add itself. Rectangles are in the element's local space, y up.
class Painter {
 public:
    /// The canvas's coordinate space.
    struct Space {
        /// At scale 1. Sets the resolution of rasterised glyphs and sprites.
        float pixelsPerUnit = 1;
        /// A unit is a pixel, so glyphs and sprites snap to the pixel grid.
        bool isScreen = true;
    };

    /// Clears the mesh.
    Painter(CanvasMesh& mesh, const Space& space);
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void SetTransform(const Matrix& elementToCanvas);
    /// The product of the groups around the element.
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// Null is the default material.
    void SetMaterial(std::shared_ptr<Material> material) { _material = std::move(material); }
    /// Clips to a rectangle in the current transform, until PopClip. Content fades out over the given widths.
    void PushClip(const Rect& rect, float fadeBottom = 0, float fadeTop = 0);
    void PushEllipseClip(const Rect& rect);
    void PopClip();

    void AddSprite(const Sprite& sprite, const Rect& rect, Color color = {},
                   SpriteMode mode = SpriteMode::Simple, const Fill& fill = {}, bool fillCenter = true);
    /// The text takes the rectangle as its box.
    void AddText(TextLayout& text, const Rect& rect, Color color = {},
                 const CornerColors* gradient = nullptr);
    /// The text in one colour, offset in four directions; add the text itself afterwards.
    void AddTextOutline(TextLayout& text, const Rect& rect, Color color);
    void AddRectangle(const Rect& rect, Color color, float cornerRadius = 0);
    /// A texture outside the atlas, such as a render texture. Costs a draw call.
    void AddTexture(const std::shared_ptr<Texture>& texture, const Rect& rect, Color color = {},
                    const Rect& uv = {0, 0, 1, 1});

 private:
    using Colors = std::array<uint32_t, 4>;  // in the order of a Quad

    /// A quad's extent along one axis, in surface units and in texels.
    struct Segment {
        float from, to;
        float uvFrom, uvTo;
    };

    void AddGlyphs(TextLayout& text, const Rect& rect, Color color, const CornerColors* gradient,
                   bool usesSpans);
    void AddClipEdge(Vector2 onEdge, Vector2 inward);
    bool IsCulled(const Rect& rect, Color color) const;
    void AddFilled(const Rect& rect, const Fill& fill, auto add);
    void AddSimple(const Sprite& sprite, const Rect& rect, Color color);
    void AddSliced(const Atlas::Region& region, const Rect& rect, Color color, bool fillCenter);
    void AddTiled(const Sprite& sprite, const Rect& rect, Color color);
    const Atlas::Region& GetNative(const Sprite& sprite) const;
    std::array<Segment, 3> Slice(float from, float length, float before, float after, int region,
                                 int placeLength) const;
    void AntialiasEdges(Segment& first, Segment& last) const;

    void AddQuad(const Segment& x, const Segment& y, const Colors& colors, bool isFlat = false);
    void AddQuad(const Segment& x, const Segment& y, uint32_t color) {
        AddQuad(x, y, {color, color, color, color});
    }
    void AddFlat(const Segment& x, const Segment& y, Color color);
    void Add(const CanvasMesh::BatchKey& key, const Quad& quad);

    Rect ToSurface(const Rect& rect) const;
    Vector3 FromSurface(float x, float y) const;
    Vector3 ToCanvas(Vector2 point) const;
    uint32_t Pack(Color color) const;
    Colors Blend(const CornerColors& gradient, Color color, Vector2 low, Vector2 high) const;

    CanvasMesh& _mesh;
    Space _space;
    Matrix _transform{1};
    float _pixelDensity = 1;    // texels per local unit
    bool _pixelAligned = true;  // neither rotated nor scaled: quads snap to pixels
    float _alpha = 1;
    std::shared_ptr<Material> _material;
    ClipArea _clip;
    std::vector<size_t> _clipStarts;
};

}  // namespace platform
