/*
 * Warns about the first requirement that the device fails and reports, on confirm, whether the
 * check box is ticked. Validate and Localize both ask the manager's SystemRequirementHelper, so
 * the verdict and the text come from the same source. The back key and background taps do nothing,
 * which leaves the confirm button to give the answer.
 */
#include "app/dialogs/start/SystemRequirementsDialogController.h"

#include "app/GameManager.h"
#include "app/start/SystemRequirementHelper.h"
#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"

namespace game {

void SystemRequirementsDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("text", Text);
    fields.Need("checkBox", CheckBox);
    fields.Need("checkMark", ChackBoxItem);
}

void SystemRequirementsDialogController::OnInit() {
    CheckBox->Clicked.Add<&SystemRequirementsDialogController::OnCheckBoxClick>(this);
}

void SystemRequirementsDialogController::Dispose() {
    CheckBox->Clicked.Remove<&SystemRequirementsDialogController::OnCheckBoxClick>(this);
    OnConfirm.Clear();
    ModalDialogController::Dispose();
}

bool SystemRequirementsDialogController::Validate() const {
    return Manager().SystemRequirementHelper().Validate();
}

void SystemRequirementsDialogController::Localize() {
    // The first failed check picks the text: on iOS the device model goes before the system
    // version. If none of them fails, the label keeps what it had.
    const SystemRequirementHelper& device = Manager().SystemRequirementHelper();
    if (device.IsAndroid() && !device.AndroidMemoryValidate()) {
        Text->SetText(TextHelper::Translate("system_requirements_dialog_android_memory_text"));
    } else if (device.IsIos() && !device.IosDeviceValidate()) {
        Text->SetText(TextHelper::Translate("system_requirements_dialog_ios_device_text"));
    } else if (device.IsIos() && !device.IosVersionValidate()) {
        Text->SetText(TextHelper::Translate("system_requirements_dialog_ios_version_text"));
    }
}

void SystemRequirementsDialogController::OnCheckBoxClick() {
    // The mark's active state is the only record of the choice, so a tick outlasts closing and
    // showing the dialog again.
    SceneObject& tick = *ChackBoxItem->Object();
    tick.SetActive(!tick.IsActive());
}

void SystemRequirementsDialogController::OnConfirmButtonClick() {
    OnConfirm.Raise(ChackBoxItem->Object()->IsActive());
    ModalDialogController::OnConfirmButtonClick();
}

}  // namespace game
