#pragma once

#include "platform/render/GlStateCache.h"
#include "platform/render/Uniforms.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class RenderQueue { Opaque, Transparent };

/// One pass. Its sources contain #line directives, so that compiler errors name the original line.
struct ShaderPass {
    PassState state;
    std::vector<std::pair<std::string, std::string>> tags;
    std::string shared;  ///< prepended to both stages
    std::string vertex;
    std::string fragment;
};

/// A parsed shader file. Lines that begin with @ are directives; all others are GLSL:
///
///     @keywords FOG HIGH           variants; each enabled keyword is a macro
///     @tag CustomShadow Opaque     selects the pass of a replacement shader
///     @queue transparent           drawn back to front, after the opaque queue
///     @default _Color 1 1 1 1      default uniform value of a material
///     @include Lighting            the text of shaders/include/Lighting.glsl
///     @pass                        begins the next pass; a file with one pass needs no such line. Tags
///                                  that follow are those of the pass
///     @blend alpha | add | multiply     @cull front | none     @depth test | none | occluded     @offset 1
///     @vertex    @fragment         begin the stages; text before them is shared by both
struct ShaderSource {
    explicit ShaderSource(std::string_view name, std::string_view text);

    std::vector<std::string> files;  ///< indexed by #line source number
    std::vector<std::string> keywords;
    std::vector<std::pair<std::string, std::string>> tags;
    Uniforms defaults;
    RenderQueue queue = RenderQueue::Opaque;
    std::vector<ShaderPass> passes;

 private:
    void ReadLines(std::string_view text, int file);
    void Command(std::string_view line, const std::string& location);
    ShaderPass& Pass();

    std::string _shared;                         // before the first pass
    std::string ShaderPass::* _stage = nullptr;  // receives source lines; null before the first pass
};

}  // namespace platform
