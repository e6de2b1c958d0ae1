#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/base/Math.h"

#include <optional>
#include <span>
#include <vector>

namespace platform {
class RectTransform;
class SceneObject;
}  // namespace platform

namespace game {

/// How far labels keep from each other and from every obstacle, in canvas units.
inline constexpr float LabelClearance = 8;
/// The longest shift of a label, sideways and up or down.
inline constexpr Vector2 LabelReach{260, 170};

/// The shortest shift that brings each label inside `screen` and clear of the obstacles and of the labels
/// before it; nullopt where there is no room within reach.
std::vector<std::optional<Vector2>> PlaceLabels(std::span<const Rect> labels, std::vector<Rect> obstacles,
                                                const Rect& screen, Vector2 reach = LabelReach);

/// The bounds of a UI element in the space of an object.
Rect BoundsIn(const SceneObject& space, const RectTransform& element);
/// The bounds of all visible graphics on and below these objects, without those inside another one.
std::vector<Rect> VisibleBounds(const std::vector<Handle<SceneObject>>& objects, const SceneObject& space);
/// What labels may cover: all of the canvas but its margin.
Rect LabelArea(const SceneObject& canvas);

}  // namespace game
