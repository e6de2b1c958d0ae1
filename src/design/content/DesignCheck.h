#pragma once

#include "design/Namespace.h"

#include <string>
#include <vector>

namespace game {

class DesignFiles;
class References;

/// Finds the mistakes in the design data that the game would only meet in play, or never notice: classes that
/// do not exist, keys that nobody reads, names of nothing, rules that refer to each other in a circle. One
/// line for each, "design/rewards.json: gift: …", sorted.
///
/// It builds everything once and watches what is read. So whatever the classes of a section read is checked
/// from the day on which the section is registered. The factory must be filled.
std::vector<std::string> CheckDesign(const DesignFiles& files, void (*registerSections)(References&));

}  // namespace game
