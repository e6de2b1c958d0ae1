#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Finds the place where a text stops being JSON. The fast reader only says that something is wrong, so a
/// text that it refuses is read a second time, slowly. `reason` is given when this reader finds nothing wrong
/// with the grammar.
std::string DescribeSyntaxError(std::string_view text, std::string_view reason);

}  // namespace platform
