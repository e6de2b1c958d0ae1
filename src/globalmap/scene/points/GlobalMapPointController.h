#pragma once

#include "globalmap/scene/ui/EnergyRefillOffer.h"
#include "platform/base/Owned.h"
#include "platform/base/Vector.h"

namespace game {

class CachedPointerController;
class EventPoint3dController;
class GlobalMapEvent;
class GlobalMapEventPointContainer;
class GlobalMapLocationDescription;
class GlobalMapLocationPointContainer;
class GlobalMapLocationViewDescription;
class GlobalMapMovement;
class GlobalMapUiController;
class IGlobalMapPointContainer;
class IRequirementObserver;
class Player;
class TransportModel;

/// One map location on the screen. A tap opens the travel dialog, and the answer starts the trip. Owned by
/// GlobalMapPointsController.
class GlobalMapPointController : public Tracked {
 public:
    GlobalMapPointController(GameManager& manager, GlobalMapUiController& ui,
                             const GlobalMapLocationDescription& location,
                             IGlobalMapPointContainer& container);
    virtual ~GlobalMapPointController();

    virtual void Attach();
    virtual void Detach();

 protected:
    virtual void OnRequirementObserverCompleted();
    virtual void OnRequirementObserverIncompleted();
    void OnButtonClick();
    /// Travel there is replaced by a link to the recipe of what the player lacks.
    bool NeedsCrafting() const;

    GameManager& _manager;
    GlobalMapUiController& _ui;
    Player& _player;
    const GlobalMapLocationDescription& _location;
    const GlobalMapLocationViewDescription& _view;
    Subscriptions _subscriptions;  ///< cleared by Detach

 private:
    void OnConfirm(bool result, bool ride);
    void OnTier2Confirm(bool result);
    void OnRefillAccepted();
    void Walk();
    void Run();
    void Ride(TransportModel& transportModel);

    IGlobalMapPointContainer& _container;
    GlobalMapMovement& _movement;
    EnergyRefillOffer _refill;
    Owned<IRequirementObserver> _observer;
    Vector3 _followPosition{0, 0, 0};
};

/// A permanent location: its plate shows name, threat and lock. The home point also drives the home arrow.
class GlobalMapLocationPointController final : public GlobalMapPointController {
 public:
    GlobalMapLocationPointController(GameManager& manager, GlobalMapUiController& ui,
                                     const GlobalMapLocationDescription& location,
                                     GlobalMapLocationPointContainer& container, bool isHome);

    void Attach() override;
    void Detach() override;

 private:
    void UpdatePlate();

    GlobalMapLocationPointContainer& _locationContainer;
    bool _isHome;
};

/// A visible map event: a countdown, a 3D model and an edge arrow.
class GlobalMapEventPointController final : public GlobalMapPointController {
 public:
    GlobalMapEventPointController(GameManager& manager, GlobalMapUiController& ui,
                                  const GlobalMapLocationDescription& location,
                                  GlobalMapEventPointContainer& container);

    void Attach() override;
    void Detach() override;

    GlobalMapEventPointContainer& EventLocationContainer;
    GlobalMapEvent& EventModel;

 private:
    void OnRequirementObserverCompleted() override;
    void OnRequirementObserverIncompleted() override;
    void UpdateView();
    void Create3DModel();

    Handle<EventPoint3dController> _model;
    Handle<CachedPointerController> _pointer;
};

}  // namespace game
