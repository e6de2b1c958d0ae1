#pragma once

#include <string>

namespace platform {

// Both round halves away from zero, use a decimal point in every language and never print "-0".

/// Exactly `decimals` decimals; the format "F1" is `FormatFixed(value, 1)`.
std::string FormatFixed(double value, int decimals);
/// At most `decimals` decimals, without trailing zeros; the format "#0.##" is `FormatTrimmed(value, 2)`.
std::string FormatTrimmed(double value, int decimals);

}  // namespace platform
