#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Locates a syntax error. simdjson reports no position, so a rejected text is parsed again, slowly. `reason`
/// is used if this pass finds no error.
std::string DescribeSyntaxError(std::string_view text, std::string_view reason);

}  // namespace platform
