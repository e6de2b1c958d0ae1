/*
 * Binds one health bar to one character at a time. Attach colours the bar from the avatar's view
 * and subscribes to the health resource; after that a change of amount or boost rewrites the
 * number and animates the bar. Init has to come before Attach, which finds the avatar's view
 * through the manager.
 */
#include "app/hud/bars/HealthController.h"

#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "app/GameManager.h"
#include "app/hud/bars/BarAnimation.h"
#include "app/network/TsNow.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {

void HealthContainer::Read(Fields& fields) {
    RootGo = fields.Object();
    fields.Need("amount", HealthAmountLabel);
    fields.Need("bar", Bar);
    fields.Get("botBadge", BotAutoGo);
    fields.Get("name", CharacterNameLabel);
    fields.Get("decoration", BarLabel);
}

void HealthController::Attach(CharacterModel& characterModel) {
    // Attaching again without a Detach is allowed: the old subscriptions go first, or the bar
    // would still react to the previous character.
    _subscriptions.Clear();
    _characterModel = &characterModel;
    const AvatarViewDescription& view = _manager->References().AvatarsView()[characterModel.AvatarId()];
    Container.Bar->Bar->SetColor(view.ColorHpBar());
    if (Container.BarLabel) Container.BarLabel->SetColor(view.ColorHp());

    _healthResource = &characterModel.Stats().Get<LimitedResource>("health");
    _subscriptions.Add<&HealthController::OnHealthChanged>(_healthResource->AmountChanged, this);
    _subscriptions.Add<&HealthController::OnHealthChanged>(_healthResource->BoostChanged, this);

    // Bots wear the badge for ten minutes out of twenty.
    if (Container.BotAutoGo) {
        // Decided once per Attach. At 1500 s the remainder is 300 and the badge is off; at 1900 s
        // it is 700 and a bot wears it.
        Container.BotAutoGo->SetActive(view.IsBot() &&
                                       static_cast<int64_t>(_manager->TsNow().Now()) % 1200 > 600);
    }
    if (Container.CharacterNameLabel) {
        _subscriptions.Add<&HealthController::DrawName>(Localisation::Instance().Changed, this);
        _subscriptions.Add<&HealthController::DrawName>(_manager->Player()->OnSetPlayerName, this);
        DrawName();
    }
    Container.RootGo->SetActive(true);
    // Sets the bar at once, so that it doesn't slide over from the previous character's value.
    Reset();
}

void HealthController::Detach() {
    Container.Bar->Stop();
    Container.RootGo->SetActive(false);
    _subscriptions.Clear();
}

void HealthController::Reset() { Container.Bar->SetValue(SetHealth()); }

void HealthController::DrawName() {
    if (!_characterModel) return;
    const Player& player = *_manager->Player();
    std::string name = _characterModel->Name();
    // The player's own character shows the player's name; other names are translated unless the
    // avatar's view marks them as localized already.
    if (_characterModel == &player.Character()) {
        name = player.Name();
    } else if (!_manager->References().AvatarsView()[_characterModel->AvatarId()].NameIsLocalized()) {
        name = TextHelper::Translate(name);
    }
    Container.CharacterNameLabel->SetText(name);
}

// A negative amount counts as 0. The label is truncated but the fraction is not: 45.7 of 60 reads
// 45 and returns about 0.76.
float HealthController::SetHealth() {
    const double amount = std::max(_healthResource->Amount(), 0.0);
    Container.HealthAmountLabel->SetText(std::to_string(TruncateToInt(amount)));
    return static_cast<float>(amount / _healthResource->Maximum());
}

void HealthController::OnHealthChanged() { Container.Bar->AnimateValue(SetHealth()); }

}  // namespace game
