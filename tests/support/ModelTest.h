#pragma once

#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace game {

/// TestWorld as a GoogleTest fixture.
struct ModelTest : testing::Test, TestWorld {
    using TestWorld::TestWorld;
};

}  // namespace game
