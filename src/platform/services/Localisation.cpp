#include "platform/services/Localisation.h"

#include "platform/base/Log.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"

#include <algorithm>

namespace platform {

Localisation& Localisation::Instance() {
    static Localisation instance;
    return instance;
}

bool Localisation::SetLanguage(std::string_view language) {
    if (language == _language) return true;
    const std::string file = "texts/" + std::string(language) + ".json";
    const std::optional<std::string> content = Resources::Text(file);
    if (!content) return false;
    std::map<std::string, std::string, std::less<>> texts;
    try {
        const NodePtr terms = ParseJson(*content).AsNode();
        for (const JsonEntry& entry : *terms) texts[std::string(entry.Key())] = entry.Value().AsText();
    } catch (const JsonError& error) {
        LogError(file + ": " + error.what());
        return false;
    }
    _language = language;
    _texts = std::move(texts);
    _missing.clear();
    Changed.Raise();
    return true;
}

std::vector<std::string> Localisation::Languages() {
    std::vector<std::string> languages;
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / "texts", error)) {
        if (file.path().extension() == ".json") languages.push_back(file.path().stem().string());
    }
    std::ranges::sort(languages);
    return languages;
}

std::string Localisation::Translate(std::string_view term) const {
    if (const auto it = _texts.find(term); it != _texts.end()) return it->second;
    if (!term.empty() && _missing.emplace(term).second) {
        LogWarning("the term \"" + std::string(term) + "\" has no text in " +
                   (_language.empty() ? "any language" : _language));
    }
    return std::string(term);
}

std::vector<std::string> Localisation::Terms() const {
    std::vector<std::string> terms;
    for (const auto& [term, text] : _texts) terms.push_back(term);
    return terms;
}

}  // namespace platform
