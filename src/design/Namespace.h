#pragma once

namespace platform {}

/// Everything above the platform floor. It uses the platform as if it were its own.
namespace game {
using namespace platform;
}
