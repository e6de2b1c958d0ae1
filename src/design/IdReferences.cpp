/*
 * Records the names that entries refer to or declare, then reports each reference that none of its
 * places knows. FindDead judges what the two callbacks have gathered so far, so it runs after the
 * entries are built. It asks the asset check first and the document only when that gives no
 * answer. Describe then searches the document for the reported nodes to put a path before each
 * error.
 */
#include "design/IdReferences.h"

#include <algorithm>

namespace game {
namespace {

/// Removes and returns the text up to the separator.
std::string_view TakePart(std::string_view& text, std::string_view separator) {
    // With "effects or perks" and " or ", `end` is 7: "effects" is returned and "perks" stays.
    // Without a separator the whole text is taken and nothing stays, which ends the loop in
    // FindDead.
    const size_t end = std::min(text.find(separator), text.size());
    const std::string_view part = text.substr(0, end);
    text.remove_prefix(std::min(end + separator.size(), text.size()));
    return part;
}

/// The keys of all nodes that a path such as "characters.*.stats" leads to. A list stands for each of its
/// elements.
void CollectIds(const JsonValue& value, std::string_view path, std::set<std::string>& ids) {
    if (value.GetKind() == JsonValue::Kind::List) {
        // Passes the path on whole, since a list uses up no step of it.
        for (const JsonValue& element : value.AsList()) CollectIds(element, path, ids);
    }
    if (value.GetKind() != JsonValue::Kind::Node) return;
    // Has to be read before the step is taken off: the last step also leaves an empty path, but
    // still has to be matched here.
    const bool isThere = path.empty();
    const std::string_view step = TakePart(path, ".");
    for (const JsonEntry& entry : value.AsNode()) {
        if (isThere) {
            ids.emplace(entry.Key());
        } else if (step == "*" || step == entry.Key()) {
            CollectIds(entry.Value(), path, ids);
        }
    }
}

/// Fills in the paths of those nodes below `value` that `paths` lists.
void FindPaths(const JsonValue& value, const std::string& path,
               std::map<const JsonNode*, std::string>& paths) {
    if (value.GetKind() == JsonValue::Kind::List) {
        const ListPtr list = value.AsList();
        for (size_t i = 0; i < list->Size(); ++i)
            FindPaths((*list)[i], path + "[" + std::to_string(i) + "]", paths);
    } else if (value.GetKind() == JsonValue::Kind::Node) {
        if (const auto it = paths.find(value.AsNode().Get()); it != paths.end()) it->second = path;
        for (const JsonEntry& entry : value.AsNode())
            FindPaths(entry.Value(), (path.empty() ? "" : path + ": ") + std::string(entry.Key()), paths);
    }
}

}  // namespace

void IdReferences::OnName(const JsonNode& node, std::string_view key, std::string_view name,
                          std::string_view places) {
    ExternalLinks::OnName(node, key, name, places);
    // The node is not owned. FindPaths later finds it by its address, so it has to stay alive
    // until Describe has run.
    _references.push_back({&node, std::string(key), std::string(name), std::string(places)});
}

void IdReferences::OnDeclare(std::string_view name, std::string_view place) {
    _ids[std::string(place)].emplace(name);
}

std::vector<IdReferences::DeadId> IdReferences::FindDead(const NodePtr& document,
                                                         const AssetCheck& hasAsset) {
    std::vector<DeadId> dead;
    for (const auto& [node, key, name, places] : _references) {
        bool exists = false;
        for (std::string_view rest = places; !exists && !rest.empty();) {
            const std::string_view place = TakePart(rest, " or ");
            const std::optional<bool> asset = hasAsset(name, place);
            exists = asset ? *asset : Contains(document, place, name);
        }
        if (!exists) dead.push_back({node, "\"" + key + "\": \"" + name + "\" is not in " + places});
    }
    return dead;
}

bool IdReferences::Contains(const NodePtr& document, std::string_view place, const std::string& name) {
    auto ids = _ids.find(place);
    // A place that already has a set, from OnDeclare or an earlier lookup, is judged by that set
    // alone, without reading the document.
    if (ids == _ids.end()) {
        ids = _ids.try_emplace(std::string(place)).first;
        CollectIds(document, place, ids->second);
    }
    return ids->second.contains(name);
}

std::vector<std::string> IdReferences::Describe(const NodePtr& document, const std::vector<DeadId>& dead) {
    if (dead.empty()) return {};
    std::map<const JsonNode*, std::string> paths;
    for (const DeadId& id : dead) paths.try_emplace(id.node);
    FindPaths(document, "", paths);
    std::vector<std::string> lines;
    for (const auto& [node, error] : dead) {
        // The path is empty for a node that was not found, and also for the document's root.
        if (!paths[node].empty()) lines.push_back(paths[node] + ": " + error);
    }
    return lines;
}

}  // namespace game
