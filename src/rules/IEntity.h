#pragma once

#include "design/Model.h"
#include "platform/base/TypeName.h"

#include <string>
#include <string_view>

namespace game {

/// Anything the rules apply to: the player's profile, a character, a location, a vehicle, a building. Rules
/// look its properties up by key and never know its class.
class IEntity : public IModel, public IIdentified {
 public:
    /// The property under the key, which may be null. Throws for an unknown key or a wrong type. Cheap enough
    /// for hot paths.
    template <class T>
    T* Get(std::string_view key) const {
        const Property& property = Find(key);
        if (property.cachedType != &TypeTag<T>) {
            T* part = dynamic_cast<T*>(property.model);
            if (!part && property.model) ThrowWrongType(key, property.model, TypeName<T>());
            property.part = part;
            property.cachedType = &TypeTag<T>;
        }
        return static_cast<T*>(property.part);
    }

 protected:
    struct Property {
        std::string key;
        IModel* model;
        // Caches the last cast: the next caller nearly always wants the same type.
        mutable const void* cachedType = nullptr;
        mutable void* part = nullptr;
    };

 private:
    template <class T>
    static constexpr char TypeTag = 0;  // its address is the type id

    virtual const Property& Find(std::string_view key) const = 0;
    [[noreturn]] void ThrowWrongType(std::string_view key, IModel* model, const std::string& wanted) const;
};

}  // namespace game
