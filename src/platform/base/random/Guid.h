#pragma once

#include <string>

namespace platform {

/// A random (version 4) GUID in its 36-character lower-case text form.
std::string NewGuid();

}  // namespace platform
