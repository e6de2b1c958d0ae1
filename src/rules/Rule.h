#pragma once

#include "design/Description.h"
#include "rules/IEntity.h"

#include <memory>
#include <string_view>
#include <vector>

namespace game {

class IArguments;

// Helpers shared by all rule families.

// Where resource and stat ids are declared in the design data, for RawNodeExtension::GetId.
inline constexpr std::string_view ResourceIds = "resources or transport.*.resources";
inline constexpr std::string_view StatIds = "characters.*.stats";

/// Builds the nested rule under the key; its "type" names its class. Throws when it is missing.
template <class Family>
std::unique_ptr<const Family> BuildRule(const NodePtr& node, std::string_view key) {
    const NodePtr child = RawNodeExtension::GetNode(node, key);
    return AtPlace(key, [&] { return Description::BuildTypedDescription<Family>(child); });
}

/// The same, but null when the key is absent.
template <class Family>
std::unique_ptr<const Family> TryBuildRule(const NodePtr& node, std::string_view key) {
    return node->Contains(key) ? BuildRule<Family>(node, key) : nullptr;
}

/// The same for an optional key: an absent or empty node means a rule of `absentType`.
template <class Family>
std::unique_ptr<const Family> BuildRuleOr(const NodePtr& node, std::string_view key, const char* absentType) {
    if (RawNodeExtension::TryGetNode(node, key)->Size() > 0) return BuildRule<Family>(node, key);
    const NodePtr absent = JsonNode::Make(1);
    absent->Set("type", absentType);
    return Description::BuildTypedDescription<Family>(absent);
}

/// The rules in the list under the key; a missing list is an empty one.
template <class Family>
std::vector<std::unique_ptr<const Family>> BuildRules(const NodePtr& node, std::string_view key) {
    std::vector<std::unique_ptr<const Family>> rules;
    for (const NodePtr& child : RawNodeExtension::GetNodeList(node, key)) {
        rules.push_back(AtPlace(std::string(key) + "[" + std::to_string(rules.size()) + "]",
                                [&] { return Description::BuildTypedDescription<Family>(child); }));
    }
    return rules;
}

/// Validates a divisor or a period: throws unless it is positive.
template <class Number>
Number AboveZero(std::string_view key, Number value) {
    if (value > 0) return value;
    throw std::invalid_argument("\"" + std::string(key) + "\" must be above 0");
}

/// Throws when there are no arguments; `key` is for the message.
inline const IArguments& Given(const IArguments* arguments, std::string_view key) {
    if (arguments) return *arguments;
    throw std::invalid_argument("no arguments were given to look for \"" + std::string(key) + "\"");
}

/// The entity's property under the key. Also throws for a null entity or a null property.
template <class T>
T& PartOf(const IEntity* entity, std::string_view key) {
    if (!entity) throw std::invalid_argument("\"" + std::string(key) + "\" was asked of no entity");
    if (T* part = entity->Get<T>(key)) return *part;
    throw std::invalid_argument("\"" + entity->Id() + "\" has an empty \"" + std::string(key) + "\"");
}

}  // namespace game
