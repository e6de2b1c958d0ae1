/*
 * Plays one fixed click sound, and does nothing while there is no sound manager.
 */
#include "app/ClickSound.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"

namespace game {

void PlayClickSound(const GameManager& manager) {
    if (manager.SoundManager) manager.SoundManager->PlaySound("sounds_interface_main_click");
}

}  // namespace game
