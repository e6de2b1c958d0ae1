#pragma once

#include "app/hud/HudHelpers.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

namespace game {

/// Base of the controls that act on press and release, and shrink in between.
class HudButton : public ControllerBase, public PressHandler {
 public:
    /// A dialog can hide the HUD under a finger, and a hidden control never sees the release.
    void OnDisable() override { ShowPressed(*Object(), false); }
};

}  // namespace game
