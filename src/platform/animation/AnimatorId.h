#pragma once

#include "platform/base/text/HashName.h"

namespace platform {

/// Hashed name of an Animator parameter, state or tag. Hash once at start-up and keep the id.
constexpr int AnimatorId(std::string_view name) { return HashName(name); }

}  // namespace platform
