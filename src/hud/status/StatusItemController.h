#pragma once

#include "actors/NotifyHudType.h"
#include "ui/ControllerBase.h"

#include <string>

namespace platform {
class Image;
class Sprite;
}  // namespace platform

namespace game {

class BattleController;
class ConsumableResource;
class IResource;

struct StatusItemContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<Image> Icon;
    const Sprite* Normal = nullptr;  ///< from the critical level on
    const Sprite* Damage = nullptr;  ///< at the maximum
};

/// The icon of one need, shown while it is critical or at its maximum. The character then complains in a
/// speech bubble.
class StatusItemController final : public ControllerBase {
 public:
    static constexpr float Duration = 3;  ///< seconds that a bubble stays
    static constexpr float Delay = 30;    ///< seconds before the same state speaks again

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(BattleController& battleController, ConsumableResource& resource, float criticalAmount);
    void Dispose() override;

    /// The terms of the two complaints.
    void SetSpeech(std::string criticalStr, std::string damageStr);
    void UpdateState();

    StatusItemContainer Container;

 private:
    void OnResourceChanged(IResource&, double, double newValue) { UpdateState(static_cast<float>(newValue)); }
    void UpdateState(float value);
    Routine Speak(std::string term, NotifyHudType type);

    BattleController* _battleController = nullptr;  // runs the routines, which outlast the icon
    Handle<ConsumableResource> _resource;
    float _criticalAmount = 0;
    std::string _criticalStr, _damageStr;
    RoutineHandle _criticalCoroutine, _damageCoroutine;
};

}  // namespace game
