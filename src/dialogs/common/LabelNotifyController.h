#pragma once

#include "ui/ControllerBase.h"

#include <string_view>

namespace platform {
class Label;
}

namespace game {

class AlphaAnimation;

/// A line of text that fades by itself: "The bag is full".
class LabelNotifyController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnDisable() override { Dispose(); }
    /// Stops the fade and clears the text; the label can be shown again.
    void Dispose() override;

    /// Does not start again while the same text is still fading. Another text replaces it: a refusal must not
    /// leave the last success standing.
    void Show(std::string_view text);
    bool IsShowing() const;

 private:
    Handle<platform::Label> Label;
    Handle<game::AlphaAnimation> AlphaAnimation;
};

}  // namespace game
