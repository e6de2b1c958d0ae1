#pragma once

#include "design/Saved.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"
#include "rules/Entity.h"

namespace game {

class IFuelBehaviour;
class IInventoryCell;
class IInventoryStack;
class IResource;
class Inventories;
class LimitedResource;
class PaintPatternModel;
class PaintPatternModels;
class ResourceCollection;
class TransportDescription;
class UnlockModel;

/// A vehicle, the player's own or one parked in a location. Rules reach its "resources", its "unlock" and its
/// cargo, "inventories".
class TransportModel : public Entity, public ILiveModel {
 public:
    // The cells of the first part of Slots().
    static constexpr int PatternCellIndex = 0;
    static constexpr int FuelCellIndex = 1;

    /// `id`: the transport id for the player's vehicle, the placement id for a parked one.
    TransportModel(std::string id, const TransportDescription& description, const NodePtr& save);
    ~TransportModel() override;

    const TransportDescription& Description() const { return _description; }
    const std::string& PaintPattern() const { return _paintPattern; }
    PaintPatternModels& PaintPatterns() const { return *_paintPatterns; }
    ResourceCollection& Resources() const { return *_resources; }
    game::UnlockModel& UnlockModel() const { return *_unlockModel; }
    game::Inventories& Slots() const { return *_slots; }
    /// The cargo.
    game::Inventories& Inventories() const { return *_inventories; }
    LimitedResource& Fuel() const { return _fuel; }
    int FuelMin() const;

    /// The player owns it.
    bool Available(const IEntity& player) const;
    /// It has enough fuel to set off from home.
    bool AvailableRide() const;
    /// Makes it the player's current vehicle, if AvailableRide.
    void Ride();
    /// The player is out with it.
    bool CheckRide() const;
    /// Parks it at home.
    void Reset();

    /// The item in the fuel cell can be used.
    bool CheckAvailableToFuel(const IEntity& player) const;
    /// The fuel cell holds fuel or an empty bottle.
    bool HasFuelItem() const { return bool(_fuelBehaviour); }
    /// The tank has room for that fuel, or enough to fill that bottle.
    bool CheckTank() const;
    void UseFuel(IEntity& player);
    /// The tank holds enough to fill an empty bottle.
    bool CanDrain() const;

    const LiveNode& Node() const override { return _node; }

    /// Resources, cargo, lock or paint changed. Not raised for the slots.
    Event<TransportModel&> Changed;

 private:
    void AttachFuelCell();
    void OnFuelStackAdded(IInventoryCell&, IInventoryStack& stack);
    void OnFuelStackRemoved(IInventoryCell&, IInventoryStack&);
    void OnResourceChanged(ResourceCollection&, IResource&) { Changed.Raise(*this); }
    void OnCargoChanged(game::Inventories&) { Changed.Raise(*this); }
    void OnUnlocked(bool state);
    void OnPatternBought(PaintPatternModel& pattern);

    const TransportDescription& _description;
    std::unique_ptr<ResourceCollection> _resources;
    std::unique_ptr<game::UnlockModel> _unlockModel;
    LimitedResource& _fuel;
    std::unique_ptr<game::Inventories> _slots, _inventories;
    std::unique_ptr<PaintPatternModels> _paintPatterns;
    Owned<IFuelBehaviour> _fuelBehaviour;

    LiveNode _node{6};
    Saved<bool> _unlocked;
    Saved<std::string> _savedId;
    Saved<std::string> _paintPattern;
};

}  // namespace game
