/*
 * Stores and searches the properties behind `IEntity::Get`, which casts what `Find` returns.
 * Adding and exchanging use the same search first, so a key occurs at most once.
 */
#include "rules/Entity.h"

#include <stdexcept>

namespace game {

void IEntity::ThrowWrongType(std::string_view key, IModel* model, const std::string& wanted) const {
    throw std::invalid_argument("\"" + std::string(key) + "\" of \"" + Id() + "\" is a " +
                                TypeName(typeid(*model)) + ", not a " + wanted);
}

Entity::Property* Entity::TryFind(std::string_view key) const {
    for (Property& property : _properties) {
        if (property.key == key) return &property;
    }
    return nullptr;
}

const Entity::Property& Entity::Find(std::string_view key) const {
    if (const Property* property = TryFind(key)) return *property;
    throw std::out_of_range("\"" + _id + "\" has no \"" + std::string(key) + "\"");
}

void Entity::Add(std::string_view key, IModel* part) {
    if (TryFind(key))
        throw std::invalid_argument("\"" + _id + "\" has a \"" + std::string(key) + "\" already");
    _properties.push_back({std::string(key), part});
}

void Entity::Exchange(std::string_view key, IModel* part) {
    // Assigning a whole new Property also resets its cached cast to null. If only the model were
    // replaced, `Get` with the same type would go on returning the old part.
    if (Property* present = TryFind(key)) {
        *present = {std::string(key), part};
    } else {
        Add(key, part);
    }
}

}  // namespace game
