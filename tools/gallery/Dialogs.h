#pragma once

#include <filesystem>

/// Writes a screenshot of the loading screen and of every dialog over it, in every language.
void WriteDialogs(int width, int height, const std::filesystem::path& folder);
