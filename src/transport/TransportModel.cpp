/*
 * Builds one vehicle from its description and saved node, then reports its changes. The
 * constructor restores the parts, embeds resources, slots and cargo in one node and only then
 * subscribes. Changes of resources, cargo, lock and paint end in Changed, while the events of the
 * fuel cell set or clear the fuel behaviour that CheckAvailableToFuel, CheckTank and UseFuel rely
 * on. Setting off and parking are rewards from the description, awarded to the vehicle itself.
 */
#include "transport/TransportModel.h"

#include "inventory/Inventories.h"
#include "inventory/progress/UnlockModel.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/FuelBehaviour.h"
#include "transport/PaintPatternModel.h"
#include "transport/TransportDescription.h"

namespace game {

// Members are initialised in the header's order of declaration, which matters here: _fuel refers
// into *_resources, _unlocked reads *_unlockModel, and the Saved members take _node.
TransportModel::TransportModel(std::string id, const TransportDescription& description, const NodePtr& save)
    : Entity(std::move(id)),
      _description(description),
      _resources(
          std::make_unique<ResourceCollection>(description.Resources(), Raw::TryGetNode(save, "resources"))),
      _unlockModel(std::make_unique<game::UnlockModel>(description.Unlock(), save)),
      _fuel(_resources->Get<LimitedResource>("motorcycle_fuel")),
      _slots(std::make_unique<game::Inventories>(nullptr, Raw::TryGetNode(save, "slots"))),
      _inventories(std::make_unique<game::Inventories>(nullptr, Raw::TryGetNode(save, "inventories"))),
      _paintPatterns(std::make_unique<PaintPatternModels>(description.PaintPatterns())),
      _unlocked(_node, "unlocked", _unlockModel->State()),
      _savedId(_node, "id", Id()),
      _paintPattern(_node, "paint_pattern",
                    Raw::GetString(save, "paint_pattern", description.DefaultPaintPattern())) {
    // The slots decide for the cargo too: once slots were loaded, the cargo stays as loaded.
    // AttachFuelCell below needs the part added here.
    if (_slots->CellsCount() == 0) {  // never saved before
        _slots->AddInventory(Inventory::Build(nullptr, description.Slots(), 0));
        _inventories->AddInventory(Inventory::Build(nullptr, description.Inventories(), 0));
    }
    _node.Embed("resources", *_resources);
    _node.Embed("slots", *_slots);
    _node.Embed("inventories", *_inventories);

    // The slots are embedded above but get no property and no handler here.
    AddProperty("resources", _resources.get())->Changed.Add<&TransportModel::OnResourceChanged>(this);
    AddProperty("unlock", _unlockModel.get())->OnChanged.Add<&TransportModel::OnUnlocked>(this);
    AddProperty("inventories", _inventories.get())
        ->InventoryChanged.Add<&TransportModel::OnCargoChanged>(this);
    _paintPatterns->Changed.Add<&TransportModel::OnPatternBought>(this);
    AttachFuelCell();
}

TransportModel::~TransportModel() = default;

void TransportModel::AttachFuelCell() {
    const Inventory& slots = *_slots->InventoryParts().front();
    // FuelCellIndex is 1, so a part of one cell throws here, before Cells() is indexed.
    if (slots.Size() <= FuelCellIndex) {
        throw std::invalid_argument("the vehicle slots \"" + slots.Id() + "\" need two cells");
    }
    IInventoryCell& cell = *slots.Cells()[FuelCellIndex];
    cell.StackAdded.Add<&TransportModel::OnFuelStackAdded>(this);
    cell.StackRemoved.Add<&TransportModel::OnFuelStackRemoved>(this);
    // A stack from the save was in the cell before the subscription, so its handler is called by
    // hand.
    if (!cell.IsEmpty()) OnFuelStackAdded(cell, *cell.Stack());
}

int TransportModel::FuelMin() const { return _description.RideFuelMin(); }

bool TransportModel::Available(const IEntity& player) const {
    return _description.Requirement().Check(&player);
}

bool TransportModel::AvailableRide() const { return _fuel.Amount() >= FuelMin(); }

void TransportModel::Ride() {
    if (AvailableRide()) _description.RideReward().Award(this);
}

bool TransportModel::CheckRide() const { return Resources()["motorcycle_ride"].Amount() > 0; }

void TransportModel::Reset() { _description.HomeReward().Award(this); }

bool TransportModel::CheckAvailableToFuel(const IEntity& player) const {
    return _fuelBehaviour && _fuelBehaviour->Check(player, *this);
}

bool TransportModel::CheckTank() const { return _fuelBehaviour && _fuelBehaviour->CheckTank(*this); }

void TransportModel::UseFuel(IEntity& player) {
    if (_fuelBehaviour) _fuelBehaviour->Use(player, *this);
}

bool TransportModel::CanDrain() const {
    // Asks about the tank whatever the fuel cell holds, and gives false when the description has
    // no such entry.
    const JsonValue* drain = _description.FuelBehaviors()->Find("empty_bottle");
    return drain && BuildRule<IRequirement>(drain->AsNode(), "requirement")->Check(this);
}

void TransportModel::OnFuelStackAdded(IInventoryCell&, IInventoryStack& stack) {
    // An item without an entry leaves the behaviour as it was, which is null after a removal.
    if (const JsonValue* design = _description.FuelBehaviors()->Find(stack.Id())) {
        _fuelBehaviour = BuildFuelBehaviour(design->AsNode(), stack);
    }
}

// The behaviour was built for the stack that leaves, so it goes with it.
void TransportModel::OnFuelStackRemoved(IInventoryCell&, IInventoryStack&) { _fuelBehaviour = nullptr; }

void TransportModel::OnUnlocked(bool state) {
    // Stored before Changed is raised, so that a listener which saves finds the new state in the
    // node.
    _unlocked = state;
    Changed.Raise(*this);
}

void TransportModel::OnPatternBought(PaintPatternModel& pattern) {
    _paintPattern = pattern.Id();
    Changed.Raise(*this);
}

}  // namespace game
