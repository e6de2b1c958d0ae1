#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

#include <functional>
#include <string>
#include <string_view>

namespace platform {

class Label;

/// A single-line text field. A tap focuses it and places the caret.
class InputField final : public ElementComponent,
                         public PressHandler,
                         public SelectHandler,
                         public TextInputHandler {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    Event<> Changed;
    /// Enter was pressed.
    Event<> Submitted;
    /// Gets the text, the caret index and each typed character; returns the one to insert, or 0 to reject it.
    std::function<char32_t(std::string_view text, size_t index, char32_t typed)> ValidateCharacter;

    std::string Text() const;
    void SetText(std::string_view text);
    Label* GetLabel() const { return _label.Get(); }
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }

    void OnPointerDown(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnTextInput(const std::string& text) override;
    void OnKey(Key key) override;

 private:
    void Insert(char32_t character);
    void Erase(size_t index);
    void MoveCaret(size_t index);
    void UpdateVisuals();
    Routine Blink();

    std::u32string _text;
    size_t _caret = 0;   // stands before the character of that index
    int _maxLength = 0;  // in characters; 0: unlimited
    bool _interactable = true;
    bool _selected = false;
    Handle<Label> _label;
    Handle<SceneObject> _placeholder;  // shows while the field is empty
    Handle<RectTransform> _caretRect;  // a child of the label
    RoutineHandle _blinking;
};

}  // namespace platform
