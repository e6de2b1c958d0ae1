/*
 * Writes both strings into the save node at construction; a key missing from a save is read as an
 * empty string.
 */
#include "design/IndexedItem.h"

#include "design/RawNodeExtension.h"

namespace game {

IndexedItem::IndexedItem(std::string id, std::string index) : _id(std::move(id)), _index(std::move(index)) {
    _node->Set("id", _id);
    _node->Set("index", _index);
}

IndexedItem::IndexedItem(const NodePtr& save)
    : IndexedItem(RawNodeExtension::GetString(save, "id", ""),
                  RawNodeExtension::GetString(save, "index", "")) {}

}  // namespace game
