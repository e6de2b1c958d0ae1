/*
 * Implements typed reading of named values. The getters for plain values share Read, which gets
 * the raw value from the virtual Find, so a subclass only supplies the lookup. Arguments stores
 * JSON values and entity pointers in one map and throws when a key is read as the wrong one of the
 * two.
 */
#include "rules/Arguments.h"

#include "design/RawNodeExtension.h"

#include <stdexcept>

namespace game {
namespace {

template <class T>
T Read(const JsonValue* value, std::string_view key) {
    // Gives false, 0 or an empty string, depending on T.
    if (!value) return {};
    return AtPlace(key, [&] { return RawNodeExtension::Convert<T>(*value); });
}

}  // namespace

bool AbstractArguments::GetBool(std::string_view key) const { return Read<bool>(Find(key), key); }
int64_t AbstractArguments::GetLong(std::string_view key) const { return Read<int64_t>(Find(key), key); }
double AbstractArguments::GetDouble(std::string_view key) const { return Read<double>(Find(key), key); }
std::string AbstractArguments::GetString(std::string_view key) const {
    return Read<std::string>(Find(key), key);
}

IEntity* Arguments::GetEntity(std::string_view key) const {
    const auto found = _values.find(key);
    if (found == _values.end()) throw std::out_of_range("there is no argument \"" + std::string(key) + "\"");
    // The pointer is returned as stored, and Arguments never deletes it.
    if (IEntity* const* entity = std::get_if<IEntity*>(&found->second)) return *entity;
    throw std::invalid_argument("the argument \"" + std::string(key) + "\" is not an entity");
}

const JsonValue* Arguments::Find(std::string_view key) const {
    const auto found = _values.find(key);
    if (found == _values.end()) return nullptr;
    if (const auto* value = std::get_if<JsonValue>(&found->second)) return value;
    // Throws rather than returning null, which Read would take for a missing key.
    throw std::invalid_argument("the argument \"" + std::string(key) + "\" is an entity");
}

Arguments::Value& Arguments::Slot(std::string_view key) {
    const auto found = _values.find(key);
    // A string is built only for a new key; the map compares string views directly.
    return found == _values.end() ? _values[std::string(key)] : found->second;
}

void Arguments::Add(std::string_view key, Value value) {
    // On a duplicate, try_emplace leaves the stored value as it was.
    if (!_values.try_emplace(std::string(key), std::move(value)).second) {
        throw std::invalid_argument("there is an argument \"" + std::string(key) + "\" already");
    }
}

}  // namespace game
