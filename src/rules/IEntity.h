#pragma once

#include "design/Model.h"
#include "platform/base/TypeName.h"

#include <string>
#include <string_view>

namespace game {

/// Anything the rules apply to: the player's profile, a character, a location, a vehicle, a building. Rules
/// reach its parts by name and never know its class.
class IEntity : public IModel, public IIdentified {
 public:
    /// The live part under the key; null when the entity holds null there. A key that it does not hold and a
    /// part of another type are errors. Cheap enough for rules that run many times a second.
    template <class T>
    T* Get(std::string_view key) const {
        const Property& property = Find(key);
        if (property.askedFor != &Asked<T>) {
            T* part = dynamic_cast<T*>(property.model);
            if (!part && property.model) RaiseWrongType(key, property.model, TypeName<T>());
            property.part = part;
            property.askedFor = &Asked<T>;
        }
        return static_cast<T*>(property.part);
    }

 protected:
    struct Property {
        std::string key;
        IModel* model;
        // What the last caller asked for and got: the next one nearly always wants the same type.
        mutable const void* askedFor = nullptr;
        mutable void* part = nullptr;
    };

 private:
    template <class T>
    static constexpr char Asked = 0;  // its address stands for the type

    virtual const Property& Find(std::string_view key) const = 0;
    [[noreturn]] void RaiseWrongType(std::string_view key, IModel* model, const std::string& wanted) const;
};

}  // namespace game
