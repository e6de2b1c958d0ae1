#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <functional>

namespace platform {
class Image;
class Label;
class LocalizedLabel;
}  // namespace platform

namespace game {

class GlobalMapLocationDescription;
class GlobalMapLocationViewDescription;
class GlobalMapMovement;
class TransportModel;

struct LocationStatsContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    // The parents of each row's pips.
    Handle<SceneObject> Threat, Wood, Stone, Metal, Loot;
    Color ThreatColor, ActiveColor, InactiveColor;  ///< unused: the pips keep the colours of their sprites
};

/// The rows of pips in the travel dialog: how dangerous a location is and what it holds.
class LocationStatsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    /// Throws when the view lacks a row. Entries beyond a row's pips are ignored.
    void Setup(const GlobalMapLocationViewDescription& view);
    /// Hides all pips of a row.
    void Clear(const SceneObject& row);

    LocationStatsContainer Container;
};

/// The travel dialog: a location's picture and stats with the choice of walking, running or riding there, or
/// the reason why it is out of reach. It moves nobody. Call SetValues, AttachToConfirm and Show for each
/// opening.
class GoToDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    void SetValues(const GlobalMapMovement& globalMapMovement,
                   const GlobalMapLocationDescription& locationDescription);
    /// The location given last.
    const GlobalMapLocationDescription* Destination() const { return _destination; }
    /// Walk is (false, false), run (true, false), ride (true, true). The callback is dropped when the dialog
    /// closes or its owner is freed.
    void AttachToConfirm(const Tracked& owner, std::function<void(bool run, bool ride)> onConfirm);

 private:
    void OnInit() override;
    void OnHide() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override { Choose(false, false); }
    void CallRun() { Choose(true, false); }
    void CallRide() { Choose(true, true); }
    void Choose(bool run, bool ride);

    void ShowStats(const GlobalMapLocationViewDescription& view);
    void ShowTravelTimes();
    void ShowRequirement();
    std::string TravelTime(float speed) const;
    /// The place needs a vehicle that is begun, so that its recipe is no longer on offer.
    bool OwnsVehicleFrame() const;
    void UpdateButtons();
    Routine Refresh();

    Handle<platform::Image> Image;
    Handle<Label> CaptionLabel;
    Handle<Label> WalkTimeLabel, RunTimeLabel, RideTimeLabel, RunPriceLabel;
    Handle<platform::Image> RunIcon;
    Handle<LocalizedLabel> RunLabel;
    Handle<SceneObject> RunPrice;
    Handle<Label> WatchtowerText;  // what the two towers on the north road are
    Handle<Label> RequirementText, RequiredPanelText;
    Handle<Button> WalkButton, RunButton, RideButton, CloseButton;
    Handle<LocationStatsController> Stats;
    Handle<SceneObject> AvalablePanel;          // available: the choices
    Handle<SceneObject> RequideredPanel;        // required: what unlocks the location
    Handle<SceneObject> ButtpnsPanelTransport;  // buttons: the ride row

    const GlobalMapMovement* _movement = nullptr;
    const GlobalMapLocationDescription* _destination = nullptr;
    const TransportModel* _vehicle = nullptr;
    Event<bool, bool> OnConfirm;
    RoutineHandle _refresh;
};

}  // namespace game
