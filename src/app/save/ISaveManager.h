#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

namespace game {

/// Owns one top-level node of the save. CryptoManager polls it every frame.
class ISaveManager {
 public:
    virtual ~ISaveManager() = default;
    /// A plain save, within a few seconds.
    virtual bool IsNeedSave() const = 0;
    /// An immediate save and upload.
    virtual bool IsNeedImportantSave() const = 0;
    /// An upload that repeats until the server confirms it.
    virtual bool IsNeedGuaranteed() const = 0;
    /// Returns the node to store and clears the requests.
    virtual NodePtr Save() = 0;
};

}  // namespace game
