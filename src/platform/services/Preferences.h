#pragma once

#include "platform/json/Json.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace platform {

/// Per-device key-value settings apart from the save: volume, quality, one-time dialogs. Changes are written
/// by `Flush`.
class Preferences {
 public:
    /// An unreadable file is renamed to FILE.broken, and the preferences start empty.
    explicit Preferences(std::filesystem::path file);

    /// `fallback` when the key is absent or has another type.
    int GetInt(std::string_view key, int fallback = 0) const;
    std::string GetString(std::string_view key, std::string_view fallback = "") const;
    void SetInt(std::string_view key, int value);
    void SetString(std::string_view key, std::string_view value);
    bool Contains(std::string_view key) const;
    void Delete(std::string_view key);
    void DeleteAll();

    /// False, and logged, when writing fails; the old file is then intact.
    bool Flush();

 private:
    std::filesystem::path _file;
    NodePtr _values;
    bool _changed = false;
};

}  // namespace platform
