/*
 * Damages a JSON document in one place and keeps a record of it, by which an error message can
 * later be judged. Mutate finds the place with Descend and then removes the value or sets one from
 * Replacement. Every choice is drawn from the Random passed in, so the same document and seed give
 * the same damage. The document needs at least one value below its root, as Descend picks a child
 * there without asking.
 */
#include "Mutation.h"

#include "platform/base/random/Random.h"

#include <algorithm>
#include <ranges>
#include <sstream>

namespace game {
namespace {

using Kind = JsonValue::Kind;

constexpr double StopAboveLeaf = 0.12;
constexpr size_t LongestShownValue = 60;

/// A value's place in its parent, which is a node or a list.
struct Position {
    JsonValue parent;
    size_t index = 0;
    // Ends with the value's own key, which Mutate uses to remove or set it in a node.
    std::vector<std::string> path;

    bool IsInNode() const { return parent.GetKind() == Kind::Node; }
    JsonValue Value() const {
        return IsInNode() ? parent.AsNode()->begin()[index].Value() : (*parent.AsList())[index];
    }
    std::string Key() const {
        return IsInNode() ? std::string(parent.AsNode()->begin()[index].Key()) : std::to_string(index);
    }
};

// Zero for an empty node or list as well as for a plain value, so Descend stops at them all.
int ChildCount(const JsonValue& value) {
    if (value.GetKind() == Kind::Node) return static_cast<int>(value.AsNode()->Size());
    return value.GetKind() == Kind::List ? static_cast<int>(value.AsList()->Size()) : 0;
}

Position Descend(const NodePtr& document, Random& random) {
    Position position{document, 0, {}};
    while (true) {
        position.index = random.Int(0, ChildCount(position.parent));
        position.path.push_back(position.Key());
        const JsonValue child = position.Value();
        // With two sections, one holding a single plain field, that field is hit with a chance of
        // 0.5 * 0.88 = 0.44, however large the other section is.
        if (ChildCount(child) == 0 || random.Fraction() < StopAboveLeaf) return position;
        position.parent = child;
    }
}

JsonValue AnyOf(std::string_view list, Random& random) {
    const ListPtr choices = ParseJson(list).AsList();
    return (*choices)[random.Int(0, static_cast<int>(choices->Size()))];
}

// A number becomes an extreme in 70 of 100 cases, another kind in 15 and a value from the document
// in 15. Anything else splits evenly between the last two.
JsonValue Replacement(const NodePtr& document, const JsonValue& old, Random& random) {
    const bool isNumber = old.GetKind() == Kind::Integer || old.GetKind() == Kind::Double;
    if (isNumber && random.Fraction() < 0.7) {
        return AnyOf("[0, -1, 1, 0.5, 1e-30, -1e9, 1000, 2147483647, -2147483648, 1e18, 1e38, -1e300]",
                     random);
    }
    if (random.Fraction() < 0.5)
        return AnyOf(R"([null, true, false, 0, -1, "", "unknown", [], [0], {}])", random);
    // Copied, because the value found may contain the very place it is put into, and the document
    // would then contain itself.
    return Descend(document, random).Value().Copy();
}

}  // namespace

std::string Mutation::Describe() const {
    std::string text;
    for (const std::string& key : path) text += "/" + key;
    // An empty string as the new value is written as two quotes, so `after` is empty only for a
    // removal.
    return text + ": " + before.substr(0, LongestShownValue) +
           (after.empty() ? " removed" : " became " + after.substr(0, LongestShownValue));
}

bool Mutation::IsNamedBy(std::string_view error) const {
    // A boolean that is read as an id becomes "True" or "False".
    const std::string values = before + (after == "true" ? "True" : after == "false" ? "False" : after);
    // The section, or "player" of a save, is too wide to count as the place of something deep inside it.
    const auto specific = path | std::views::drop(path.size() > 2 ? 1 : 0);
    std::istringstream words{std::string(error)};
    for (std::string word; words >> word;) {
        // A place is "a: b: c:", a key or an id stands in quotes.
        if (!word.ends_with(':') && !word.starts_with('"')) continue;
        std::erase_if(word, [](char letter) { return letter == ':' || letter == '"'; });
        // A lone colon leaves nothing, and an empty word would be found in any value.
        if (word.empty()) continue;
        if (std::ranges::count(specific, word) > 0 || values.find(word) != std::string::npos) return true;
    }
    return false;
}

Mutation Mutate(const NodePtr& document, Random& random) {
    const Position position = Descend(document, random);
    Mutation mutation{position.path, WriteJson(position.Value()), ""};
    if (random.Fraction() < 0.25) {
        if (position.IsInNode()) {
            position.parent.AsNode()->Remove(position.path.back());
        } else {
            position.parent.AsList()->RemoveAt(position.index);
        }
        return mutation;
    }
    const JsonValue value = Replacement(document, position.Value(), random);
    mutation.after = WriteJson(value);
    if (position.IsInNode()) {
        position.parent.AsNode()->Set(position.path.back(), value);
    } else {
        position.parent.AsList()->Set(position.index, value);
    }
    return mutation;
}

}  // namespace game
