/*
 * Edits a line of text held as UTF-32, so that the caret and the length limit count characters,
 * and converts it to UTF-8 for the label and for callers. Typed text and keys go through Insert(),
 * Erase() and MoveCaret(), and these end in UpdateVisuals(), which brings the label, the
 * placeholder and the caret in line with the text. Having the focus is what shows the caret and
 * lets it blink.
 */
#include "platform/ui/elements/InputField.h"

#include "platform/base/text/Utf8.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Label.h"

#include <algorithm>

namespace platform {

void InputField::Read(Fields& fields) {
    std::string text;
    fields.Get("text", text);
    _text = ToCharacters(text);
    fields.Need("label", _label);
    fields.Get("placeholder", _placeholder);
    fields.Get("caret", _caretRect);
    fields.Get("maxLength", _maxLength);
    fields.Get("interactable", _interactable);
    fields.Call("changed", Changed);
    fields.Call("submitted", Submitted);
}

void InputField::OnEnable() {
    ElementComponent::OnEnable();
    UpdateVisuals();
}

void InputField::OnDisable() {
    ElementComponent::OnDisable();
    Pointers& pointers = GetWorld().Single<Pointers>();
    if (pointers.Selected() == Object()) pointers.Select(nullptr);
    // Called here whatever was selected, so that the flag and the blinking are reset even if
    // another object has the focus.
    OnDeselect();
}

std::string InputField::Text() const { return ToUtf8(_text); }

void InputField::SetText(std::string_view text) {
    // Neither the length limit nor the validator applies to text set from code, and Changed isn't
    // raised.
    _text = ToCharacters(text);
    _caret = _text.size();
    UpdateVisuals();
}

void InputField::OnPointerDown(PointerEvent& event) {
    if (!_interactable || !Group::AllowsInteraction(*GetRect())) return;
    // Selecting comes first, because OnSelect() puts the caret at the end and the tapped place
    // must win.
    GetWorld().Single<Pointers>().Select(Object());
    if (!_label) return;
    const RectTransform& area = *_label->GetRect();
    Vector2 point;
    if (!area.ScreenToLocal(event.position, point)) return;
    // The layout measures from the low corner of the label's rectangle, hence the subtraction.
    MoveCaret(_label->GetLayout().CaretAt(point - Vector2(area.LocalRect().x, area.LocalRect().y)));
}

void InputField::OnSelect() {
    _selected = true;
    MoveCaret(_text.size());
}

void InputField::OnDeselect() {
    _selected = false;
    _blinking.Stop();
    UpdateVisuals();
}

void InputField::OnTextInput(const std::string& text) {
    for (const char32_t character : ToCharacters(text)) Insert(character);
}

void InputField::Insert(char32_t character) {
    if (_maxLength > 0 && _text.size() >= static_cast<size_t>(_maxLength)) return;
    if (ValidateCharacter) character = ValidateCharacter(Text(), _caret, character);
    // Drops the validator's 0 as well as control characters such as tabs and line breaks.
    if (character < ' ') return;
    _text.insert(_caret, 1, character);
    MoveCaret(_caret + 1);
    Changed.Raise();
}

void InputField::Erase(size_t index) {
    // Delete with the caret at the end arrives here with an index equal to the size.
    if (index >= _text.size()) return;
    _text.erase(index, 1);
    MoveCaret(index);
    Changed.Raise();
}

void InputField::OnKey(Key key) {
    switch (key) {
        case Key::Backspace:
            return _caret > 0 ? Erase(_caret - 1) : void();
        case Key::Delete:
            return Erase(_caret);
        case Key::Left:
            return MoveCaret(_caret > 0 ? _caret - 1 : 0);
        case Key::Right:
            return MoveCaret(_caret + 1);
        case Key::Home:
            return MoveCaret(0);
        case Key::End:
            return MoveCaret(_text.size());
        case Key::Enter:
            return Submitted.Raise();
    }
}

void InputField::MoveCaret(size_t index) {
    // Keeps the caret within 0 to the size, so OnKey() can pass one past the end for Right.
    _caret = std::min(index, _text.size());
    UpdateVisuals();
    if (!_selected || !_caretRect) return;
    _blinking.Stop();  // a moved caret is visible at once
    _blinking = StartRoutine(Blink());
}

void InputField::UpdateVisuals() {
    if (!_label) return;
    _label->SetText(Text());
    if (_placeholder) _placeholder->SetActive(_text.empty());
    if (!_caretRect) return;
    _caretRect->Object()->SetActive(_selected);
    // Valid only after SetText() above, since the layout must already hold the new text.
    const Vector2 position = _label->GetLayout().CaretPosition(_caret);
    _caretRect->SetAnchoredPosition(position);
    _caretRect->SetSize({_caretRect->Size().x, _label->GetLayout().CaretHeight()});

    // Scrolls a long text so that the caret stays visible.
    RectTransform* text = _label->GetRect();
    // With a width of 300 and a caret of 2, 298 is available. A caret at 350 moves the text to -52
    // and so shows at 298; one at 100 leaves the text at 0.
    const float available = text->Size().x - _caretRect->Size().x;
    text->SetAnchoredPosition({std::min(0.0f, available - position.x), text->AnchoredPosition().y});
}

Routine InputField::Blink() {
    // Has no end of its own; it runs until _blinking is stopped.
    for (bool shown = true;; shown = !shown) {
        _caretRect->Object()->SetActive(shown);
        co_await Seconds{0.5};
    }
}

}  // namespace platform
