#pragma once

#include "platform/json/Json.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace platform {

/// What this device remembers for the player apart from his progress: volume, quality, what was shown once.
/// Changes wait for `Flush`, which the game calls at the places that matter, when it is paused and when it
/// ends.
class Preferences {
 public:
    /// A file that cannot be read is kept aside under the name FILE.broken, and everything starts empty.
    explicit Preferences(std::filesystem::path file);

    /// Absent, or a text that is no number: `otherwise`.
    int GetInt(std::string_view key, int fallback = 0) const;
    std::string GetString(std::string_view key, std::string_view fallback = "") const;
    void SetInt(std::string_view key, int value);
    void SetString(std::string_view key, std::string_view value);
    bool Contains(std::string_view key) const;
    void Delete(std::string_view key);
    void DeleteAll();

    /// False when it could not be written, with a line in the log; the old file is then still whole.
    bool Flush();

 private:
    std::filesystem::path _file;
    NodePtr _values;
    bool _changed = false;
};

}  // namespace platform
