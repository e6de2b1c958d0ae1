/*
 * Picks places in a location: GetEnterSlot for a newcomer, AssignCharacterSlots for a group.
 * Neither keeps state, and equal arguments give equal results, because the random pick is seeded
 * with the given time.
 */
#include "battle/SpawnSlots.h"

#include "location/scene/LocationController.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game {

LocationSlot GetEnterSlot(const LocationController& location, std::string_view entranceSlot, double tsNow,
                          std::span<const Vector3> inhabitants) {
    const std::vector<LocationSlot>& named = location.EntranceSlots();
    const auto slot = std::ranges::find(named, entranceSlot, &LocationSlot::Id);
    if (!entranceSlot.empty() && slot != named.end()) return *slot;
    if (location.PlayerSpawnSlot()) return *location.PlayerSpawnSlot();

    constexpr float NoticeRange = 16;  // of the sharpest sense, the smell
    std::vector<LocationSlot> sides = location.GetSideEntranceSlots();
    const auto solitude = [&](const LocationSlot& side) {
        float nearest = NoticeRange;
        for (const Vector3 position : inhabitants)
            nearest = std::min(nearest, Distance(position, side.Position));
        return nearest;
    };
    // Distances are capped at 16, so sides at 30, 20, 9 and 4 score 16, 16, 9 and 4, and the first
    // two tie for the random pick. At 12, 9, 4 and 3 only the first is left. There must be at
    // least one side, as max needs a non-empty range.
    const float most = solitude(std::ranges::max(sides, {}, solitude));
    std::erase_if(sides, [&](const LocationSlot& side) { return solitude(side) < most; });
    Random random(static_cast<uint64_t>(std::llrint(tsNow)));
    // The index stays in range as long as Fraction() is below 1.
    return sides[static_cast<size_t>(random.Fraction() * static_cast<double>(sides.size()))];
}

std::vector<std::optional<size_t>> AssignCharacterSlots(
    std::span<const std::string> avatarIds, std::span<const std::pair<std::string, Vector2>> avatarsSpawn,
    std::span<const LocationSlot> slots) {
    std::vector<std::optional<size_t>> assigned(avatarIds.size());
    std::vector<size_t> free(slots.size());
    std::iota(free.begin(), free.end(), size_t{0});

    for (size_t i = 0; i < avatarIds.size() && !free.empty(); ++i) {
        const auto spawn =
            std::ranges::find(avatarsSpawn, avatarIds[i], &std::pair<std::string, Vector2>::first);
        if (spawn == avatarsSpawn.end()) continue;
        // On equal distances the slot that comes first in `free` wins, and erasing keeps the
        // others in order for the second pass.
        const auto nearest = std::ranges::min_element(
            free, {}, [&](size_t slot) { return Length(slots[slot].PositionXZ - spawn->second); });
        assigned[i] = *nearest;
        free.erase(nearest);
    }
    auto next = free.begin();
    for (std::optional<size_t>& slot : assigned) {
        if (!slot && next != free.end()) slot = *next++;
    }
    return assigned;
}

}  // namespace game
