/*
 * Fills the travel dialog for one location and reports the player's choice. SetValues stores the
 * movement, the destination and the current vehicle, then shows either the requirement panel or
 * the travel choices. For the choices it starts a routine that rechecks reachability and the
 * buttons until the dialog hides or the location drops out of reach. A click goes through Choose,
 * which raises OnConfirm and hides the dialog; hiding drops the callbacks, so they must be
 * attached again for each opening.
 */
#include "globalmap/scene/ui/GoToDialog.h"

#include "app/GameManager.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/scene/MapHelpers.h"
#include "inventory/progress/RecipeDescription.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/IRequirement.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

#include <cmath>

namespace game {
namespace {

// Requirements, fuel and reachability are polled at this interval, so a button can lag behind a
// change by up to half a second.
constexpr double RefreshSeconds = 0.5;

// Lights the pips of one row by position: with five pips and the values "active", "active",
// "inactive", the first two are on and the other three off. A missing key throws, while a list
// that is too short just leaves the remaining pips dark.
void SetImages(const GlobalMapLocationViewDescription& view, const std::string& key, const SceneObject& row) {
    const auto found = view.Stats().find(key);
    if (found == view.Stats().end()) {
        throw std::out_of_range("the stats of map location \"" + view.Id() + "\" lack \"" + key + "\"");
    }
    const std::vector<std::string>& values = found->second;
    // Inactive objects are included so that a pip keeps its index, whatever is hidden at the
    // moment.
    const std::vector<Image*> pips = row.FindAllBelow<Image>(Inactive::Include);
    for (size_t i = 0; i < pips.size(); ++i) pips[i]->SetEnabled(i < values.size() && values[i] == "active");
}

// An empty term means that the location has no text of its own, so the general "far away" label
// stands in.
std::string RequirementOrDefault(const std::string& term) {
    return TextHelper::Translate(term.empty() ? "ui_go_to_dialog_far_away_label" : term);
}

}  // namespace

void LocationStatsContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("threat", Threat);
    fields.Need("wood", Wood);
    fields.Need("stone", Stone);
    fields.Need("metal", Metal);
    fields.Need("loot", Loot);
    fields.Get("threatColor", ThreatColor);
    fields.Get("activeColor", ActiveColor);
    fields.Get("inactiveColor", InactiveColor);
}

void LocationStatsController::Setup(const GlobalMapLocationViewDescription& view) {
    SetImages(view, "threat", *Container.Threat);
    SetImages(view, "wood", *Container.Wood);
    SetImages(view, "stone", *Container.Stone);
    // The row is called Metal here but its key in the stats is "ore".
    SetImages(view, "ore", *Container.Metal);
    SetImages(view, "loot", *Container.Loot);
}

void LocationStatsController::Clear(const SceneObject& row) {
    // Only the images are disabled; Setup turns them on again for the next location.
    for (Image* pip : row.FindAllBelow<Image>(Inactive::Include)) pip->SetEnabled(false);
}

void GoToDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("image", Image);
    fields.Need("caption", CaptionLabel);
    fields.Need("walkTime", WalkTimeLabel);
    fields.Need("runTime", RunTimeLabel);
    fields.Need("rideTime", RideTimeLabel);
    fields.Need("runPrice", RunPriceLabel);
    fields.Need("runIcon", RunIcon);
    fields.Need("runLabel", RunLabel);
    fields.Need("runEnergy", RunPrice);
    fields.Need("watchtowerText", WatchtowerText);
    fields.Need("requirementText", RequirementText);
    fields.Need("requiredPanelText", RequiredPanelText);
    fields.Need("walkButton", WalkButton);
    fields.Need("runButton", RunButton);
    fields.Need("rideButton", RideButton);
    fields.Need("closeButton", CloseButton);
    fields.Need("stats", Stats);
    fields.Need("availablePanel", AvalablePanel);
    fields.Need("requiredPanel", RequideredPanel);
    fields.Need("transportPanel", ButtpnsPanelTransport);
}

void GoToDialog::OnInit() {
    // Walking has no subscription here: it arrives through OnConfirmButtonClick, which calls
    // Choose(false, false).
    _subscriptions.Add<&GoToDialog::CallRun>(RunButton->Clicked, this);
    _subscriptions.Add<&GoToDialog::CallRide>(RideButton->Clicked, this);
    _subscriptions.Add<&GoToDialog::Hide>(CloseButton->Clicked, this);
}

void GoToDialog::Dispose() {
    ModalDialogController::Dispose();
    _refresh.Stop();
    _subscriptions.Clear();
}

void GoToDialog::SetValues(const GlobalMapMovement& globalMapMovement,
                           const GlobalMapLocationDescription& locationDescription) {
    // Set before anything is shown, because ShowStats, ShowRequirement and ShowTravelTimes read
    // the destination from the member.
    _movement = &globalMapMovement;
    _destination = &locationDescription;
    const GlobalMapLocationViewDescription& view = MapLocationView(Manager(), locationDescription);
    Stats->Container.Root->SetActive(!view.Stats().empty());
    // Setup throws on a missing row, so a location without any stats hides the whole block and
    // skips it.
    if (!view.Stats().empty()) ShowStats(view);
    CaptionLabel->SetText(MapLocationCaption(Manager(), locationDescription));
    WatchtowerText->Object()->SetActive(view.Id() == "Stones_02_16" || view.Id() == "Stones_02_17");
    Image->SetSprite(Sprite::Get(view.LargeIcon()));
    // Looked up once per call and kept, so the panels and the refresh routine work with the same
    // vehicle while the dialog is open.
    _vehicle = Manager().Player()->Transport().GetCurrent();

    // Stopped before the reachability test, since the routine of an earlier call would otherwise
    // go on updating buttons behind the requirement panel.
    _refresh.Stop();
    if (!IsReachable(Manager(), locationDescription)) return ShowRequirement();
    ShowTravelTimes();
    _refresh = StartRoutine(Refresh());
}

void GoToDialog::ShowStats(const GlobalMapLocationViewDescription& view) {
    // Setup must come first: it sets the pips of each row from the description, and the two Clear
    // calls then blank what the player has already cleared or looted.
    Stats->Setup(view);
    if (IsCleared(Manager(), *_destination)) Stats->Clear(*Stats->Container.Threat);
    if (IsLooted(Manager(), *_destination)) Stats->Clear(*Stats->Container.Loot);
}

void GoToDialog::ShowRequirement() {
    const GlobalMapLocationViewDescription& view = MapLocationView(Manager(), *_destination);
    AvalablePanel->SetActive(false);
    RequideredPanel->SetActive(true);
    RequirementText->SetText(RequirementOrDefault(view.CustomRequirementText()));
    RequiredPanelText->SetText(RequirementOrDefault(view.RequiredPanelText()));
}

void GoToDialog::ShowTravelTimes() {
    AvalablePanel->SetActive(true);
    RequideredPanel->SetActive(false);
    const GlobalMapDescription& map = _movement->GlobalMapDescription();
    // Walking is timed at the map's lowest speed and running at its highest, over the same
    // distance.
    WalkTimeLabel->SetText(TravelTime(map.MinSpeed()));
    RunPriceLabel->SetText(FillText("{0}", _movement->GetBoostPrice(*_destination)));
    ButtpnsPanelTransport->SetActive(_vehicle != nullptr);
    // Places that need transport offer no walk or run. With a vehicle, both times and the run
    // price are hidden and riding remains. Without one, the run choice turns into the motorcycle
    // choice, and its time label shows the next step instead: "recipe", or "finish" once the frame
    // is owned.
    const bool isOnlyRiddenTo = MapLocationView(Manager(), *_destination).NeedTransport();
    // Without the vehicle that the place needs, this choice leads to its recipe, until its frame is owned.
    const bool needsVehicle = !_vehicle && isOnlyRiddenTo;
    const char* vehicleStep = OwnsVehicleFrame() ? "ui_go_to_dialog_finish" : "ui_go_to_dialog_recipe";
    RunIcon->SetSprite(Sprite::Get(needsVehicle ? "GlobalMap/ride" : "GlobalMap/run"));
    RunLabel->SetTerm(needsVehicle ? "transport_motorcycle" : "ui_go_to_dialog_run");
    RunTimeLabel->SetText(needsVehicle ? TextHelper::Translate(vehicleStep) : TravelTime(map.MaxSpeed()));
    RunPrice->SetActive(!isOnlyRiddenTo);
    // What can never be chosen takes no time.
    RunTimeLabel->Object()->SetActive(needsVehicle || !isOnlyRiddenTo);
    WalkTimeLabel->Object()->SetActive(!isOnlyRiddenTo);
}

bool GoToDialog::OwnsVehicleFrame() const {
    const GlobalMapLocationViewDescription& view = MapLocationView(Manager(), *_destination);
    // The recipe's requirement no longer holds once the vehicle is begun, so a failed check means
    // that the frame is owned. It is tested last, so that RequiredRecipe is looked up only for
    // places that need transport.
    return !_vehicle && view.NeedTransport() &&
           !Manager().References().RecipesView()[view.RequiredRecipe()].Requirement().Check(
               Manager().Player());
}

std::string GoToDialog::TravelTime(float speed) const {
    // Rounded up to whole seconds: a distance of 100 at speed 3 takes 33.3 seconds and shows as
    // 34. The speed must be above zero.
    return TextHelper::ParsTime(TruncateToInt(std::ceil(_movement->GetStartDistance(*_destination) / speed)));
}

Routine GoToDialog::Refresh() {
    // A map event may by now end too soon to be reached.
    while (IsReachable(Manager(), *_destination)) {
        UpdateButtons();
        co_await Seconds{RefreshSeconds};
    }
    // The loop has ended, so the dialog stays on the requirement panel until SetValues is called
    // again, even if the location becomes reachable in the meantime.
    ShowRequirement();
}

void GoToDialog::UpdateButtons() {
    const Player* player = Manager().Player();
    WalkButton->SetInteractable(_destination->WalkRequirement().Check(player));
    // With the frame owned, this button stands for a recipe that is no longer on offer, so it is
    // disabled whatever the run requirement says.
    RunButton->SetInteractable(_destination->RunRequirement().Check(player) && !OwnsVehicleFrame());
    // Without a vehicle the ride row is hidden, and the calls below need one.
    if (!_vehicle) return;
    const CheckRideResult ride = _movement->CheckRideToPoint(*_destination, _vehicle);
    RideButton->SetInteractable(ride == CheckRideResult::Avalable);
    // Only a lack of fuel replaces the time. If the ride is refused for another reason, the button
    // is disabled but the time still shows.
    RideTimeLabel->SetText(
        ride == CheckRideResult::NotEnoughFuel
            ? TextHelper::Translate("ui_not_enough_fuel_label")
            : TextHelper::ParsTime(std::ceil(_movement->GetRideTime(*_destination, *_vehicle))));
}

void GoToDialog::AttachToConfirm(const Tracked& owner, std::function<void(bool, bool)> onConfirm) {
    // Adds to the callbacks already there instead of replacing them, which is why OnHide has to
    // clear them.
    OnConfirm.Add(&owner, std::move(onConfirm));
}

void GoToDialog::Choose(bool run, bool ride) {
    PlayClick();
    // Raised before hiding, because OnHide clears the callbacks and the choice would then reach
    // nobody.
    OnConfirm.Raise(run, ride);
    Hide();
}

void GoToDialog::OnHide() {
    // A hidden dialog needs no polling; the next SetValues starts the routine afresh.
    _refresh.Stop();
    OnConfirm.Clear();
}

}  // namespace game
