#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <string>
#include <string_view>

namespace game {

/// A game server's JSON reply. It comes from outside, so nothing here throws.
class Reply {
 public:
    explicit Reply(std::string_view text);

    /// Any JSON, also a list or a number.
    bool IsJson() const { return _parseError.empty(); }
    const std::string& ParseError() const { return _parseError; }
    /// Null unless the reply is a JSON object.
    const NodePtr& Node() const { return _node; }
    /// A number reads as its decimal text; whatever is absent or not a scalar reads as empty.
    std::string Text(std::string_view key) const;
    bool IsOk() const { return Text("result") == "ok"; }
    /// Like Text, but empty unless the value is safe as one segment of a URL path: for "uid" and "auth".
    std::string PathSegment(std::string_view key) const;

    /// The start of a reply, for a log line.
    static std::string Excerpt(std::string_view text);

 private:
    NodePtr _node;
    std::string _parseError;
};

}  // namespace game
