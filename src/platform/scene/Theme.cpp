/*
 * Looks up colours and sizes by name in theme.json, which is read at the first lookup and again
 * once the resource root differs. Text entries become colours and the others sizes, in two
 * separate maps, so a size is not found as a colour or the reverse. Names are passed without the
 * leading "$".
 */
#include "platform/scene/Theme.h"

#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <charconv>
#include <map>
#include <stdexcept>
#include <string>

namespace platform {
namespace {

struct Values {
    // std::less<> lets a string_view be looked up without making a string.
    std::map<std::string, Color, std::less<>> colors;
    std::map<std::string, float, std::less<>> sizes;
};

/// Reloads when the resource root changes, as it does between tests.
const Values& Loaded() {
    static Values values;
    static std::filesystem::path root;
    if (root.native() == Resources::Root().native()) return values;
    root = Resources::Root();
    const std::optional<std::string> text = ReadFile(root / "theme.json");
    if (!text) return values;
    const NodePtr theme = ParseJson(*text).AsNode();
    for (const JsonEntry& entry : *theme) {
        const std::string name(entry.Key());
        if (entry.Value().GetKind() != JsonValue::Kind::Text) {
            values.sizes[name] = static_cast<float>(entry.Value().AsDouble());
        } else if (!ParseColor(entry.Value().AsText(), values.colors[name])) {
            throw std::runtime_error("theme.json: \"" + name + "\" is not a colour");
        }
    }
    return values;
}

}  // namespace

std::optional<Color> Theme::FindColor(std::string_view name) {
    const size_t slash = name.find('/');
    // Without a slash, substr(0, npos) is the whole name.
    const auto found = Loaded().colors.find(name.substr(0, slash));
    if (found == Loaded().colors.end()) return std::nullopt;
    Color color = found->second;
    if (slash == name.npos) return color;
    const char* end = name.data() + name.size();
    // For "panel/0.5" this reads 0.5 into the copy, so the theme's own colour keeps its alpha. The
    // whole rest must be a number: "ink/x" gives nothing.
    const auto alpha = std::from_chars(name.data() + slash + 1, end, color.a);
    return alpha.ec == std::errc() && alpha.ptr == end ? std::optional(color) : std::nullopt;
}

std::optional<float> Theme::FindSize(std::string_view name) {
    const auto found = Loaded().sizes.find(name);
    return found == Loaded().sizes.end() ? std::nullopt : std::optional(found->second);
}

Color Theme::GetColor(std::string_view name) {
    if (const std::optional<Color> color = FindColor(name)) return *color;
    throw std::invalid_argument("the theme has no colour \"" + std::string(name) + "\"");
}

}  // namespace platform
