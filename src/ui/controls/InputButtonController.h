#pragma once

#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"
#include "ui/ControllerBase.h"

#include <string>

namespace game {

/// The references of a keypad key.
class InputButtonContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<Label> Text;
    Handle<platform::Button> Button;
};

/// A key of a terminal's keypad. The terminal dialog initialises it.
class InputButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init();
    void Dispose() override;

    /// With the key's label.
    Event<const std::string&> OnButtonClick;

 private:
    void OnClick() { OnButtonClick.Raise(std::string(Container->Text->Text())); }

    Handle<InputButtonContainer> Container;
};

}  // namespace game
