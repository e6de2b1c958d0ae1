/*
 * Interns shader names as integers and keeps a flat list of values found by those integers. A
 * name's number is its index in one process-wide table, so equal texts get equal numbers and
 * lookups compare integers, not strings. Setters end in Set, which replaces or appends; getters go
 * through Find and fall back to a default when the entry is absent or holds another type. Texture
 * tiling is an ordinary vector stored under the texture's name plus "_ST".
 */
#include "platform/render/ShaderValues.h"

#include <deque>
#include <unordered_map>

namespace platform {
namespace {

// The map's keys are views into the deque's strings. Appending to a deque leaves its elements in
// place; in a vector, growth could move short strings and leave the keys dangling.
struct Names {
    std::deque<std::string> texts;
    std::unordered_map<std::string_view, int> numbers;
};
Names& AllNames() {
    static Names names;
    return names;
}

ShaderName TilingOf(ShaderName texture) { return ShaderName(texture.Text() + "_ST"); }

}  // namespace

ShaderName::ShaderName(std::string_view name) {
    Names& names = AllNames();
    if (const auto known = names.numbers.find(name); known != names.numbers.end()) {
        _number = known->second;
        return;
    }
    // Taken before the text is appended, so it equals the index the text is about to get: 0 for
    // the first name.
    _number = int(names.texts.size());
    names.numbers.emplace(names.texts.emplace_back(name), _number);
}

const std::string& ShaderName::Text() const { return AllNames().texts[size_t(_number)]; }

void ShaderValues::SetTexture(ShaderName name, TexturePtr texture) {
    if (texture) {
        Set(name, std::move(texture));
    } else {
        std::erase_if(_values, [&](const Entry& it) { return it.name == name.Number(); });
    }
}

void ShaderValues::SetTextureScale(ShaderName texture, Vector2 scale) {
    // Scale and offset share one vector, so the half not being set is read back first. Scale (2,
    // 3) on an untouched texture stores (2, 3, 0, 0).
    const Vector4 old = Tiling(texture);
    Set(TilingOf(texture), Vector4(scale, old.z, old.w));
}

void ShaderValues::SetTextureOffset(ShaderName texture, Vector2 offset) {
    const Vector4 old = Tiling(texture);
    Set(TilingOf(texture), Vector4(old.x, old.y, offset));
}

Vector4 ShaderValues::GetVector(ShaderName name) const {
    const Value* value = Find(name.Number());
    const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
    return vector ? *vector : Vector4(0, 0, 0, 0);
}

Color ShaderValues::GetColor(ShaderName name) const {
    if (!Has(name)) return {};
    const Vector4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

TexturePtr ShaderValues::GetTexture(ShaderName name) const {
    const Value* value = Find(name.Number());
    const TexturePtr* texture = value ? std::get_if<TexturePtr>(value) : nullptr;
    return texture ? *texture : nullptr;
}

Vector4 ShaderValues::Tiling(ShaderName texture) const {
    const ShaderName name = TilingOf(texture);
    return Has(name) ? GetVector(name) : Vector4(1, 1, 0, 0);
}

Vector2 ShaderValues::TextureScale(ShaderName texture) const {
    const Vector4 tiling = Tiling(texture);
    return {tiling.x, tiling.y};
}

Vector2 ShaderValues::TextureOffset(ShaderName texture) const {
    const Vector4 tiling = Tiling(texture);
    return {tiling.z, tiling.w};
}

const ShaderValues::Value* ShaderValues::Find(int name) const {
    for (const Entry& entry : _values) {
        if (entry.name == name) return &entry.value;
    }
    return nullptr;
}

void ShaderValues::Set(ShaderName name, Value value) {
    for (Entry& entry : _values) {
        if (entry.name != name.Number()) continue;
        entry.value = std::move(value);
        return;
    }
    _values.push_back({name.Number(), std::move(value)});
}

ShaderValues& GlobalValues() {
    static ShaderValues values;
    return values;
}

}  // namespace platform
