#pragma once

#include "platform/render/Bitmap.h"
#include "platform/render/Window.h"

#include <string>

#include <gtest/gtest.h>

namespace test {

/// The window of a test program, made when the first test draws. 320 x 200 pixels.
platform::Window& DrawingWindow();

/// Compares with tests/pictures/NAME.png: on average a colour may differ by `tolerance` of 255. A picture
/// that differs, or is new, is written to build/pictures for a look; copy it over the old one when it is
/// right.
testing::AssertionResult LooksLike(const platform::Bitmap& image, const std::string& name,
                                   double tolerance = 1.5);

}  // namespace test
