/*
 * Two views of the player's resource "experience" are kept current by its signals: one for the HUD
 * and a plainer one for the inventory. Both get their bar's fraction from
 * CalculateExperiencePercent and read the level afresh at each update. The HUD's bar glides when
 * the amount changes but jumps at the start and at a level change, where it also plays a sound and
 * sends a notice.
 */
#include "app/hud/bars/ExperienceController.h"

#include "actors/NotifyHudType.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/hud/bars/BarAnimation.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/IResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

// An entry's amount is the total at which that level ends, so a level begins at the amount of the
// entry before it, and the first one at 0. With entries 100, 250 and 450, an amount of 175 at
// index 1 gives (175 - 100) / (250 - 100) = 0.5. The last level has nothing to fill up to and
// counts as full, as does an empty list.
float CalculateExperiencePercent(ExperienceResource& experience) {
    const auto& levels = experience.Levels();
    const int index = experience.CurrentLevelIndex();
    if (index + 1 >= std::ssize(levels)) return 1;
    const int low = index == 0 ? 0 : levels[index - 1].ExperienceAmount();
    return static_cast<float>(experience.Amount() - low) /
           static_cast<float>(levels[index].ExperienceAmount() - low);
}

// What is read with Get is optional, so the code below tests those handles before it uses them.
void ExperienceContainer::Read(Fields& fields) {
    fields.Need("levelLabel", LevelLabel);
    fields.Need("bar", BarAnimation);
    fields.Get("level", LevelValue);
    fields.Get("percent", PercentLabel);
    fields.Get("gain", ExpLabel);
    fields.Get("gainAnimation", ExpAnimation);
}

void ExperienceController::Init(GameManager& manager, ISceneController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    _experienceResource = &manager.Player()->Resources().Get<ExperienceResource>("experience");
    _subscriptions.Add<&ExperienceController::OnExperienceChanged>(_experienceResource->AmountChanged, this);
    _subscriptions.Add<&ExperienceController::OnLevelChanged>(_experienceResource->LevelChanged, this);
    _subscriptions.Add<&ExperienceController::Localize>(Localisation::Instance().Changed, this);
    Localize();
    // The bar starts at the current value instead of filling up from its template state.
    UpdateView(true);
}

void ExperienceController::Dispose() {
    if (Container.ExpAnimation) Container.ExpAnimation->Stop();
    // The subscriptions were made with this object as their receiver, so they must not outlast it.
    _subscriptions.Clear();
}

// A gain that was cut short by hiding the HUD is not shown again.
void ExperienceController::OnEnable() {
    if (Container.ExpAnimation) Container.ExpAnimation->Stop();
    if (Container.ExpLabel) Container.ExpLabel->Object()->Find<Group>()->SetAlpha(0);
}

void ExperienceController::Localize() {
    Container.LevelLabel->SetText(TextHelper::Translate("ui_inventory_character_lvl"));
}

void ExperienceController::UpdateView(bool immediate) {
    // The index counts from 0 and the shown level from 1.
    if (Container.LevelValue)
        Container.LevelValue->SetText(std::to_string(_experienceResource->CurrentLevelIndex() + 1));
    const float fraction = CalculateExperiencePercent(*_experienceResource);
    if (immediate) {
        Container.BarAnimation->SetValue(fraction);
    } else {
        Container.BarAnimation->AnimateValue(fraction);
    }
    const bool isLastLevel =
        _experienceResource->CurrentLevelIndex() + 1 >= std::ssize(_experienceResource->Levels());
    if (Container.PercentLabel && isLastLevel) Container.PercentLabel->SetText("");
}

void ExperienceController::OnExperienceChanged(IResource&, double oldValue, double newValue) {
    // A loss shows no text and only moves the bar. A gain shows the difference: from 120 to 145 it
    // is 25. If the clip is still playing it is not restarted, so a second gain replaces the text
    // within the first one's clip and the two are not added up.
    if (newValue > oldValue) {
        if (Container.ExpLabel)
            Container.ExpLabel->SetText(FillText(ExpStr, FormatTrimmed(newValue - oldValue, 6)));
        if (Container.ExpAnimation && !Container.ExpAnimation->IsPlaying())
            Container.ExpAnimation->Play("XP_Hud");
    }
    UpdateView(false);
}

void ExperienceController::OnLevelChanged() {
    // The fraction starts over with the new level, so a glide from 0.95 to 0.1 would look like a
    // loss. Jumping also ends the glide that the change of the amount began.
    UpdateView(true);
    _manager->SoundManager->PlaySound("sounds_character_level_up");
    _sceneController->UiController()->FollowNotify(TextHelper::Translate("notify_level_up"),
                                                   NotifyHudType::Good, false);
}

void ExperienceInventoryController::Read(Fields& fields) {
    fields.Need("bar", _bar);
    fields.Need("level", _levelValue);
}

void ExperienceInventoryController::Init(GameManager& manager) {
    _experienceResource = &manager.Player()->Resources().Get<ExperienceResource>("experience");
    _subscriptions.Add<&ExperienceInventoryController::UpdateView>(_experienceResource->AmountChanged, this);
    // The level changes after the amount; without this the panel would show the old one until the next gain.
    _subscriptions.Add<&ExperienceInventoryController::UpdateView>(_experienceResource->LevelChanged, this);
    UpdateView();
}

// Serves both signals and reads everything from the resource, so running twice for one gain does
// no harm: the second run replaces what the first one showed for the old level.
void ExperienceInventoryController::UpdateView() {
    _levelValue->SetText(std::to_string(_experienceResource->CurrentLevelIndex() + 1));
    _bar->SetFillAmount(CalculateExperiencePercent(*_experienceResource));
}

}  // namespace game
