#pragma once

#include "platform/render/GlStateCache.h"
#include "platform/render/Uniforms.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class RenderQueue { Opaque, Transparent };

/// One drawing of the surface. The texts carry line marks, so that the driver's complaints can be traced.
struct ShaderPass {
    PassState state;
    std::vector<std::pair<std::string, std::string>> tags;
    std::string shared;  ///< stands before both halves
    std::string vertex;
    std::string fragment;
};

/// A shader file taken apart. Lines that begin with @ speak to us, all others to the driver:
///
///     @keywords FOG HIGH           variants, each seen by the code as a macro of that name
///     @tag CustomShadow Opaque     what replacement shaders choose their pass by
///     @queue transparent           drawn from back to front, after everything solid
///     @default _Color 1 1 1 1      what a new material has
///     @include Lighting            the text of shaders/include/Lighting.glsl
///     @pass                        begins the next pass; a file with one pass needs no such line. Tags
///                                  that follow are those of the pass
///     @blend alpha | add | multiply     @cull front | none     @depth test | none     @offset 1
///     @vertex    @fragment         begin the halves; what stands before them belongs to both
struct ShaderSource {
    explicit ShaderSource(std::string_view name, std::string_view text);

    std::vector<std::string> files;  ///< by the number that the line marks give them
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
    std::string ShaderPass::* _stage = nullptr;  // where text goes; none before the first pass
};

}  // namespace platform
