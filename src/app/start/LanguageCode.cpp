#include "app/start/LanguageCode.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

// A language's code is its index. Chinese also has a code per script, which desktop locales do not report.
constexpr std::string_view Languages[] = {
    "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo",      "fi",
    "fr", "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no",      "pl",
    "pt", "ro", "ru", "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant"};

/// Maps regional variants to the language that has a code.
std::string_view Common(std::string_view language) {
    if (language == "nb" || language == "nn") return "no";
    if (language == "sr" || language == "hr" || language == "bs") return "sh";
    return language;
}

}  // namespace

int LanguageCode(std::string_view language) {
    return static_cast<int>(std::ranges::find(Languages, Common(language)) - std::begin(Languages));
}

}  // namespace game
