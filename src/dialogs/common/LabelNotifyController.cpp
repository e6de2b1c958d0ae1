/*
 * Sets a text and plays its fade; the running animation is what tells whether a notice is showing.
 */
#include "dialogs/common/LabelNotifyController.h"

#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"
#include "ui/tweens/AlphaAnimation.h"

namespace game {

void LabelNotifyController::Read(Fields& fields) {
    fields.Need("label", Label);
    fields.Need("fade", AlphaAnimation);
}

void LabelNotifyController::Dispose() {
    AlphaAnimation->Stop();
    Label->SetText("");
}

bool LabelNotifyController::IsShowing() const { return AlphaAnimation->IsPlaying(); }

void LabelNotifyController::Show(std::string_view text) {
    // Both tests are needed: the same text plays again once its fade has ended.
    if (AlphaAnimation->IsPlaying() && Label->Text() == text) return;
    Label->SetText(text);
    AlphaAnimation->Play();
}

}  // namespace game
