/*
 * Keeps the id and the type that descriptions share, and numbers their tables.
 */
#include "design/Description.h"

namespace game {

Description::Description(std::string id, const NodePtr&) : _id(std::move(id)) {}

TypedDescription::TypedDescription(std::string id, const NodePtr& node)
    : Description(std::move(id), node), _type(RawNodeExtension::GetString(node, "type", "")) {}

// Counts from 1, so the 0 in a fresh DescriptionLink matches no table.
uint64_t NextTableNumber() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace game
