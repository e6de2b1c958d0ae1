#pragma once

#include <filesystem>
#include <string_view>

namespace platform {

/// Atomically replaces or creates a file, and its directory: a crash leaves the old content or the new. On
/// failure it logs the system's reason, keeps the old content and returns false. Thread-safe.
bool ReplaceFile(const std::filesystem::path& file, std::string_view content);

}  // namespace platform
