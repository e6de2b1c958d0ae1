#pragma once

#include "design/Namespace.h"
#include "design/content/IReadWatch.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace game {

/// Collects the "external" references between design entries while they are built, and finds cycles among
/// them by depth-first search. A cycle would overflow the stack when one of its rules is evaluated.
class ExternalLinks : public IReadWatch {
 public:
    struct Cycle {
        std::string section, id;  ///< the entry where it closes
        std::string path;         ///< "rewards.a -> rewards.b -> rewards.a"
    };

    void OnRead(const JsonNode&, std::string_view) override {}
    void OnName(const JsonNode& node, std::string_view key, std::string_view name,
                std::string_view section) override;

    std::vector<Cycle> FindCycles(const NodePtr& document);

 private:
    using Entry = std::pair<std::string, std::string>;  // section and id

    void VisitEntry(const NodePtr& document, const Entry& entry);
    void VisitValue(const NodePtr& document, const JsonValue& value);

    std::map<const JsonNode*, Entry> _targets;  // by the node that refers to them
    std::set<Entry> _visited;
    std::vector<Entry> _stack;
    std::vector<Cycle> _cycles;
};

}  // namespace game
