#include "app/start/LanguageCode.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

// The number of a language is its place. Chinese is told apart by its script as well, which devices here do
// not name.
constexpr std::string_view Languages[] = {
    "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo",      "fi",
    "fr", "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no",      "pl",
    "pt", "ro", "ru", "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant"};

/// Devices name some languages by a part of them.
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
