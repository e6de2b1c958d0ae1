#pragma once

#include "platform/render/SerialId.h"
#include "platform/render/Uniforms.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Fields;
class JsonValue;
class Shader;
struct DrawParams;
using ShaderPtr = std::shared_ptr<Shader>;

/// A shader with its uniforms, keywords and tags. Shared by pointer; a copy is independent.
class Material : public Uniforms {
 public:
    explicit Material(ShaderPtr shader);
    /// Throws for an unknown shader.
    explicit Material(std::string_view shader);
    /// "people/skin" loads content/materials/people/skin.json, cached while in use. A missing file warns and
    /// returns null.
    ///
    ///     { "shader": "Surface", "keywords": ["WET"], "tags": { "XRay": "Person" },
    ///       "uniforms": { "_Color": "#c0a080", "_EmitValue": 1, "_MainTex": "textures/cloth.png" },
    ///       "stencil": 1 }
    static std::shared_ptr<Material> Load(std::string_view path);

    const ShaderPtr& GetShader() const { return _shader; }

    void EnableKeyword(ShaderName keyword);
    void DisableKeyword(ShaderName keyword) { std::erase(_keywords, keyword); }
    bool IsKeywordEnabled(ShaderName keyword) const;

    /// The material's tag, else the shader's, else empty.
    const std::string& Tag(std::string_view name) const;
    void SetTag(std::string_view name, std::string_view value);

    /// Written where the material is visible, unless it is 0; a pass with "@depth occluded" draws only where
    /// the stencil is 0.
    int stencil = 0;

    /// Binds a pass for the next draw calls: program variant, uniforms and render state.
    void Use(int pass, const DrawParams& object) const { Bind(*_shader, pass, object, stencil); }
    void Use(int pass = 0) const;
    /// The same with a replacement shader.
    void UseWith(Shader& shader, int pass, const DrawParams& object) const { Bind(shader, pass, object, 0); }
    /// Sort key for batching.
    int Id() const { return _serial.Id(); }

 private:
    void Bind(Shader& shader, int pass, const DrawParams& object, int written) const;

    SerialId _serial;
    ShaderPtr _shader;
    std::vector<ShaderName> _keywords;
    std::vector<std::pair<std::string, std::string>> _tags;
};

using MaterialPtr = std::shared_ptr<Material>;

// The two uniforms that most shaders have.
extern const ShaderName MainTexture;  // _MainTex
extern const ShaderName MainColor;    // _Color

/// In templates a material is named by its path, a texture by its file.
void ReadField(const Fields& fields, const JsonValue& value, MaterialPtr& member);
void ReadField(const Fields& fields, const JsonValue& value, TexturePtr& member);

}  // namespace platform
