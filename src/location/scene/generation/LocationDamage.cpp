/*
 * Picks a scenario by weight, then draws from it which characters lose how much health and which
 * resources are used up. `DamageLocation` only records the outcome and changes no model. The
 * health is taken off later by `ApplyToCharacters`, while the resources are emptied by the code
 * that spawns them. All draws come from the one generator passed in, so their order decides the
 * result.
 */
#include "location/scene/generation/LocationDamage.h"

#include "actors/Characters.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"

#include <cmath>

namespace game {
namespace {

LimitedResource& HealthOf(const CharacterModel& character) {
    return character.Stats().Get<LimitedResource>("health");
}

bool IsHurt(const CharacterModel* character) {
    // The difference is absolute, so health above the maximum counts as hurt too. The tolerance
    // absorbs rounding in the doubles.
    return std::abs(HealthOf(*character).Amount() - HealthOf(*character).Maximum()) > 0.001;
}

/// Null when there is none.
NodePtr DrawScenario(const std::vector<NodePtr>& scenarios, Random& random) {
    const auto weightOf = [](const NodePtr& scenario) { return Raw::GetInt(scenario, "weigth", 0); };
    double sum = 0, total = 0;
    for (const NodePtr& scenario : scenarios) sum += weightOf(scenario);
    // With weights 1 and 3 and a fraction of 0.5, `drawn` is 2. The running total is 1 after the
    // first scenario and 4 after the second, so the second is returned.
    const double drawn = sum * random.Fraction();
    for (const NodePtr& scenario : scenarios) {
        total += weightOf(scenario);
        if (drawn <= total) return scenario;
    }
    return nullptr;
}

/// From [min, max) of the range under the key.
double DrawInRange(const NodePtr& node, std::string_view key, Random& random) {
    const std::vector<int32_t> range = Raw::GetIntList(node, key);
    if (range.size() < 2) throw JsonError("damage_location: \"" + std::string(key) + "\" needs 2 numbers");
    return range[0] + (range[1] - range[0]) * random.Fraction();
}

/// `count` different ones, or all of them.
template <class T>
std::vector<T*> DrawSome(std::vector<T*> candidates, double count, Random& random) {
    std::vector<T*> drawn;
    // The count loses its fraction here: a range of 1 to 4 that draws 3.7 gives 3 objects, and 4
    // itself is never reached. Taking each chosen pointer out of the local copy prevents
    // duplicates, and the loop ends early when the candidates run out.
    for (int left = TruncateToInt(count); left > 0 && !candidates.empty(); --left) {
        const auto chosen = candidates.begin() + random.Int(0, static_cast<int>(candidates.size()));
        drawn.push_back(*chosen);
        candidates.erase(chosen);
    }
    return drawn;
}

}  // namespace

LocationDamage DamageLocation(const LocationModel& location, Random& random) {
    LocationDamage damage;
    // This comes before the first draw, so a location with a hurt character leaves the generator
    // untouched.
    if (std::ranges::any_of(location.Characters().Items(), IsHurt)) return damage;
    const NodePtr scenario = DrawScenario(location.Description().DamageLocation(), random);
    if (!scenario) return damage;

    for (const JsonEntry& entry : Raw::GetNode(scenario, "characters")) {
        const NodePtr rule = entry.Value().AsNode();
        const double count = DrawInRange(rule, "count", random);
        // The amount is drawn anew for each character, whereas the count is drawn once per kind.
        for (CharacterModel* character : DrawSome(location.Characters()[entry.Key()], count, random)) {
            damage.characters.emplace_back(character, DrawInRange(rule, "damage", random));
        }
    }
    const NodePtr resources = Raw::GetNode(scenario, "resources");
    for (const JsonEntry& entry : resources) {
        const double count = DrawInRange(resources, entry.Key(), random);
        for (const auto* resource : DrawSome(location.ResourceObjects()[entry.Key()], count, random)) {
            damage.resources.insert(resource);
        }
    }
    return damage;
}

void LocationDamage::ApplyToCharacters() const {
    for (const auto& [character, amount] : characters) {
        LimitedResource& health = HealthOf(*character);
        health.SetAmount(health.Amount() - amount);
    }
}

}  // namespace game
