#pragma once

#include "design/Description.h"

#include <map>
#include <vector>

namespace game {

class IRequirement;

/// How a map location is presented: its map point, its travel dialog and the player's remarks there.
class GlobalMapLocationViewDescription : public Description {
 public:
    /// A speech bubble of the player's character.
    struct Speech {
        std::string text;  ///< a term
        float duration;    ///< seconds
        int weight;
        std::unique_ptr<const IRequirement> requirement;
        bool urgent;  ///< said during a raid too, which makes the others wait
    };
    /// Rows of the stat panel by key; each string is one pip, lit when it is "active".
    using StatRows = std::map<std::string, std::vector<std::string>, std::less<>>;

    GlobalMapLocationViewDescription(const std::string& id, const NodePtr& node);
    ~GlobalMapLocationViewDescription() override;

    const std::string& Name() const { return _name; }
    const std::vector<std::string>& Tags() const { return _tags; }
    const std::string& Icon() const { return _icon; }
    const std::string& LargeIcon() const { return _largeIcon; }
    /// Id of the map event shown here; empty for a permanent location.
    const std::string& Event() const { return _event; }
    /// Pool key of the event's model.
    const std::string& Event3dModel() const { return _event3dModel; }
    /// The resource that holds the time from which a new garrison stands here; empty without a garrison.
    const std::string& Garrison() const { return _garrison; }
    int TierLevel() const { return _tierLevel; }
    const std::string& RequiredRecipe() const { return _requiredRecipe; }
    // Terms shown while the location is out of reach.
    const std::string& CustomRequirementText() const { return _customRequirementText; }
    const std::string& RequiredPanelText() const { return _requiredPanelText; }
    const std::string& CustomDescriptionText() const { return _customDescriptionText; }
    bool Enemy() const { return _enemy; }
    bool OilPump() const { return _oilPump; }
    bool NeedTransport() const { return _needTransport; }
    /// Maximum number of speeches per visit.
    int SpeechMax() const { return _speechMax; }
    /// Seconds before each speech.
    float SpeechInterval() const { return _speechInterval; }
    const std::vector<Speech>& Speeches() const { return _speeches; }
    const std::vector<int>& Temperature() const { return _temperature; }
    const StatRows& Stats() const { return _stats; }

 private:
    std::string _name;
    std::vector<std::string> _tags;
    std::string _icon, _largeIcon, _event, _event3dModel, _garrison;
    int _tierLevel;
    std::string _requiredRecipe, _customRequirementText, _requiredPanelText, _customDescriptionText;
    bool _enemy, _oilPump, _needTransport;
    int _speechMax;
    float _speechInterval;
    std::vector<Speech> _speeches;
    std::vector<int> _temperature;
    StatRows _stats;
};

/// An entry of "global_maps_view".
class GlobalMapViewDescription : public Description {
 public:
    GlobalMapViewDescription(const std::string& id, const NodePtr& node);

    const Descriptions<GlobalMapLocationViewDescription>& Locations() const { return _locations; }

 private:
    Descriptions<GlobalMapLocationViewDescription> _locations;
};

}  // namespace game
