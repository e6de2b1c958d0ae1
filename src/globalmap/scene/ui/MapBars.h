#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game {

class GameManager;
class LimitedResource;
class RecoveryResource;

struct EnergyContainer {
    Handle<Label> Text;
    Handle<Image> Bar;
    Handle<Label> TimeLabel;
};

/// The energy bar, with the countdown to the next recovered unit.
class EnergyController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    void OnFrame() override;
    void Dispose() override;

    /// Formatted as "mm:ss"; minutes do not wrap into hours.
    static std::string FormatedTime(int64_t seconds);

    EnergyContainer Container;

 private:
    void UpdateEnergy();
    void UpdateTimer();

    GameManager* _manager = nullptr;
    RecoveryResource* _energy = nullptr;
};

struct FuelBarContainer {
    Handle<SceneObject> Root;
    Handle<Label> Text;
    Handle<Image> Bar;
};

/// The fuel of the current vehicle; hidden on foot. A ride is paid in advance, so the bar runs down at the
/// rate at which riding burns fuel.
class FuelBarController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    void OnFrame() override;

    FuelBarContainer Container;

 private:
    void OnAmountChanged();
    void SetupBar(float fuel);

    LimitedResource* _fuel = nullptr;
    float _maxFuel = 0;
    float _fuelAmount = 0;     // of the model
    float _currentAmount = 0;  // shown
    float _secondsPerFuel = 0;
};

}  // namespace game
