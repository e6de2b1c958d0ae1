#pragma once

#include "app/hud/HudHelpers.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

namespace game {

class CharacterModel;
class GameManager;

/// Base of the controls that act on press and release, and shrink in between.
class HudButton : public ControllerBase, public PressHandler {
 public:
    /// A dialog can hide the HUD under a finger, and a hidden control never sees the release.
    void OnDisable() override { ShowPressed(*Object(), false); }
};

/// Base of the buttons that buffer a press during an action which the player cannot interrupt, such as the
/// swing of a tool: it counts as soon as that ends, and the button stays small until then. A dialog that
/// opens meanwhile drops it.
class BufferedButton : public HudButton {
 public:
    void Dispose() override;
    void OnDisable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    /// Called by the main panel every frame, before a control can start the next swing.
    void CallUpdate();

 protected:
    /// The button ignores presses until then.
    void Attach(GameManager& manager, CharacterModel& character);
    bool IsPressBuffered() const { return _isBuffered; }
    void DropPress();
    virtual void OnPress() = 0;

 private:
    GameManager* _manager = nullptr;
    Handle<CharacterModel> _character;  // empty before Attach and after Dispose
    bool _isBuffered = false;
};

}  // namespace game
