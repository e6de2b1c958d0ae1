#pragma once

#include <filesystem>
#include <string_view>

namespace platform {

/// Replaces the whole content of a file, or makes it, with its folder. Killed or out of power at any moment,
/// it leaves the old content or the new, never a mixture. False when it could not be written (a full disk),
/// with one line in the log; the old content is then still there. May be called on a worker.
bool ReplaceFile(const std::filesystem::path& file, std::string_view content);

}  // namespace platform
