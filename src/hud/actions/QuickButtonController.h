#pragma once

#include "hud/HudButton.h"
#include "platform/base/Subscriptions.h"

namespace platform {
class Image;
class Label;
class Sprite;
}  // namespace platform

namespace game {

class BattleController;
class CharacterModel;
class GameManager;
class IInventoryStack;
class TagInventoryCell;

struct QuickButtonContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> Icon;
    Handle<Label> CountLabel;
    const Sprite* DefaultIcon = nullptr;
    Handle<SceneObject> ActiveGo;    ///< the look of a filled slot
    Handle<SceneObject> InactiveGo;  ///< and of an empty one
};

/// Shows the item in the equipment cell "quick". A release equips or uses it, as its view says.
class QuickButtonController final : public HudButton {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    QuickButtonContainer Container;

 private:
    void UpdateButton();
    void StackOnAmountChanged(IInventoryStack& stack, int, int);
    void Equip();

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Handle<CharacterModel> _characterModel;
    Handle<TagInventoryCell> _equipInventoryCell;  // empty after Dispose
    Subscriptions _stackSubscriptions;
};

}  // namespace game
