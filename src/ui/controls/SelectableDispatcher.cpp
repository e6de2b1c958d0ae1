#include "ui/controls/SelectableDispatcher.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"

namespace game {

void SelectableDispatcher::OnCreate() {
    if (auto* selectable = Object()->Find<ISelectable>())
        selectable->Click().Add<&SelectableDispatcher::OnClick>(this);
}

void SelectableAnimation::Read(Fields& fields) {
    fields.Need("animation", _animation);
    fields.Need("clip", _clipName);
}

void SelectableAnimation::OnClick() {
    if (_animation) _animation->Play(_clipName);
}

void SelectableEvent::Read(Fields& fields) { fields.Call("clicked", _onClick); }

void SelectableSound::Read(Fields& fields) { fields.Need("sound", _soundName); }

void SelectableSound::OnClick() { GameManager::Instance().SoundManager->PlaySound(_soundName); }

void ButtonSound::Read(Fields& fields) { fields.Need("sound", _soundName); }

void ButtonSound::OnCreate() {
    if (auto* button = Object()->Find<Button>()) button->Clicked.Add<&ButtonSound::OnClick>(this);
}

void ButtonSound::OnClick() { GameManager::Instance().SoundManager->PlaySound(_soundName); }

}  // namespace game
