/*
 * Waits for the player character's death, then shows the cause, the time survived and a revive
 * button. OnPlayerCharacterDead reveals the screen and lets ShowCause choose the texts and, for a
 * real weapon, its icon. The button handler then detaches the battle systems and switches to the
 * scene of the player's current map location. The root object is not shown before the death event,
 * so Init only stores its arguments and subscribes.
 */
#include "hud/panels/DeathScreenController.h"

#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationViewDescription.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "ui/tweens/AlphaAnimation.h"
#include "world/player/Player.h"

#include <cmath>

namespace game {

void DeathScreenContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("caption", CaptionLabel);
    fields.Need("reason", ReasonLabel);
    fields.Need("timeLife", TimeLife);
    fields.Need("weaponCell", WeaponCellGo);
    fields.Need("weaponIcon", WeaponIcon);
    fields.Need("reviveButton", ReviveButton);
    fields.Need("backgroundAnimation", BackgrounAnimation);
}

void DeathScreenController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    _subscriptions.Add<&DeathScreenController::OnReviveButtonClick>(Container.ReviveButton->Clicked, this);
    _subscriptions.Add<&DeathScreenController::OnPlayerCharacterDead>(battleController.PlayerView().OnDead,
                                                                      this);
}

void DeathScreenController::OnPlayerCharacterDead() {
    const CharacterModel& character = _battleController->Character();
    Container.Root->SetActive(true);
    // Hidden first because ShowCause turns the cell on only in its last branch; the other causes
    // return without touching it.
    Container.WeaponCellGo->SetActive(false);
    Container.TimeLife->SetText(FillText(TextHelper::Translate("death_screen_time_alive"),
                                         TextHelper::ParsTime(character.TimeAlive())));
    ShowCause(character);
    Container.BackgrounAnimation->Play();
}

// Goes from the least to the most specific cause, and each branch returns: no attacker means a
// need or an accident, an attacker whose view is not a bot is reported as a creature, and the rest
// are kills by fists or by a weapon.
void DeathScreenController::ShowCause(const CharacterModel& character) {
    // The name is itself a translation term, so it is translated before it fills the reason.
    // Without one an empty string is filled in.
    const auto show = [this](const char* caption, const char* reason, const std::string& nameTerm = {}) {
        Container.CaptionLabel->SetText(TextHelper::Translate(caption));
        Container.ReasonLabel->SetText(
            FillText(TextHelper::Translate(reason), nameTerm.empty() ? "" : TextHelper::Translate(nameTerm)));
    };
    if (character.LastAvatarId().empty()) {
        const auto isFatal = [&](const char* need) {
            // A need counts as fatal at 100, compared with a tolerance because the amount may
            // carry a rounding error: 99.9995 passes, 99.9 does not.
            return std::abs(character.Stats()[need].Amount() - 100) < 0.001;
        };
        // Hunger is tested first, so it is the reason shown when both needs stand at 100. If
        // neither does, the general reason is used.
        return show("death_screen_caption_died", isFatal("hunger")   ? "death_screen_reason_hunger"
                                                 : isFatal("thirst") ? "death_screen_reason_thirst"
                                                                     : "death_screen_reason_occasionally");
    }
    const References& design = _manager->References();
    if (!design.AvatarsView()[character.LastAvatarId()].IsBot()) {
        return show("death_screen_caption_killed_by_creature", "death_screen_killed_by_creature",
                    character.LastTargetName());
    }
    const WeaponDescription* weapon = character.LastWeapon();
    // No weapon and the "fist" weapon read the same to the player, and neither shows the weapon
    // cell. The null test has to come first, as Id() is called on the pointer.
    if (!weapon || weapon->Id() == "fist") {
        return show("death_screen_caption_killed", "death_screen_killed_by", "death_screen_fists");
    }
    // Weapons are looked up among the inventory views by the same id, which supplies both the icon
    // and the name term.
    const InventoryStackView& view = design.InventoryStackViews()[weapon->Id()];
    Container.WeaponCellGo->SetActive(true);
    Container.WeaponIcon->SetSprite(_manager->LoadManager->GetSprite(view.Sprite()));
    show("death_screen_caption_killed", "death_screen_killed_by", view.Name());
}

// Clearing the subscriptions also removes the death handler, so the screen is not filled again
// while the scene changes.
void DeathScreenController::OnReviveButtonClick() {
    _subscriptions.Clear();  // a second click must not queue a second scene switch
    _battleController->DetachBattleSystems();
    PlayClickSound(*_manager);
    _manager->LoadManager->SetLocationScreen(true);
    // The location gives only an id; its view description holds the scene to load.
    const LocationDescription& home = _manager->Player()->GlobalMapMovement().GetLocation();
    _manager->GameSceneManager->SwitchLevel(_manager->References().LocationsView()[home.Id()].Scene());
}

}  // namespace game
