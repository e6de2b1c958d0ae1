#pragma once

#include "platform/base/Event.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The game's texts in the player's language. Screens name a term; the string tables in `content/texts/`, one
/// per topic, hold its translations side by side:
///
///     { "languages": ["English", "German"],
///       "item_wood": ["Wood", "Holz"] }
class Localisation {
 public:
    static Localisation& Instance();

    Event<> Changed;

    /// By name: "English".
    const std::string& Language() const { return _language; }
    /// False for a language that no table has: the current one stays.
    bool SetLanguage(std::string_view language);
    /// All languages of the tables, sorted by name.
    static std::vector<std::string> Languages();

    /// A missing term returns the term itself and warns once.
    std::string Translate(std::string_view term) const;
    bool Contains(std::string_view term) const { return _texts.contains(term); }
    std::vector<std::string> Terms() const;

 private:
    std::string _language;
    std::map<std::string, std::string, std::less<>> _texts;
    mutable std::set<std::string, std::less<>> _missing;
};

}  // namespace platform
