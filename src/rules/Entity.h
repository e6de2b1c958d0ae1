#pragma once

#include "rules/IEntity.h"

#include <vector>

namespace game {

/// Base of every model that the rules act on. It only points at its parts: the subclass owns them as members
/// and names each one in its constructor, as soon as it exists, since parts that are built later may already
/// ask for it.
///
///     _stats(design, save) { AddProperty("stats", &_stats); }
class Entity : public IEntity {
 public:
    explicit Entity(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

    /// A key that is taken is an error. Returns the part.
    template <class T>
    T* AddProperty(std::string_view key, T* part) {
        Add(key, part);
        return part;
    }
    /// Adds the part or puts it in the place of the present one.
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
    mutable std::vector<Property> _properties;  // about ten, searched one by one
};

}  // namespace game
