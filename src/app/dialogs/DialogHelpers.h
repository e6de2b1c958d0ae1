#pragma once

#include "actors/NotifyHudType.h"
#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <string>
#include <string_view>

namespace platform {
class Image;
}

// Small operations that most item dialogs repeat.
namespace game {

class GameManager;
class IInventoryStack;
class Inventories;
class InventoryStackView;

const InventoryStackView& ItemView(const GameManager& manager, std::string_view itemId);
/// Damage, armour and the like; each line begins with a line break.
std::string FormatItemStats(const InventoryStackView& item, const IInventoryStack& stack);

/// Why the player cannot use an item of `inventories` now: the term of a notice, or empty.
std::string_view UseRefusal(const GameManager& manager, const IInventoryStack& stack,
                            const Inventories& inventories);

/// Shows a sprite at its native size; templates enlarge it by scale. An empty path hides the image.
void ShowSprite(const GameManager& manager, Image& image, std::string_view path);
void ShowItemIcon(const GameManager& manager, Image& image, std::string_view itemId);

/// A text that rises from a point of the UI and fades. `delay` is in seconds.
void ShowFloatingText(GameManager& manager, Vector3 position, std::string_view text, float delay,
                      NotifyHudType type);

/// How many of `needed` entries a template with `views` views can show. Logs a warning when some are cut off.
size_t ClampToViews(size_t needed, size_t views, std::string_view what);

}  // namespace game
