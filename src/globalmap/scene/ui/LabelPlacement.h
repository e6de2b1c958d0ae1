#pragma once

#include "design/Namespace.h"
#include "platform/base/Math.h"

#include <optional>
#include <span>
#include <vector>

namespace game {

/// How far labels keep from each other and from every obstacle, in canvas units.
inline constexpr float LabelClearance = 8;
/// The longest shift of a label, sideways and up or down.
inline constexpr Vector2 LabelReach{260, 170};

/// The shortest shift that brings each label inside `screen` and clear of the obstacles and of the labels
/// before it; nullopt where there is no room.
std::vector<std::optional<Vector2>> PlaceLabels(std::span<const Rect> labels, std::vector<Rect> obstacles,
                                                const Rect& screen);

}  // namespace game
