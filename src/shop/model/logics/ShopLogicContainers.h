#pragma once

#include <string>

namespace game {

// What the pack logics need of the card or dialog that they decorate. A container implements
// IShopLogicContainer and the interface of every logic that it is given.

class IShopLogicContainer {
 public:
    virtual ~IShopLogicContainer() = default;
    /// Hides whatever a logic may show.
    virtual void HideAllLogicsObjects() = 0;
};

class IShopPackExpiringContainer {
 public:
    virtual ~IShopPackExpiringContainer() = default;
    virtual void SetTimerState(bool state) = 0;
    /// The seconds left.
    virtual void SetTime(double time) = 0;
    virtual void SetExpiredState() = 0;
};

class IShopPackLimitedContainer {
 public:
    virtual ~IShopPackLimitedContainer() = default;
    virtual void ShowLimit(const std::string& text) = 0;
    virtual void HideLimit() = 0;
    virtual void ShowSoldState() = 0;
};

class IShopPackHideContainer {
 public:
    virtual ~IShopPackHideContainer() = default;
    virtual void Hide() = 0;
};

class IShopPackCooldownResourceContainer {
 public:
    virtual ~IShopPackCooldownResourceContainer() = default;
    virtual void SetLockActive(bool value, const std::string& lockLocalizeTerm) = 0;
};

}  // namespace game
