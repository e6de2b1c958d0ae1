#pragma once

#include "location/scene/LocationSlot.h"

#include <optional>
#include <span>
#include <vector>

namespace game {

class LocationController;

/// The entrance of that name, else the player spawn, else one of the four sides, picked by the server time
/// among those where nobody of `inhabitants` would notice a newcomer. Without any, the farthest from them.
LocationSlot GetEnterSlot(const LocationController& location, std::string_view entranceSlot, double tsNow,
                          std::span<const Vector3> inhabitants);

/// A slot index for each character, given by its avatar id. Avatars with a preferred point take the free
/// slots nearest to it; the others then take the remaining slots in order. None for those that find no slot.
std::vector<std::optional<size_t>> AssignCharacterSlots(
    std::span<const std::string> avatarIds, std::span<const std::pair<std::string, Vector2>> avatarsSpawn,
    std::span<const LocationSlot> slots);

}  // namespace game
