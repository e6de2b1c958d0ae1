#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

/// Interned name of a uniform or keyword. Constructing one costs a hash lookup, so per-frame code keeps it.
class ShaderName {
 public:
    ShaderName(std::string_view name);
    ShaderName(const char* name) : ShaderName(std::string_view(name)) {}
    const std::string& Text() const;
    int Id() const { return _id; }
    friend bool operator==(ShaderName, ShaderName) = default;

 private:
    int _id;
};

/// Uniform values by name. A shader looks on the drawn object first, then in its material, then in the
/// globals.
class Uniforms {
 public:
    void SetFloat(ShaderName name, float value) { Set(name, Vector4(value, 0, 0, 0)); }
    void SetVector(ShaderName name, Vector4 value) { Set(name, value); }
    void SetColor(ShaderName name, Color value) { Set(name, Vector4(value.r, value.g, value.b, value.a)); }
    void SetMatrix(ShaderName name, const Matrix& value) { Set(name, value); }
    void SetMatrices(ShaderName name, std::vector<Matrix> values) { Set(name, std::move(values)); }
    /// Null removes the value.
    void SetTexture(ShaderName name, TexturePtr texture);
    /// Tiling and offset of a texture; shaders read both as the vec4 NAME_ST.
    void SetTextureScale(ShaderName texture, Vector2 scale);
    void SetTextureOffset(ShaderName texture, Vector2 offset);

    /// An unset value reads as zero, white or null.
    float GetFloat(ShaderName name) const { return GetVector(name).x; }
    Vector4 GetVector(ShaderName name) const;
    Color GetColor(ShaderName name) const;
    TexturePtr GetTexture(ShaderName name) const;

    bool Has(ShaderName name) const { return Find(name.Id()) != nullptr; }
    void Clear() { _values.clear(); }

    using Value = std::variant<Vector4, Matrix, std::vector<Matrix>, TexturePtr>;
    const Value* Find(int name) const;

 private:
    void Set(ShaderName name, Value value);
    Vector4 Tiling(ShaderName texture) const;

    struct Entry {
        int name;
        Value value;
    };
    std::vector<Entry> _values;  // few, so searched linearly
};

/// Visible to all shaders: light, fog, wind.
Uniforms& GlobalUniforms();

}  // namespace platform
