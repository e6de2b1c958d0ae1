#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

/// The name of a value in shaders, "_Color". Made from a text each time it costs a look-up; whoever sets a
/// value every frame keeps one.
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

/// Values by name. Shaders look for each of theirs first in the block of the object that is drawn, then in
/// its material, then in the global block.
class Uniforms {
 public:
    void SetFloat(ShaderName name, float value) { Set(name, Vector4(value, 0, 0, 0)); }
    void SetVector(ShaderName name, Vector4 value) { Set(name, value); }
    void SetColor(ShaderName name, Color value) { Set(name, Vector4(value.r, value.g, value.b, value.a)); }
    void SetMatrix(ShaderName name, const Matrix& value) { Set(name, value); }
    void SetMatrices(ShaderName name, std::vector<Matrix> values) { Set(name, std::move(values)); }
    /// None takes the value away again.
    void SetTexture(ShaderName name, TexturePtr texture);
    /// How the texture of that name lies on the surface: its coordinates times the scale, plus the offset.
    /// Shaders read the four numbers as NAME_ST.
    void SetTextureScale(ShaderName texture, Vector2 scale);
    void SetTextureOffset(ShaderName texture, Vector2 offset);

    /// Zero, white or none for a value that is not set here.
    float GetFloat(ShaderName name) const { return GetVector(name).x; }
    Vector4 GetVector(ShaderName name) const;
    Color GetColor(ShaderName name) const;
    TexturePtr GetTexture(ShaderName name) const;
    Vector2 TextureScale(ShaderName texture) const;
    Vector2 TextureOffset(ShaderName texture) const;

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
    std::vector<Entry> _values;  // few: searched from the front
};

/// What all shaders see: the light, the fog, the wind.
Uniforms& GlobalUniforms();

}  // namespace platform
