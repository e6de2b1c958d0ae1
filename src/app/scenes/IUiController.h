#pragma once

#include "actors/NotifyHudType.h"
#include "design/Namespace.h"

#include <string>

namespace platform {
class Canvas;
}

namespace game {

class DamageVignetController;
class TooltipController;

/// The HUD of the current scene, for code that serves several scenes.
class IUiController {
 public:
    virtual ~IUiController() = default;

    virtual void EnableUi(bool state) = 0;
    /// The damage vignette; null in a scene without one.
    virtual DamageVignetController* DamageVignet() const = 0;
    virtual Canvas* MainCanvas() const = 0;
    virtual TooltipController* Tooltip() const = 0;
    /// A notice that follows the player's character.
    virtual void FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) = 0;
    /// A notice at the top of the screen. A limited one is dropped within 2 seconds of the last limited one.
    virtual void Notify(const std::string& text, NotifyHudType type, bool isLimited) = 0;
};

}  // namespace game
