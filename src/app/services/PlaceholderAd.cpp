/*
 * Imitates a rewarded video with a countdown dialog. PlaceholderVideoAds::Show creates it from a
 * template and Play sets the deadline, after which OnFrame updates the text and turns the outcome
 * from Skipped to Finished when time is up. Hiding the dialog, by whatever route, ends in
 * OnHidden, which reports that outcome.
 */
#include "app/services/PlaceholderAd.h"

#include "app/GameManager.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"

#include <cmath>

namespace game {

void PlaceholderAdDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("countdown", _countdown);
    fields.Get("duration", _duration);
}

void PlaceholderAdDialog::Play(GameManager& manager, std::function<void(VideoAds::Outcome)> done) {
    _done = std::move(done);
    _endTime = Time().now + _duration;
    Init(manager);
    Show();
    // Fills in the text and locks the button at once instead of leaving the template's state until
    // the next frame.
    OnFrame();
}

void PlaceholderAdDialog::OnFrame() {
    if (!IsShow()) return;
    // Rounds up, so 0.3 seconds left still shows 1, and zero means that the deadline has passed.
    const int secondsLeft = static_cast<int>(std::ceil(_endTime - Time().now));
    const Localisation& texts = Localisation::Instance();
    _countdown->SetText(secondsLeft > 0 ? FillText(texts.Translate("ui_placeholder_ad_wait"), secondsLeft)
                                        : texts.Translate("ui_placeholder_ad_collect"));
    ConfirmButton->SetInteractable(secondsLeft <= 0);
    if (secondsLeft > 0) return;
    // The reward is earned now, however the dialog is closed.
    _outcome = VideoAds::Outcome::Finished;
    BackgroundButton->Object()->SetActive(false);  // "Skip"
}

void PlaceholderAdDialog::OnHidden() {
    Dispose();
    Object()->Parent()->Destroy();
    // Emptying _done before the call lets the outcome be reported at most once.
    if (const auto done = std::exchange(_done, nullptr)) done(_outcome);
}

void PlaceholderVideoAds::Show(std::string_view, std::function<void(Outcome)> done) {
    GameManager& manager = GameManager::Instance();
    SceneObject* canvas = Template::Make(manager.GetWorld(), "dialogs/PlaceholderAd");
    _dialog = canvas ? canvas->FindBelow<PlaceholderAdDialog>() : nullptr;
    // Without a dialog the caller is still answered, with Failed.
    _dialog ? _dialog->Play(manager, std::move(done)) : done(Outcome::Failed);
}

}  // namespace game
