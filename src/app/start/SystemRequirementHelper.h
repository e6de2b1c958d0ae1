#pragma once

#include "design/Namespace.h"
#include "platform/services/Device.h"

namespace game {

/// The device checks of the start-up. The game targets one platform, so the checks of other platforms are
/// false.
class SystemRequirementHelper {
 public:
    explicit SystemRequirementHelper(System& system) : _system(system) {}

    bool IsAndroid() const { return true; }
    bool IsIos() const { return false; }
    bool Validate() const { return AndroidMemoryValidate(); }
    bool AndroidMemoryValidate() const { return _system.MemoryMegabytes() >= 900; }
    bool IosVersionValidate() const { return false; }
    bool IosDeviceValidate() const { return false; }
    bool ForceTouchAvailable() const { return false; }

 private:
    System& _system;
};

}  // namespace game
