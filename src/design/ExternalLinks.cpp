/*
 * Records the nodes that refer to other entries while names are read, then follows them
 * depth-first to find cycles. Links are keyed by node address, so FindCycles needs the very
 * document whose nodes were recorded, after the recording. VisitEntry keeps the stack of open
 * entries, and VisitValue searches an entry's content for links that lead back into VisitEntry.
 */
#include "design/ExternalLinks.h"

#include <algorithm>

namespace game {

void ExternalLinks::OnName(const JsonNode& node, std::string_view, std::string_view name,
                           std::string_view section) {
    const JsonValue* type = node.Find("type");
    if (type && type->GetKind() == JsonValue::Kind::Text && type->AsText() == "external") {
        _targets.emplace(&node, Entry(section, name));
    }
}

std::vector<ExternalLinks::Cycle> ExternalLinks::FindCycles(const NodePtr& document) {
    std::set<Entry> sorted;  // so that the report does not depend on addresses
    for (const auto& [node, target] : _targets) sorted.insert(target);
    for (const Entry& entry : sorted) VisitEntry(document, entry);
    return _cycles;
}

void ExternalLinks::VisitEntry(const NodePtr& document, const Entry& entry) {
    const auto& [section, id] = entry;
    // This test must precede the one of _visited, which already contains the open entries and
    // would hide the cycle. The path starts where the entry was first met: with x, a, b on the
    // stack, a link to a gives a -> b -> a without x.
    if (auto step = std::ranges::find(_stack, entry); step != _stack.end()) {
        std::string path;
        for (; step != _stack.end(); ++step) path += step->first + "." + step->second + " -> ";
        _cycles.push_back({section, id, path + section + "." + id});
        return;
    }
    const JsonValue* entries = document->Find(section);
    const JsonValue* value = entries ? entries->AsNode()->Find(id) : nullptr;
    // A link to an entry that does not exist ends here without a report. An entry already explored
    // is not walked again.
    if (!value || !_visited.insert(entry).second) return;
    _stack.push_back(entry);
    VisitValue(document, *value);
    _stack.pop_back();
}

void ExternalLinks::VisitValue(const NodePtr& document, const JsonValue& value) {
    if (value.GetKind() == JsonValue::Kind::List) {
        for (const JsonValue& item : value.AsList()) VisitValue(document, item);
    } else if (value.GetKind() == JsonValue::Kind::Node) {
        const NodePtr node = value.AsNode();
        // The children are searched even when the node is itself a link, as they may hold further
        // links.
        if (const auto link = _targets.find(node.Get()); link != _targets.end())
            VisitEntry(document, link->second);
        for (const JsonEntry& child : node) VisitValue(document, child.Value());
    }
}

}  // namespace game
