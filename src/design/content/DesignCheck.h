#pragma once

#include "design/Namespace.h"

#include <string>
#include <vector>

namespace game {

class DesignFiles;
class References;

/// The strict check. Finds errors in the design data that the game would meet only in play, or never: unknown
/// types, unread keys, dead ids, reference cycles. One sorted line for each: "design/rewards.json: gift: …".
///
/// It builds everything once and watches what is read. A section is therefore checked as soon as it is
/// registered. The factory must be filled.
std::vector<std::string> CheckDesign(const DesignFiles& files, void (*registerSections)(References&));

}  // namespace game
