#pragma once

#include "design/Namespace.h"

#include <string>
#include <string_view>

namespace platform {
class Image;
class SceneObject;
class Sprite;
}  // namespace platform

namespace game {

class CharacterModel;
class ConsumableResource;
class GameManager;
class ISceneController;

// What the controls of the HUD share.

/// "hunger", "thirst", "defecate" or "cleanliness".
ConsumableResource& Need(const CharacterModel& character, std::string_view id);
/// The need is at its maximum.
bool IsFull(ConsumableResource& need);
/// The running action cannot be interrupted, or blocks the HUD.
bool IsBusy(CharacterModel& character);
/// Neither busy nor bursting for relief.
bool AcceptsCommands(CharacterModel& character);
/// Switches a state of the character unless it is there already.
void SetState(CharacterModel& character, std::string_view stateId, bool active);

/// Shrinks a button while it is held.
void ShowPressed(SceneObject& root, bool pressed);
/// Shows the sprite at its native size.
void SetIcon(Image& image, const Sprite* sprite);
/// Opens a full-screen dialog from a menu button, and hides the HUD until it closes.
void OpenScreen(GameManager& manager, ISceneController& scene, const std::string& dialogId);

}  // namespace game
