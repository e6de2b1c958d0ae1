/*
 * Keeps the texts as strings and copies them to the labels in OnShow; the labels are blanked once
 * a close has ended, but the strings stay, so another Show without SetText repeats them.
 */
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"

#include "platform/scene/Fields.h"

#include <utility>

namespace game {

void ShowMessageNotifyDialog::Read(Fields& fields) {
    OkNotifyDialog::Read(fields);
    fields.Need("header", Header);
    fields.Need("body", Body);
}

void ShowMessageNotifyDialog::SetText(std::string header, std::string body) {
    _header = std::move(header);
    _body = std::move(body);
}

void ShowMessageNotifyDialog::OnShow() {
    Header->SetText(_header);
    Body->SetText(_body);
}

void ShowMessageNotifyDialog::OnHidden() {
    if (IsShow()) return;  // closed while opening, and reopened before that close had ended
    Header->SetText("");
    Body->SetText("");
}

}  // namespace game
