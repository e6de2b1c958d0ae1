#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace game {

class ExperienceResource;
class GameManager;
class IResource;
class ISceneController;
class ShopInbox;

// The menu buttons that the location's HUD and the global map's share. Each has a template of its name in
// "hud/menu/".

/// Opens the dialog "stats".
class InventoryButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, ISceneController& sceneController);

 private:
    void OnButtonClick();

    Handle<Button> _button;
    GameManager* _manager = nullptr;
    ISceneController* _sceneController = nullptr;
};

struct CraftButtonContainer {
    void Read(Fields& fields);

    Handle<platform::Button> Button;
    Handle<SceneObject> PointsGo;  ///< the badge
    Handle<Label> PointsCountLabel;
};

/// Opens the dialog "craft". It wears a badge from a level-up that brings new recipes to the next click; the
/// player's resource "research_points" saves that flag.
class CraftButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, ISceneController& sceneController);

    CraftButtonContainer Container;

 private:
    void OnButtonClick();
    void OnLevelChanged(ExperienceResource& experience, int oldIndex, int newIndex);

    GameManager* _manager = nullptr;
    ISceneController* _sceneController = nullptr;
    Handle<IResource> _researchPointsResource;
};

struct StoreButtonContainer {
    void Read(Fields& fields);

    Handle<platform::Button> Button;
    Handle<SceneObject> NotificationGo;  ///< the badge
    Handle<Label> NotificationLabel;
};

/// Opens the dialog "shop". Its badge counts the inbox items and the marked packs. While it is shown it also
/// expires the inbox items, once a second.
class StoreButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, ISceneController& sceneController);
    void Dispose() override;
    void OnEnable() override { StartUpdatingCoroutine(); }

    /// The number of marked packs, from the shop dialog.
    void SetCategoriesNotifyCount(int count);

    StoreButtonContainer Container;

 private:
    void OnButtonClick();
    void SetItemsCount();
    void StartUpdatingCoroutine();
    Routine WaitUpdate();
    void UpdateItems();

    GameManager* _manager = nullptr;
    ISceneController* _sceneController = nullptr;
    Handle<ShopInbox> _inbox;
    int _shopCategoryMarkedPacksCount = 0;
    RoutineHandle _updatingCoroutine;
};

/// Opens the settings overlay.
class SettingsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);

 private:
    void OnButtonClick();

    Handle<Button> _settingsButton;
    GameManager* _manager = nullptr;
};

/// An icon that shows while requests to the server fail.
class ConnectionController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) { _manager = &manager; }
    void Dispose() override { _manager = nullptr; }
    void OnFrame() override;

 private:
    Handle<Image> _icon;
    GameManager* _manager = nullptr;
    int _prevCount = 0;
};

}  // namespace game
