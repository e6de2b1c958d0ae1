#pragma once

#include "app/loading/LoadingScreenController.h"
#include "app/loading/Tips.h"

namespace game {

/// The loading screen between a location and the map: the destination's name, a tip, the time survived and
/// the time of day.
class LocationScreenController final : public LoadingScreenController {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Show() override;

    /// True when entering a location, false when leaving for the map.
    void SetLoadType(bool isLocation) { _isLocation = isLocation; }

 private:
    std::string LocationName() const;

    TipView _tip;
    Handle<Label> TimeLabel;
    Handle<Label> SurviveLabel;
    Handle<Label> LocationNameLabel;
    bool _isLocation = false;
};

}  // namespace game
