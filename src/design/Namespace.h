#pragma once

namespace platform {}

/// Everything above the platform layer, which it uses without qualification.
namespace game {
using namespace platform;
}
