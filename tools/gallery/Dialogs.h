#pragma once

#include <filesystem>

/// Writes a picture of every dialog and of the loading screen, in every language, over the loading screen.
void WriteDialogs(int width, int height, const std::filesystem::path& folder);
