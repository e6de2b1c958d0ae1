#pragma once

#include "platform/render/SerialId.h"
#include "platform/render/Shader.h"
#include "platform/render/Uniforms.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Fields;
class JsonValue;

/// A shader with its values. Whoever holds the same material sees the same changes; a copy goes its own way.
class Material : public Uniforms {
 public:
    explicit Material(ShaderPtr shader) : Uniforms(shader->Defaults()), _shader(std::move(shader)) {}
    /// The shader of that name; an unknown one is an error.
    explicit Material(std::string_view shader) : Material(Shader::Find(shader)) {}
    /// "people/skin" is content/materials/people/skin.json; everybody who loads it shares it. A missing file
    /// gives none and a warning.
    ///
    ///     { "shader": "Surface", "keywords": ["WET"], "tags": { "XRay": "Person" },
    ///       "uniforms": { "_Color": "#c0a080", "_EmitValue": 1, "_MainTex": "textures/cloth.png" } }
    static std::shared_ptr<Material> Load(std::string_view path);

    const ShaderPtr& GetShader() const { return _shader; }

    void EnableKeyword(ShaderName keyword);
    void DisableKeyword(ShaderName keyword) { std::erase(_keywords, keyword); }
    bool IsKeywordEnabled(ShaderName keyword) const;

    /// Its own tag, or that of the shader; empty when neither has one.
    const std::string& Tag(std::string_view name) const;
    void SetTag(std::string_view name, std::string_view value);

    /// Everything that is drawn next looks like this material: shader pass, keywords, values, blending.
    void Use(int pass = 0, const DrawParams& object = {}) const { UseWith(*_shader, pass, object); }
    /// The same with another shader, which finds the values of this material.
    void UseWith(Shader& shader, int pass, const DrawParams& object) const;
    /// Stands for this material in the order of drawing.
    int Id() const { return _serial.Id(); }

 private:
    SerialId _serial;
    ShaderPtr _shader;
    std::vector<ShaderName> _keywords;
    std::vector<std::pair<std::string, std::string>> _tags;
};

using MaterialPtr = std::shared_ptr<Material>;

// The two values that most shaders have.
extern const ShaderName MainTexture;  // _MainTex
extern const ShaderName MainColor;    // _Color

/// In templates a material is named by its path, a texture by its file.
void ReadField(const Fields& fields, const JsonValue& value, MaterialPtr& member);
void ReadField(const Fields& fields, const JsonValue& value, TexturePtr& member);

}  // namespace platform
