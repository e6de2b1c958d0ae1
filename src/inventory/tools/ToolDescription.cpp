/*
 * Reads a tool's numbers and its presentation from design nodes. With the keys absent, a tool
 * costs no durability, deals 1 damage per blow, adds no time, and is shown in the gatherer's hand.
 */
#include "inventory/tools/ToolDescription.h"

namespace game {

ToolDescription::ToolDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _durabilityPrice(Raw::GetInt(node, "durability_price", 0)),
      _toolDamage(Raw::GetInt(node, "tool_damage", 1)),
      _startTime(Raw::GetFloat(node, "start_time", 0)),
      _endingTime(Raw::GetFloat(node, "ending_time", 0)),
      _speedModifier(Raw::GetFloat(node, "speed_modifier", 0)) {}

ToolViewDescription::ToolViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _soundGathering(Raw::GetIdList(node, "sound_gathering", "audio_views")),
      _setTool(Raw::GetBool(node, "set_tool", true)) {}

}  // namespace game
