/*
 * Two components read a required sound name from the scene and play it on a click; one inherits
 * the click callback, the other subscribes to the Button on its object.
 */
#include "app/ClickSounds.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"

namespace game {

void SelectableSound::Read(Fields& fields) { fields.Need("sound", _soundName); }

void SelectableSound::OnClick() { GameManager::Instance().SoundManager->PlaySound(_soundName); }

void ButtonSound::Read(Fields& fields) { fields.Need("sound", _soundName); }

void ButtonSound::OnCreate() {
    // Without a Button nothing is subscribed, and the component stays silent.
    if (auto* button = Object()->Find<Button>()) button->Clicked.Add<&ButtonSound::OnClick>(this);
}

void ButtonSound::OnClick() { GameManager::Instance().SoundManager->PlaySound(_soundName); }

}  // namespace game
