/*
 * Rounds the value before printing it, so that halves follow std::round and not the rule of
 * to_chars. The trimmed form strips zeros from the fixed one.
 */
#include "platform/base/text/NumberFormat.h"

#include <charconv>
#include <cmath>

namespace platform {

std::string FormatFixed(double value, int decimals) {
    const double scale = std::pow(10.0, decimals);
    const double rounded = std::round(value * scale) / scale + 0.0;  // adding zero turns -0 into 0
    char buffer[512];
    return {buffer,
            std::to_chars(buffer, buffer + sizeof buffer, rounded, std::chars_format::fixed, decimals).ptr};
}

std::string FormatTrimmed(double value, int decimals) {
    std::string text = FormatFixed(value, decimals);
    // Without a point the zeros count: 100 must not become 1.
    if (text.find('.') == text.npos) return text;
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

}  // namespace platform
