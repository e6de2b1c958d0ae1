#pragma once

#include "design/ExternalLinks.h"
#include "platform/json/Json.h"

#include <functional>
#include <optional>

namespace game {

/// Collects the ids that design entries refer to while they are built, and finds those that name nothing.
/// Many are resolved only in play, where the failing lookup no longer knows who wrote them.
class IdReferences : public ExternalLinks {
 public:
    struct DeadId {
        const JsonNode* node;
        std::string error;  ///< "effect": "burn" is not in effects
    };
    /// Whether a sprite, term or other asset exists; no answer for a place inside the design data.
    using AssetCheck = std::function<std::optional<bool>(const std::string& name, std::string_view place)>;

    void OnName(const JsonNode& node, std::string_view key, std::string_view name,
                std::string_view places) override;
    void OnDeclare(std::string_view name, std::string_view place) override;

    std::vector<DeadId> FindDead(const NodePtr& document, const AssetCheck& hasAsset);

    /// Each error behind its path, "rewards: gift: rewards[1]". Nodes outside the document are left out.
    static std::vector<std::string> Describe(const NodePtr& document, const std::vector<DeadId>& dead);

 private:
    struct Reference {
        const JsonNode* node;
        std::string key, name, places;
    };

    bool Contains(const NodePtr& document, std::string_view place, const std::string& name);

    std::vector<Reference> _references;
    std::map<std::string, std::set<std::string>, std::less<>> _ids;  // by place
};

}  // namespace game
