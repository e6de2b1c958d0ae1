#pragma once

#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"
#include "ui/ControllerBase.h"

#include <string>

namespace game {

/// The parts of a key on a terminal.
class InputButtonContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<Label> Text;
    Handle<platform::Button> Button;
};

/// A key on a terminal. The dialog with the terminal sets it up and hears what was typed.
class InputButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init();
    void Dispose() override;

    /// With what stands on the key.
    Event<const std::string&> OnButtonClick;

 private:
    void OnClick() { OnButtonClick.Raise(std::string(Container->Text->Text())); }

    Handle<InputButtonContainer> Container;
};

}  // namespace game
