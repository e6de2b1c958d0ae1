/*
 * Reads a pair of bounds from a node and draws random numbers between them.
 */
#include "design/FloatRange.h"

#include "design/RawNodeExtension.h"
#include "platform/base/random/Random.h"

namespace game {

FloatRange FloatRange::Read(const NodePtr& node, std::string_view key) {
    const std::vector<float> numbers = RawNodeExtension::GetFloatList(node, key);
    // Numbers after the second are ignored: [1, 2, 3] gives the range 1 to 2.
    if (numbers.size() < 2) throw JsonError("\"" + std::string(key) + "\" needs two numbers");
    return {numbers[0], numbers[1]};
}

float FloatRange::Sample() const { return Random::Shared().Float(min, max); }

}  // namespace game
