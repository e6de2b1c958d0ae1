/*
 * Replaces numbered placeholders in a text and writes numbers as plain decimals. Both entry points
 * use one template that scans the text once from left to right, so inserted values are never
 * scanned themselves.
 */
#include "platform/base/text/FillText.h"

#include <charconv>
#include <span>

namespace platform {
namespace {

template <class Number, class... Format>
std::string Write(Number value, Format... format) {
    char buffer[512];  // the longest double has 309 digits before the point
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, value, format...).ptr;
    return {buffer, end};
}

template <class Values>
std::string Fill(std::string_view text, const Values& values) {
    std::string filled;
    filled.reserve(text.size() + 16);
    while (!text.empty()) {
        const size_t open = text.find('{');
        filled += text.substr(0, open);
        if (open == text.npos) break;
        text.remove_prefix(open);

        size_t index = 0;
        // Reading into an unsigned index accepts neither a sign nor a leading space, and a number
        // too large comes back as an error, so {-1} and { 0} stay text.
        const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), index);
        const bool isPlaceholder = error == std::errc() && end != text.data() + text.size() && *end == '}';
        if (isPlaceholder && index < values.size()) {
            // An initializer_list has no operator[], hence the iterator.
            filled += *(values.begin() + static_cast<ptrdiff_t>(index));
            text.remove_prefix(static_cast<size_t>(end - text.data()) + 1);
        } else {
            // Only the brace is consumed, so a placeholder right behind it is still found: "{{0}"
            // with the value "a" gives "{a".
            filled += '{';
            text.remove_prefix(1);
        }
    }
    return filled;
}

}  // namespace

std::string ToText(long long value) { return Write(value); }
std::string ToText(double value) { return Write(value, std::chars_format::fixed); }
std::string ToText(float value) { return Write(value, std::chars_format::fixed); }

std::string FillPlaceholders(std::string_view text, std::initializer_list<std::string_view> values) {
    return Fill(text, values);
}

std::string FillText(std::string_view text, const std::vector<std::string>& values) {
    return Fill(text, values);
}

}  // namespace platform
