/*
 * Loads the string tables from the `texts` folder under the resource root and answers lookups from
 * the texts of one language. Both SetLanguage and Languages read the files anew through
 * ForEachTable. SetLanguage gathers its column into a local map and swaps it in only when
 * something was found, so a refused change leaves the old texts in use.
 */
#include "platform/services/Localisation.h"

#include "platform/base/Log.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"

#include <algorithm>

namespace platform {

namespace {

constexpr std::string_view HeaderRow = "languages";

/// Calls `read(languages, table)` for each string table, in the order of the file names.
template <class Read>
void ForEachTable(Read read) {
    // The set puts the paths in order, since a directory iterator promises none; which of two
    // tables keeps a duplicate term is then the same on every run.
    std::set<std::filesystem::path> files;
    std::error_code missingFolder;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / "texts", missingFolder)) {
        if (file.path().extension() == ".json") files.insert(file.path());
    }
    for (const std::filesystem::path& file : files) {
        try {
            const NodePtr table = ParseJson(ReadFile(file).value_or("")).AsNode();
            const JsonValue* header = table->Find(HeaderRow);
            if (!header) throw JsonError("the row \"languages\" is missing");
            std::vector<std::string> languages;
            for (const JsonValue& name : header->AsList()) languages.emplace_back(name.AsText());
            read(languages, table);
        } catch (const JsonError& error) {
            // An error ends only its own table: rows that `read` has already taken stay, and the
            // loop goes on with the next file.
            LogError("texts/" + file.filename().string() + ": " + error.what());
        }
    }
}

}  // namespace

Localisation& Localisation::Instance() {
    static Localisation instance;
    return instance;
}

bool Localisation::SetLanguage(std::string_view language) {
    if (language == _language) return true;
    std::map<std::string, std::string, std::less<>> texts;
    ForEachTable([&](const std::vector<std::string>& languages, const NodePtr& table) {
        // With the languages English and German, German gives column 1 and so "Holz" from ["Wood",
        // "Holz"]; an unknown language gives 2, the size, and the table is skipped.
        const size_t column = std::ranges::find(languages, language) - languages.begin();
        if (column == languages.size()) return;
        for (const JsonEntry& row : table) {
            if (row.Key() == HeaderRow) continue;
            const std::string term(row.Key());
            const ListPtr cells = row.Value().AsList();
            if (cells->Size() != languages.size()) throw JsonError(term + " needs one text per language");
            if (!texts.emplace(term, (*cells)[column].AsText()).second) {
                throw JsonError(term + " is already defined in another table");
            }
        }
    });
    if (texts.empty()) return false;
    _language = language;
    _texts = std::move(texts);
    // A missing term is reported once per language, so the new one starts with no reports.
    _missing.clear();
    // Raised last, so that a handler that calls Translate gets the new texts.
    Changed.Raise();
    return true;
}

std::vector<std::string> Localisation::Languages() {
    std::set<std::string> all;
    ForEachTable(
        [&](const auto& languages, const NodePtr&) { all.insert(languages.begin(), languages.end()); });
    return {all.begin(), all.end()};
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
