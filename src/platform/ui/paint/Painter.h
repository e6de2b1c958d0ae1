#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/paint/Atlas.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/paint/ClipArea.h"
#include "platform/ui/text/TextLayout.h"

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Material;
class Sprite;
class Texture;

/// Four colours that run into each other.
struct CornerColors {
    Color topLeft, topRight, bottomLeft, bottomRight;
    friend bool operator==(const CornerColors&, const CornerColors&) = default;
};

/// Sliced keeps the borders of the sprite in their size, tiled repeats it.
enum class SpriteMode { Simple, Sliced, Tiled };

/// How much of a sprite shows: a bar from the left, from below, or like the hand of a clock from the top.
struct Fill {
    enum class Method { None, Horizontal, Vertical, Radial };
    Method method = Method::None;
    float amount = 1;       ///< 0 to 1
    bool reversed = false;  ///< from the right, from the top, or against the clock
};

/// What the elements of a canvas paint with. The canvas makes one when something on it changed, walks down
/// its tree, sets what counts for each element and lets it add its part. Rectangles lie in the element's own
/// space, x to the right and y up.
///
///     Painter painter(_painting, {.pixelsPerUnit = ScaleFactor()});
///     painter.SetTransform(object.WorldMatrix());
///     painter.AddSprite(*icon, rect, color);
class Painter {
 public:
    /// The space of the canvas, into which the placements lead.
    struct Space {
        /// Pixels for a unit of an element that no animation enlarges. It decides how finely things are
        /// drawn.
        float pixelsPerUnit = 1;
        /// A unit of the canvas is a pixel: glyphs and sprites keep to whole pixels and stay sharp.
        bool isScreen = true;
    };

    /// Begins the painting anew.
    Painter(CanvasMesh& mesh, const Space& space);
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void SetTransform(const Matrix& elementToCanvas);
    /// The product of the groups around the element.
    void SetAlpha(float alpha) { _alpha = alpha; }
    /// None is the usual one. Quads of one material share a draw call where nothing lies between them.
    void SetMaterial(std::shared_ptr<Material> material) { _material = std::move(material); }
    /// Cuts off what lies outside this rectangle of the present placement, until it is popped.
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
    /// Any other picture, such as a figure drawn by a camera of its own. Costs a draw call.
    void AddTexture(const std::shared_ptr<Texture>& texture, const Rect& rect, Color color = {},
                    const Rect& part = {0, 0, 1, 1});

 private:
    using Colors = std::array<uint32_t, 4>;  // in the order of a Quad

    /// A stretch along one axis: where it lies on the surface, and which pixels of the atlas it shows.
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

    void AddPart(const Segment& x, const Segment& y, const Colors& colors, bool isFlat = false);
    void AddPart(const Segment& x, const Segment& y, uint32_t color) {
        AddPart(x, y, {color, color, color, color});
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
    float _pixelDensity = 1;    // pixels of the atlas for a unit of the element
    bool _pixelAligned = true;  // the placement neither turns nor scales: whole pixels are kept
    float _alpha = 1;
    std::shared_ptr<Material> _material;
    ClipArea _clip;
    std::vector<size_t> _clipStarts;
};

}  // namespace platform
