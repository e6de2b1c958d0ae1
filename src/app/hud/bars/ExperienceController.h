#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class ClipPlayer;
class Image;
class Label;
}  // namespace platform

namespace game {

class BarAnimation;
class ExperienceResource;
class GameManager;
class IResource;
class ISceneController;

/// How far the player is through the current level, 0 to 1; 1 on the last level.
float CalculateExperiencePercent(ExperienceResource& experience);

struct ExperienceContainer {
    void Read(Fields& fields);

    Handle<Label> LevelLabel;
    Handle<game::BarAnimation> BarAnimation;
    // Optional.
    Handle<Label> LevelValue;
    Handle<Label> PercentLabel;       ///< only ever cleared, on the last level
    Handle<Label> ExpLabel;           ///< the floating gain, in a group
    Handle<ClipPlayer> ExpAnimation;  ///< its clip "XP_Hud" fades that group in and out
};

/// The HUD's experience bar and level. It also announces a level-up. Template: "hud/bars/Experience".
class ExperienceController final : public ControllerBase {
 public:
    static constexpr std::string_view ExpStr = "+{0}xp";

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, ISceneController& sceneController);
    void Dispose() override;
    void OnEnable() override;

    ExperienceContainer Container;

 private:
    void UpdateView(bool immediate);
    void Localize();
    void OnExperienceChanged(IResource& resource, double oldValue, double newValue);
    void OnLevelChanged();

    GameManager* _manager = nullptr;
    ISceneController* _sceneController = nullptr;
    Handle<ExperienceResource> _experienceResource;
};

/// The plain experience bar of the inventory screens. Template: "hud/bars/InventoryExperience".
class ExperienceInventoryController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);

 private:
    void UpdateView();

    Handle<Image> _bar;
    Handle<Label> _levelValue;
    Handle<ExperienceResource> _experienceResource;
};

}  // namespace game
