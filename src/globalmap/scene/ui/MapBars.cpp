/*
 * Keeps the energy and fuel bars in step with the player's resources. Both controllers subscribe
 * to AmountChanged in Init and show the first values there. OnFrame handles what changes with
 * time: the countdown for energy and the gradual move of the shown amount for fuel.
 */
#include "globalmap/scene/ui/MapBars.h"

#include "app/GameManager.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

namespace game {
namespace {

// The bar takes the exact ratio while the text drops fractions: 7.9 of 20 fills 0.395 and reads
// "7/20". The maximum must not be zero.
void ShowAmount(Image& bar, Label& text, float amount, float maximum) {
    bar.SetFillAmount(amount / maximum);
    text.SetText(FillText("{0}/{1}", TruncateToInt(amount), TruncateToInt(maximum)));
}

}  // namespace

void EnergyController::Read(Fields& fields) {
    fields.Need("text", Container.Text);
    fields.Need("bar", Container.Bar);
    fields.Need("timeLabel", Container.TimeLabel);
}

void EnergyController::Init(GameManager& manager) {
    _manager = &manager;
    // The reference cast throws std::bad_cast if "energy" is another kind of resource, so a wrong
    // setup fails here.
    _energy = &dynamic_cast<RecoveryResource&>(manager.Player()->Resources()["energy"]);
    _subscriptions.Add<&EnergyController::UpdateEnergy>(_energy->AmountChanged, this);
    _subscriptions.Add<&EnergyController::UpdateTimer>(_energy->AmountChanged, this);
    // Events come only with later changes, so the first state is shown by hand.
    UpdateEnergy();
    UpdateTimer();
}

void EnergyController::Dispose() {
    _subscriptions.Clear();
    // OnFrame tests this pointer, so frames after Dispose do nothing.
    _energy = nullptr;
}

void EnergyController::UpdateEnergy() {
    const auto maximum = static_cast<float>(_energy->MaxAmount());
    // An amount above the maximum is shown as full: 25 of 20 reads "20/20".
    ShowAmount(*Container.Bar, *Container.Text, std::min(static_cast<float>(_energy->Amount()), maximum),
               maximum);
}

void EnergyController::UpdateTimer() {
    Container.TimeLabel->Object()->SetActive(_energy->Amount() != _energy->MaxAmount());
}

void EnergyController::OnFrame() {
    if (!_energy || _energy->Amount() >= _energy->MaxAmount()) return;
    // With a recovery time of 300, a Ts of 1000 and the clock at 1120, 180 seconds are left, shown
    // as "03:00".
    const double left = _energy->TimeRecovery() - (_manager->TsNow().Now() - _energy->Ts());
    Container.TimeLabel->SetText(FormatedTime(TruncateToInt(left)));
}

std::string EnergyController::FormatedTime(int64_t seconds) {
    const auto padded = [](int64_t value) { return (value < 10 ? "0" : "") + std::to_string(value); };
    // For example, 125 gives "02:05" and 3725 gives "62:05".
    return padded(seconds / 60) + ":" + padded(seconds % 60);
}

void FuelBarController::Read(Fields& fields) {
    fields.Need("root", Container.Root);
    fields.Need("text", Container.Text);
    fields.Need("bar", Container.Bar);
}

void FuelBarController::Init(GameManager& manager) {
    const TransportModel* vehicle = manager.Player()->Transport().GetCurrent();
    Container.Root->SetActive(vehicle != nullptr);
    // On foot both amounts stay 0, so OnFrame returns at its first test and never needs the fuel.
    if (!vehicle) return;
    _fuel = &vehicle->Fuel();
    _secondsPerFuel = vehicle->Description().SecondsPerFuel();
    _maxFuel = static_cast<float>(_fuel->Maximum());
    _subscriptions.Add<&FuelBarController::OnAmountChanged>(_fuel->AmountChanged, this);
    OnAmountChanged();
    // Sets the bar at once; without this it would creep up from zero when the map opens.
    SetupBar(_fuelAmount);
}

void FuelBarController::OnAmountChanged() { _fuelAmount = static_cast<float>(_fuel->Amount()); }

void FuelBarController::OnFrame() {
    if (_currentAmount == _fuelAmount) return;
    // At 20 seconds per unit, a frame of 0.1 seconds moves the bar by 0.005 units. Refuelling is
    // shown at the same pace.
    SetupBar(MoveTowards(_currentAmount, _fuelAmount, static_cast<float>(Time().delta) / _secondsPerFuel));
}

void FuelBarController::SetupBar(float fuel) {
    _currentAmount = fuel;
    ShowAmount(*Container.Bar, *Container.Text, fuel, _maxFuel);
}

}  // namespace game
