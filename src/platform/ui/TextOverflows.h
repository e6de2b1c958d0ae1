#pragma once

#include <string>
#include <vector>

namespace platform {

class World;

/// One message for each visible label whose text does not fit: it is truncated, clipped, broken inside a
/// word, larger than its rectangle, or sticks out of the image behind it. Layouts must be up to date. Labels
/// without markup hold what the player typed, and are skipped.
std::vector<std::string> FindTextOverflows(World& world);

}  // namespace platform
