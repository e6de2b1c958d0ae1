/*
 * Puts the translation of a stored term into the Label of the same object: at creation, at each
 * Changed event of Localisation and at each new term.
 */
#include "platform/ui/elements/LocalizedLabel.h"

#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Label.h"

namespace platform {

void LocalizedLabel::Read(Fields& fields) {
    fields.Get("term", _term);
    fields.Call("localized", Localized);
}

void LocalizedLabel::OnCreate() {
    Localisation::Instance().Changed.Add<&LocalizedLabel::Localize>(this);
    Localize();
}

void LocalizedLabel::SetTerm(std::string_view term) {
    if (term == _term) return;
    _term = term;
    Localize();
}

void LocalizedLabel::Localize() {
    if (_term.empty()) return;
    if (auto* label = Object()->Find<Label>()) label->SetText(Localisation::Instance().Translate(_term));
    // Raised even when the object has no Label, but not for an empty term.
    Localized.Raise();
}

}  // namespace platform
