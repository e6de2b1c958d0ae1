#pragma once

#include "platform/render/GlStateCache.h"
#include "platform/render/ShaderSource.h"
#include "platform/render/Uniforms.h"
#include "platform/render/VertexBuffer.h"

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

namespace platform {

/// What one object adds to the values of its material.
struct DrawParams {
    DrawParams(const Uniforms* ownUniforms = nullptr, std::span<const TransformRows> boneMatrices = {})
        : values(ownUniforms), bones(boneMatrices) {}
    const Uniforms* values;
    /// Where each bone moves its vertices from where they rest; empty for what has no bones.
    std::span<const TransformRows> bones;
};
/// As many as a shader has room for.
inline constexpr int MaxBones = 48;

/// One compiled variant of a pass, with the places of its values.
class ShaderProgram {
 public:
    ShaderProgram(const ShaderSource& source, const ShaderPass& pass, const std::string& macros);

    /// Makes it the one that draws, with its values from these blocks and the global one.
    void Use(const DrawParams& object, const Uniforms& material);

 private:
    struct Uniform {
        int name;
        int location;
        unsigned type;
        int count;
        int textureUnit;
        Uniforms::Value fallback;
        Matrix cached;  // the driver keeps a value until it hears another
        bool known;
    };
    void FindUniforms();
    static void Upload(Uniform& uniform, const Uniforms::Value& value);

    GlObject _program;
    std::vector<Uniform> _uniforms;
    int _bones = -1;
};

/// How a surface is drawn: the file content/shaders/NAME.glsl, see ShaderSource for its form. Materials share
/// it.
class Shader {
 public:
    /// Made once and kept. Raises an error that names file and line when it cannot be used.
    static std::shared_ptr<Shader> Find(std::string_view name);

    Shader(std::string_view name, std::string_view text);

    const std::string& Name() const { return _name; }
    int PassCount() const { return int(_source.passes.size()); }
    const PassState& State(int pass) const { return _source.passes[size_t(pass)].state; }
    RenderQueue GetQueue() const { return _source.queue; }
    const Uniforms& Defaults() const { return _source.defaults; }
    /// Empty for a tag that it does not have.
    const std::string& Tag(std::string_view name) const;

    /// Which of its keywords are on, as bits: those of the material and the global ones.
    uint32_t Variant(const std::vector<ShaderName>& keywords) const;
    /// The pass that has this value for the tag, or -1. A shader with a single pass may have the tag itself.
    int PassWithTag(std::string_view tag, std::string_view value) const;
    enum class Vertices { Fixed, Skinned };
    /// Compiled when first asked for.
    ShaderProgram& Program(int pass, uint32_t variant, Vertices vertices = Vertices::Fixed);
    /// Every pass with no keyword, with each alone and with all, so that a test finds what a player would.
    void CompileAll();

 private:
    std::string _name;
    ShaderSource _source;
    std::vector<ShaderName> _keywords;
    std::map<std::tuple<int, uint32_t, Vertices>, std::unique_ptr<ShaderProgram>> _programs;
    int _context = 0;
};

using ShaderPtr = std::shared_ptr<Shader>;

/// Keywords that hold for all materials.
void SetGlobalKeyword(ShaderName keyword, bool on);
bool IsGlobalKeyword(ShaderName keyword);

}  // namespace platform
