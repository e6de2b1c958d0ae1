#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

namespace game {

/// A manager with something that belongs into the save. The one that writes saves asks it in every frame.
class ISaveManager {
 public:
    virtual ~ISaveManager() = default;
    /// Soon.
    virtual bool IsNeedSave() const = 0;
    /// At once, and the server gets it too.
    virtual bool IsNeedImportantSave() const = 0;
    /// Until the server has confirmed it.
    virtual bool IsNeedGuaranteed() const = 0;
    /// What to write. Nothing is needed any more until the next change.
    virtual NodePtr Save() = 0;
};

}  // namespace game
