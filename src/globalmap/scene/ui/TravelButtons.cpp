/*
 * Lets the player enter the place where they stand, find the current destination, or pay energy to
 * get there sooner. The three controllers share the player's movement on the map: its signals for
 * start, change of speed and arrival make them redraw, and its location description is the goal
 * during a walk and the present place otherwise. Each draws itself once at the end of its setup or
 * during it, because the signals tell only of later changes. What depends on the camera or on the
 * time left is checked in each frame instead.
 */
#include "globalmap/scene/ui/TravelButtons.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/services/AnalyticsManager.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/GlobalMapController.h"
#include "globalmap/scene/MapHelpers.h"
#include "platform/base/text/FillText.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"
#include "rules/IRequirement.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "ui/follow/Followers.h"
#include "world/player/Player.h"

#include <cmath>

namespace game {

void GoInButtonController::Read(Fields& fields) {
    fields.Need("root", Container.Root);
    fields.Need("button", Container.ActionButton);
}

void GoInButtonController::Init(GameManager& manager, GlobalMapController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    GlobalMapMovement& movement = manager.Player()->GlobalMapMovement();
    _subscriptions.Add<&GoInButtonController::UpdateView>(movement.MoveStarted, this);
    _subscriptions.Add<&GoInButtonController::UpdateView>(movement.Arrived, this);
    _subscriptions.Add<&GoInButtonController::OnClick>(Container.ActionButton->Clicked, this);
    UpdateView();
}

void GoInButtonController::UpdateView() {
    const Player* player = _manager->Player();
    const GlobalMapMovement& movement = player->GlobalMapMovement();
    // The place of an event that is over is closed, also to whoever stands there.
    const bool isOpen = movement.GlobalMapLocationDescription().Requirement().Check(player);
    // During a walk the description is already that of the destination, so an open requirement
    // alone would offer to enter a place not yet reached.
    Container.Root->SetActive(!movement.IsMoving() && isOpen);
}

void GoInButtonController::OnClick() {
    PlayClickSound(*_manager);
    _sceneController->PlayerModelView.EnterLocation();
}

void DestinationInfoController::Read(Fields& fields) {
    fields.Need("nameLabel1", Container.NameLabel1);
    fields.Need("nameLabel2", Container.NameLabel2);
    fields.Need("destinationLabel", Container.DestinationLabel);
    fields.Need("locationLabel", Container.LocationLabel);
    fields.Need("hint", Container.Hint);
    fields.Need("focusButton", Container.FocusButton);
}

void DestinationInfoController::Init(GameManager& manager, CameraDrag& cameraDrag) {
    _manager = &manager;
    _movement = &manager.Player()->GlobalMapMovement();
    _cameraDrag = &cameraDrag;
    UpdateView();
    _subscriptions.Add<&DestinationInfoController::UpdateView>(_movement->MoveStarted, this);
    _subscriptions.Add<&DestinationInfoController::UpdateView>(_movement->ChangeSpeed, this);
    _subscriptions.Add<&DestinationInfoController::OnArrived>(_movement->Arrived, this);
    // The caption is stored in the labels as finished text, so a change of language has to build
    // it again.
    _subscriptions.Add<&DestinationInfoController::UpdateView>(Localisation::Instance().Changed, this);
    _subscriptions.Add<&DestinationInfoController::OnFocusClick>(Container.FocusButton->Clicked, this);
}

void DestinationInfoController::UpdateView() {
    const std::string caption = MapLocationCaption(*_manager, _movement->GlobalMapLocationDescription());
    Container.NameLabel1->SetText(caption);
    Container.NameLabel2->SetText(caption);
    // Both captions follow the same flag in opposite ways, so exactly one of them is switched on.
    Container.DestinationLabel->SetActive(_movement->IsMoving());
    Container.LocationLabel->SetActive(!_movement->IsMoving());
}

// The button that enters the place stands just below it, and has no edge arrow.
void DestinationInfoController::OnArrived() {
    UpdateView();
    const Vector2 place = PlaceOnScreen();
    // Leaves the camera alone while x is within 0.1 to 0.9 and y within 0.25 to 0.9. A place at
    // (0.5, 0.2) is on the screen but still gets focused, since its button would be too low; one
    // at (0.05, 0.5) is too near the side, as 0.45 exceeds 0.4.
    if (std::abs(place.x - 0.5f) > 0.4f || place.y < 0.25f || place.y > 0.9f) OnFocusClick();
}

/// After a pan that button may stand where the hint is.
void DestinationInfoController::OnFrame() {
    // There is no movement to ask until Init has run.
    if (!_movement || _movement->IsMoving()) return;
    const float height = PlaceOnScreen().y;
    // A place at height 0.1 hides the hint, because its button is near the lower edge. At -0.2 the
    // place is below the screen and its button with it, so the hint may show.
    Container.Hint->SetActive(height < 0 || height > 0.25f);
}

Vector2 DestinationInfoController::PlaceOnScreen() const {
    const Vector3 place = MapToWorld(_movement->GlobalMapLocationDescription().Position());
    return Vector2(_cameraDrag->Camera->WorldToViewport(place));
}

void DestinationInfoController::OnFocusClick() {
    _cameraDrag->Focus(MapToWorld(_movement->GlobalMapLocationDescription().Position()));
}

void SpeedUpButtonController::Read(Fields& fields) {
    fields.Need("root", Container.Root);
    fields.Need("price", Container.Text);
    fields.Need("time", Container.ForceArriveTime);
    fields.Need("button", Container.ActionButton);
    fields.Need("followPoint", Container.FollowPoint);
    fields.Get("offset", Container.Offset);
    fields.Get("sideOffset", Container.SideOffset);
}

void SpeedUpButtonController::Init(GameManager& manager, Canvas& canvas, Camera& camera) {
    _manager = &manager;
    _movement = &manager.Player()->GlobalMapMovement();
    // The maximum is needed for the price check in OnFrame. The cast to a reference throws if the
    // resource is of another type.
    _energy = &dynamic_cast<RecoveryResource&>(manager.Player()->Resources()["energy"]);
    _refill.emplace(manager);
    _subscriptions.Add<&SpeedUpButtonController::OnMovementChanged>(_movement->MoveStarted, this);
    _subscriptions.Add<&SpeedUpButtonController::OnMovementChanged>(_movement->ChangeSpeed, this);
    _subscriptions.Add<&SpeedUpButtonController::OnMovementChanged>(_movement->Arrived, this);
    _subscriptions.Add<&SpeedUpButtonController::OnClickBuy>(Container.ActionButton->Clicked, this);
    Container.FollowPoint->Init(canvas, camera);
    // Has to come after the offer and the follow point are set up, because it uses both at once.
    OnMovementChanged();
}

void SpeedUpButtonController::Dispose() {
    // Goes before the reset of the offer: a movement signal in between would reach
    // OnMovementChanged, which uses the offer without a check.
    _subscriptions.Clear();
    _refill.reset();
    _isActive = false;
}

void SpeedUpButtonController::OnMovementChanged() {
    const bool canRun = _movement->IsMoving() && !_movement->IsBoosted();
    // An offer still open when the walk ends or the run begins has lost its purpose.
    if (!canRun) _refill->Cancel();
    SetEnable(canRun);
}

void SpeedUpButtonController::SetEnable(bool on) {
    _isActive = on;
    // Marks the labels as out of date, so OnFrame below fills them even if the new trip has the
    // same wait time as the last one.
    _shownWaitTime = -1;
    Container.Root->SetActive(on);
    if (!on) return Container.FollowPoint->Stop();
    Container.FollowPoint->Follow(MapToWorld(_movement->GlobalMapLocationDescription().Position()));
    Container.Root->Find<RectTransform>()->SetAnchoredPosition(RootOffset());
    // Fills in the price at once, and hides the root again if that price is out of reach.
    OnFrame();
}

// A marker that comes from the south would cover a button below the destination.
Vector2 SpeedUpButtonController::RootOffset() const {
    const Vector2 trip = _movement->GlobalMapLocationDescription().Position() -
                         _movement->LastGlobalMapLocationDescription().Position();
    // Compares the northward part with the length of the trip, which puts the limit at about 24
    // degrees north of due east or west. A trip of (3, 4) has length 5, and 4 is not below 2, so
    // the button goes to the side; for (10, 1) the limit is about 4 and the plain offset is used.
    if (trip.y < 0.4f * Length(trip)) return Container.Offset;
    // A side offset of (120, 0) becomes (-120, 0) for a trip to the north-west. Due north counts
    // as east.
    return Container.SideOffset * Vector2(trip.x < 0 ? -1 : 1, 1);
}

void SpeedUpButtonController::OnFrame() {
    if (!_isActive) return;
    const int waitTime = _movement->BoostWaitTime();
    if (std::exchange(_shownWaitTime, waitTime) == waitTime) return;  // the price follows from it
    const int price = _movement->BoostEnergyPrice();
    Container.Text->SetText(FillText("{0}", price));
    // Compared with the most energy the player can hold, not with what is left. With a maximum of
    // 100, a price of 120 hides the button, while 80 shows it even if only 30 is left, and the
    // click then leads to the refill. The button stays active while hidden, so it comes back once
    // the price has fallen far enough.
    Container.Root->SetActive(price <= _energy->MaxAmount());
    Container.ForceArriveTime->SetText(TextHelper::ParsTime(waitTime));
}

void SpeedUpButtonController::OnClickBuy() {
    PlayClickSound(*_manager);
    // After a refill the player presses the button again.
    _movement->CheckBoostMovement() ? Run() : _refill->Show([this] { _refill->Buy(); });
}

void SpeedUpButtonController::Run() {
    // Read before the boost, which changes the state that the price is worked out from; the
    // analytics should get the price of this run.
    const int cost = _movement->BoostEnergyPrice();
    _movement->BoostMovement();
    _manager->AnalyticsManager->HeroSpeedUp(_movement->GlobalMapLocationDescription().Id(), cost);
}

}  // namespace game
