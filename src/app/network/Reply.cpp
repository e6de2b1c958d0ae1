/*
 * Parses a server reply once, in the constructor, and answers lookups from the stored node, with
 * JSON errors turned into empty text. Valid JSON that is no object leaves both the node and the
 * error unset, so each lookup then gives "".
 */
#include "app/network/Reply.h"

#include "design/RawNodeExtension.h"

#include <algorithm>

namespace game {

Reply::Reply(std::string_view text) {
    try {
        const JsonValue value = ParseJson(text);
        if (value.GetKind() == JsonValue::Kind::Node) _node = value.AsNode();
    } catch (const JsonError& error) {
        _parseError = error.what();
    }
}

std::string Reply::Text(std::string_view key) const {
    try {
        return _node ? RawNodeExtension::GetString(_node, key, "") : "";
    } catch (const JsonError&) {
        return "";
    }
}

std::string Reply::PathSegment(std::string_view key) const {
    const std::string text = Text(key);
    const auto isUnsafe = [](char letter) {
        // Where char is signed, bytes above 127 are negative, so this comparison also rejects
        // non-ASCII text.
        return letter <= ' ' || letter == 127 ||
               std::string_view("/\\?#%").find(letter) != std::string_view::npos;
    };
    return text.size() > 256 || text == "." || text == ".." || std::ranges::any_of(text, isUnsafe) ? ""
                                                                                                   : text;
}

std::string Reply::Excerpt(std::string_view text) {
    std::string excerpt(text.substr(0, 300));
    // Control characters become '?' so that a reply cannot break the log line.
    std::ranges::replace_if(excerpt, [](char letter) { return letter < ' ' || letter == 127; }, '?');
    return excerpt;
}

}  // namespace game
