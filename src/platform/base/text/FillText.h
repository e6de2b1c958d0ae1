#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A number in plain decimal, never with an exponent: 5, -0.25.
std::string ToText(long long value);
std::string ToText(double value);
/// Shortest round-trip form: 0.1, not 0.10000000149.
std::string ToText(float value);

std::string FillPlaceholders(std::string_view text, std::initializer_list<std::string_view> values);
std::string FillText(std::string_view text, const std::vector<std::string>& values);

/// Replaces the placeholders {0}, {1} … in a text: `FillText("{0} of {1}", 3, "ten")`. Texts come from
/// translators and servers, so there is no other syntax, and a placeholder without a value is left as it is.
template <class... Values>
std::string FillText(std::string_view text, const Values&... values) {
    const auto convert = [](const auto& value) {
        if constexpr (std::integral<std::remove_cvref_t<decltype(value)>>) {
            return ToText(static_cast<long long>(value));
        } else if constexpr (std::floating_point<std::remove_cvref_t<decltype(value)>>) {
            return ToText(value);
        } else {
            return std::string_view(value);
        }
    };
    return FillPlaceholders(text, {std::string_view(convert(values))...});
}

}  // namespace platform
