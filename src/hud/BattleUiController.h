#pragma once

#include "battle/BattleUiControllerBase.h"
#include "battle/BattleUiModelView.h"

namespace game {

class IResource;

/// The root of a location's HUD: starts and disposes its panels in a fixed order, switches between the main
/// and the builder mode, and is where views post notices and speech bubbles. Wired in
/// templates/battle/LocationScene.json.
class BattleUiController final : public BattleUiControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, BattleController& battleController) override;
    void Dispose() override;
    void OnFrame() override;

    void EnableUi(bool state) override;
    DamageVignetController* DamageVignet() const override;
    Canvas* MainCanvas() const override;
    TooltipController* Tooltip() const override;
    void FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) override;
    void Notify(const std::string& text, NotifyHudType type, bool isLimited) override;

    void Speech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority, const std::string& text,
                float duration) override;
    void MiniMapEnabled(bool state) override;
    void ResetAutoMode() override;
    void OnPlayerDead() override;
    bool IsInBuilderMenu(Vector2 screenPoint) const override;

 private:
    void OnHealthChanged(IResource& health, double oldValue, double newValue);
    void OnUiSelectionChanged(const Selection<UiState>&, const UiState&, const UiState& state);

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    bool _isEnabled = true;
    Handle<SceneObject> _enemySpeaker;  // the last one
};

}  // namespace game
