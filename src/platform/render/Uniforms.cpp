/*
 * Turns uniform names into integer ids and stores typed values under them. Constructing a
 * ShaderName searches a table shared by the whole process and adds the text if it is new; the id
 * then indexes that table. Writes pass through Set, except that a null texture erases its entry,
 * so Has reports it as unset. Reads with the wrong type act like reads of a missing vector or
 * texture.
 */
#include "platform/render/Uniforms.h"

#include <deque>
#include <unordered_map>

namespace platform {
namespace {

struct Names {
    std::deque<std::string> texts;
    std::unordered_map<std::string_view, int> ids;
};
Names& AllNames() {
    // Built on first use, so static ShaderName objects in other files can be constructed before
    // this file's own statics.
    static Names names;
    return names;
}

ShaderName TilingName(ShaderName texture) { return ShaderName(texture.Text() + "_ST"); }

}  // namespace

ShaderName::ShaderName(std::string_view name) {
    Names& names = AllNames();
    if (const auto known = names.ids.find(name); known != names.ids.end()) {
        _id = known->second;
        return;
    }
    _id = int(names.texts.size());
    // The key views the stored copy, not the argument, whose characters may be gone after the
    // call.
    names.ids.emplace(names.texts.emplace_back(name), _id);
}

const std::string& ShaderName::Text() const { return AllNames().texts[size_t(_id)]; }

void Uniforms::SetTexture(ShaderName name, TexturePtr texture) {
    if (texture) {
        Set(name, std::move(texture));
    } else {
        std::erase_if(_values, [&](const Entry& it) { return it.name == name.Id(); });
    }
}

void Uniforms::SetTextureScale(ShaderName texture, Vector2 scale) {
    const Vector4 old = Tiling(texture);
    Set(TilingName(texture), Vector4(scale, old.z, old.w));
}

void Uniforms::SetTextureOffset(ShaderName texture, Vector2 offset) {
    // Keeps the scale: offset (0.5, 0) on a texture scaled by (2, 2) stores (2, 2, 0.5, 0).
    const Vector4 old = Tiling(texture);
    Set(TilingName(texture), Vector4(old.x, old.y, offset));
}

Vector4 Uniforms::GetVector(ShaderName name) const {
    const Value* value = Find(name.Id());
    const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
    return vector ? *vector : Vector4(0, 0, 0, 0);
}

Color Uniforms::GetColor(ShaderName name) const {
    // A missing colour takes Color's default, not the zeros GetVector would return.
    if (!Has(name)) return {};
    const Vector4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

TexturePtr Uniforms::GetTexture(ShaderName name) const {
    const Value* value = Find(name.Id());
    const TexturePtr* texture = value ? std::get_if<TexturePtr>(value) : nullptr;
    return texture ? *texture : nullptr;
}

Vector4 Uniforms::Tiling(ShaderName texture) const {
    const ShaderName name = TilingName(texture);
    return Has(name) ? GetVector(name) : Vector4(1, 1, 0, 0);
}

const Uniforms::Value* Uniforms::Find(int name) const {
    for (const Entry& entry : _values) {
        if (entry.name == name) return &entry.value;
    }
    return nullptr;
}

// Keeps at most one entry per name, which lets Find stop at the first match. The new value may
// have another type than the old one.
void Uniforms::Set(ShaderName name, Value value) {
    for (Entry& entry : _values) {
        if (entry.name != name.Id()) continue;
        entry.value = std::move(value);
        return;
    }
    _values.push_back({name.Id(), std::move(value)});
}

Uniforms& GlobalUniforms() {
    static Uniforms values;
    return values;
}

}  // namespace platform
