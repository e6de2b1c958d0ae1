#pragma once

#include "rules/IEntity.h"

#include <vector>

namespace game {

/// Base of every model that the rules act on. A non-owning property bag: the subclass owns the properties and
/// registers each as soon as it exists, because later ones may look it up while they are built.
///
///     _stats(design, save) { AddProperty("stats", &_stats); }
class Entity : public IEntity {
 public:
    explicit Entity(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

    /// Throws for a duplicate key. Returns the property.
    template <class T>
    T* AddProperty(std::string_view key, T* part) {
        Add(key, part);
        return part;
    }
    /// Adds or replaces the property.
    template <class T>
    T* ExchangeProperty(std::string_view key, T* part) {
        Exchange(key, part);
        return part;
    }

 private:
    const Property& Find(std::string_view key) const override;
    Property* TryFind(std::string_view key) const;
    void Add(std::string_view key, IModel* part);
    void Exchange(std::string_view key, IModel* part);

    std::string _id;
    mutable std::vector<Property> _properties;  // about ten: a linear search
};

}  // namespace game
