#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// Access to the content folder by paths such as "templates/ui/Button.json". Paths also come from downloaded
/// design data, so one that escapes the root is refused.
class Resources {
 public:
    /// By default, the first folder "content" found at or above the working directory or the executable.
    static void SetRoot(std::filesystem::path root);
    static const std::filesystem::path& Root();

    /// The file's path, whether or not it exists; nullopt if it escapes the root.
    static std::optional<std::filesystem::path> Locate(std::string_view path);
    /// The whole file. On failure it warns with the system's reason and returns nullopt.
    static std::optional<std::string> Text(std::string_view path);

    /// Caches register a callback here that evicts their unused entries.
    static void OnReleaseUnused(std::function<void()> release);
    static void ReleaseUnused();
};

/// Reads any file. On failure returns nullopt and leaves the reason in errno.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

}  // namespace platform
