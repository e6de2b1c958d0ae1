#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"
#include "platform/base/Vector.h"

#include <vector>

namespace game {

class BattleController;
class GameManager;
class TransportController;
class TransportModel;

/// Creates and owns the vehicle views of a location: those that its design parks there, and the player's own.
/// At home that is every vehicle the player has, also one that is finished during the visit; elsewhere the
/// one they came with. Owned by the BattleController, which creates it once the structures and the player
/// stand.
class LocationVehicles {
 public:
    LocationVehicles(GameManager& manager, BattleController& battleController);
    void Dispose();

    const std::vector<Handle<TransportController>>& Views() const { return _views; }
    /// Moves the player's vehicles to a free spot when something was built on them.
    void MakeWay();

 private:
    void Create(TransportModel& model, Vector3 position, float heading, bool isSelf);
    void ParkOwnVehicles();
    /// The nearest spot around the anchor that is inside the playable area and free of colliders.
    Vector3 FindParkingSpot(Vector3 anchor) const;

    GameManager& _manager;
    BattleController& _battleController;
    std::vector<Handle<TransportController>> _views;
    Subscriptions _subscriptions;
};

}  // namespace game
