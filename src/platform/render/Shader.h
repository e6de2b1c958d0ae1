#pragma once

#include "platform/render/GlStateCache.h"
#include "platform/render/ShaderSource.h"
#include "platform/render/Uniforms.h"

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

namespace platform {

struct TransformRows;

/// Per-object input of a draw call.
struct DrawParams {
    DrawParams(const Uniforms* ownUniforms = nullptr, std::span<const TransformRows> boneMatrices = {})
        : values(ownUniforms), bones(boneMatrices) {}
    const Uniforms* values;
    /// Skinning matrices; empty for a static mesh.
    std::span<const TransformRows> bones;
};
/// The size of `_Bones` in the vertex prelude.
inline constexpr int MaxBones = 48;

/// A linked GL program for one variant of a pass, with its uniform locations.
class ShaderProgram {
 public:
    ShaderProgram(const ShaderSource& source, const ShaderPass& pass, const std::string& macros);

    /// Binds it and uploads uniforms from the object, the material and the globals, in that priority.
    void Use(const DrawParams& object, const Uniforms& material);

 private:
    struct Uniform {
        int name;
        int location;
        unsigned type;
        int count;
        int textureUnit;
        Uniforms::Value fallback;
        Matrix cached;  // last uploaded value
        bool known;
    };
    void FindUniforms();
    static void Upload(Uniform& uniform, const Uniforms::Value& value);

    GlObject _program;
    std::vector<Uniform> _uniforms;
    int _bones = -1;
};

/// The file content/shaders/NAME.glsl (format: ShaderSource) with its compiled variants. Shared by materials.
class Shader {
 public:
    /// Cached. Throws with file and line for a malformed directive.
    static std::shared_ptr<Shader> Find(std::string_view name);

    Shader(std::string_view name, std::string_view text);

    const std::string& Name() const { return _name; }
    int PassCount() const { return int(_source.passes.size()); }
    const PassState& State(int pass) const { return _source.passes[size_t(pass)].state; }
    RenderQueue GetQueue() const { return _source.queue; }
    const Uniforms& Defaults() const { return _source.defaults; }
    /// Empty for an unknown tag.
    const std::string& Tag(std::string_view name) const;

    /// Bit mask of its keywords that are enabled, on the material or globally.
    uint32_t Variant(const std::vector<ShaderName>& keywords) const;
    /// The pass that has this value for the tag, or -1. A shader with a single pass may have the tag itself.
    int PassWithTag(std::string_view tag, std::string_view value) const;
    enum class Vertices { Fixed, Skinned };
    /// Compiled on first use; throws with file and line if that fails.
    ShaderProgram& Program(int pass, uint32_t variant, Vertices vertices = Vertices::Fixed);
    /// For tests: compiles every pass without keywords, with each alone and with all.
    void CompileAll();

 private:
    std::string _name;
    ShaderSource _source;
    std::vector<ShaderName> _keywords;
    std::map<std::tuple<int, uint32_t, Vertices>, std::unique_ptr<ShaderProgram>> _programs;
    int _context = 0;
};

using ShaderPtr = std::shared_ptr<Shader>;

/// Global keywords apply to all materials.
void SetGlobalKeyword(ShaderName keyword, bool on);
bool IsGlobalKeyword(ShaderName keyword);

}  // namespace platform
