#pragma once

#include <filesystem>

/// Writes a screenshot of damage numbers, notices and speech bubbles in mid-animation.
void WriteFloatingTexts(int width, int height, const std::filesystem::path& folder);
