#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Image;
class Label;
class RectTransform;
class Sprite;
}  // namespace platform

namespace game {

/// The parts of a cell view (template "inventory/Cell"), shared by the cell and the view of its stack.
struct InventoryCellContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<RectTransform> Transform;
    Handle<Image> Icon, Background, Broken, DurabilityBar;
    Handle<SceneObject> DurabilityGo;
    Handle<Label> CountLabel;

    // Optional.
    Handle<Image> Highlight;                    ///< without it the background takes HighlightSprite
    const Sprite* IconDefaultSprite = nullptr;  ///< the placeholder of an empty cell
    Handle<Label> DefaultLabel;                 ///< the hint of an empty cell

    // Backgrounds.
    const Sprite* ActiveSprite = nullptr;   ///< selected
    const Sprite* BlockedSprite = nullptr;  ///< bound to no cell
    const Sprite* InactiveSprite = nullptr;
    const Sprite* InactiveSpecialSprite = nullptr;  ///< holds a piece of furniture
    const Sprite* HighlightSprite = nullptr;        ///< accepts the dragged item
};

}  // namespace game
