#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// The content of the game: files below one root folder, named by a path such as "templates/ui/Button.json".
/// Paths also come out of downloaded design data, so one that leads outside the root is refused.
class Resources {
 public:
    /// Until it is set: the folder "content" beside the working folder or the program, or above one of them.
    static void SetRoot(std::filesystem::path root);
    static const std::filesystem::path& Root();

    /// The file for a resource path, whether it exists or not; none for a path that leads outside the root.
    static std::optional<std::filesystem::path> Locate(std::string_view path);
    /// The whole file. A missing one gives none and a warning that names it.
    static std::optional<std::string> Text(std::string_view path);

    /// Caches register here how they let go of what nobody uses any more.
    static void OnReleaseUnused(std::function<void()> release);
    static void ReleaseUnused();
};

/// Reads any file. On failure returns nullopt and leaves the reason in errno.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

}  // namespace platform
