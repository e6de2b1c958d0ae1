#pragma once

#include "design/Description.h"

#include <vector>

namespace game {

/// A tool's timing, damage and wear, one entry of "tools". An item that breaks structures has its tool under
/// its own id.
class ToolDescription : public Description {
 public:
    ToolDescription(const std::string& id, const NodePtr& node);

    /// Durability cost per use.
    int DurabilityPrice() const { return _durabilityPrice; }
    /// Damage per blow to a structure.
    int ToolDamage() const { return _toolDamage; }
    // Seconds to the impact and from there to the end, both divided by the speeds of the tool and its user.
    float StartTime() const { return _startTime; }
    float EndingTime() const { return _endingTime; }
    float SpeedModifier() const { return _speedModifier; }

 private:
    int _durabilityPrice;
    int _toolDamage;
    float _startTime, _endingTime, _speedModifier;
};

/// How work with a tool looks and sounds, one entry of "tools_view" under the id of the tool.
class ToolViewDescription : public Description {
 public:
    ToolViewDescription(const std::string& id, const NodePtr& node);

    /// Ids of sounds, one of which is played for each blow.
    const std::vector<std::string>& SoundGathering() const { return _soundGathering; }
    /// The gatherer is shown holding the tool.
    bool SetTool() const { return _setTool; }

 private:
    std::vector<std::string> _soundGathering;
    bool _setTool;
};

}  // namespace game
