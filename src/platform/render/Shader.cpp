/*
 * Turns shader files into linked GL programs and feeds them their uniforms. Shader::Find loads and
 * parses a file once; Variant turns the enabled keywords into a bit mask, and Program compiles a
 * pass for such a mask on first use and keeps it until the GL context changes. ShaderProgram lists
 * its active uniforms after linking, and Use looks them up in the object, the material and the
 * globals. Upload skips single matrices and vectors that the program already holds. The global
 * keywords are one list for all shaders.
 */
#include "platform/render/Shader.h"

#include "platform/render/VertexBuffer.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cstring>
#include <regex>
#include <stdexcept>

#include <epoxy/gl.h>
#include <glm/gtc/type_ptr.hpp>

namespace platform {
namespace {

// Prepended to every shader. Attribute locations follow VertexAttribute.
constexpr const char* Prelude = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
// Each column of these matrices is one row of the transform with the translation in w, so a vector
// times the matrix takes one dot product per axis. With model0 = (1, 0, 0, 5) a point at x = 2
// moves to 2 + 5 = 7, while a direction, whose w is 0, keeps its 2. Skinning blends the first two
// bones only and does not normalise their weights.
constexpr const char* VertexPrelude = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 light;
layout(location = 5) in vec4 bones;
layout(location = 6) in vec4 weights;
layout(location = 7) in vec4 model0;
layout(location = 8) in vec4 model1;
layout(location = 9) in vec4 model2;
uniform mat4 _ViewProjection;
#ifdef SKINNED
uniform mat3x4 _Bones[48];
mat3x4 ModelMatrix() { return _Bones[int(bones.x)] * weights.x + _Bones[int(bones.y)] * weights.y; }
#else
mat3x4 ModelMatrix() { return mat3x4(model0, model1, model2); }
#endif
vec3 ToWorld(vec3 point) { return vec4(point, 1.0) * ModelMatrix(); }
vec3 DirectionToWorld(vec3 direction) { return vec4(direction, 0.0) * ModelMatrix(); }
vec4 ToClip(vec3 world) { return _ViewProjection * vec4(world, 1.0); }
)";
constexpr const char* FragmentPrelude = "out vec4 fragColor;\n";

/// Replaces source string numbers in a compiler log with file names.
std::string WithFileNames(const std::string& infoLog, const std::vector<std::string>& files) {
    // Matches a string number and a line number at the start of a log line. With shaders/Test.glsl
    // as file 0, "ERROR: 0:5: text" becomes "shaders/Test.glsl:5: text"; what lies between the
    // matches is copied unchanged.
    static const std::regex location(R"((^|\n)(ERROR: )?(\d+):(\d+))");
    std::string text;
    auto from = infoLog.begin();
    for (std::sregex_iterator it(infoLog.begin(), infoLog.end(), location), end; it != end; ++it) {
        text.append(from, (*it)[0].first);
        const size_t file = std::stoul((*it)[3]);
        text +=
            (*it)[1].str() + (file < files.size() ? files[file] : "shader prelude") + ":" + (*it)[4].str();
        from = (*it)[0].second;
    }
    text.append(from, infoLog.end());
    while (text.ends_with('\n') || text.ends_with('\0')) text.pop_back();
    return text;
}

// The caller owns the returned shader. On failure it is deleted here before the exception leaves.
GLuint Compile(GLenum stage, const std::string& text, const ShaderSource& source) {
    const GLuint shader = glCreateShader(stage);
    const char* pointer = text.c_str();
    glShaderSource(shader, 1, &pointer, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    std::string infoLog(4000, '\0');
    GLsizei length = 0;
    glGetShaderInfoLog(shader, GLsizei(infoLog.size()), &length, infoLog.data());
    infoLog.resize(size_t(length));
    glDeleteShader(shader);
    throw std::runtime_error(WithFileNames(infoLog, source.files));
}

std::vector<ShaderName>& GlobalKeywords() {
    static std::vector<ShaderName> keywords;
    return keywords;
}

bool Contains(const std::vector<ShaderName>& keywords, ShaderName keyword) {
    return std::ranges::find(keywords, keyword) != keywords.end();
}

}  // namespace

ShaderProgram::ShaderProgram(const ShaderSource& source, const ShaderPass& pass, const std::string& macros)
    : _program(GlObject::Kind::Program) {
    const DriverTimer timed;
    // The version line has to open the text, and the macros must precede the vertex prelude, whose
    // SKINNED branch tests one of them.
    const GLuint vertex =
        Compile(GL_VERTEX_SHADER, Prelude + macros + VertexPrelude + pass.shared + pass.vertex, source);
    glAttachShader(_program.Name(), vertex);
    glDeleteShader(vertex);  // freed once it is detached
    // If this throws, only the program still holds the vertex shader, which goes when the program
    // is deleted.
    const GLuint fragment =
        Compile(GL_FRAGMENT_SHADER, Prelude + macros + FragmentPrelude + pass.shared + pass.fragment, source);
    glAttachShader(_program.Name(), fragment);
    glDeleteShader(fragment);
    glLinkProgram(_program.Name());
    for (const GLuint stage : {vertex, fragment}) glDetachShader(_program.Name(), stage);
    GLint done = 0;
    glGetProgramiv(_program.Name(), GL_LINK_STATUS, &done);
    if (!done) {
        char infoLog[2000] = "";
        glGetProgramInfoLog(_program.Name(), sizeof infoLog, nullptr, infoLog);
        throw std::runtime_error(source.files[0] + ": link error: " + infoLog);
    }
    FindUniforms();
}

void ShaderProgram::FindUniforms() {
    // The glUniform1i below writes to the program in use.
    GlStateCache::UseProgram(_program.Name());
    GLint count = 0;
    glGetProgramiv(_program.Name(), GL_ACTIVE_UNIFORMS, &count);
    int units = 0;
    for (GLint i = 0; i < count; ++i) {
        char text[200];
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(_program.Name(), GLuint(i), sizeof text, nullptr, &size, &type, text);
        // GL reports an array as name[0]; without the index the name matches the one that values
        // are set under.
        if (char* index = std::strchr(text, '[')) *index = 0;
        const std::string_view name = text;
        Uniform uniform{ShaderName(name).Id(),
                        glGetUniformLocation(_program.Name(), text),
                        type,
                        size,
                        -1,
                        Vector4(0, 0, 0, 0),
                        Matrix(0),
                        false};
        if (name == "_Bones") {
            _bones = glGetUniformLocation(_program.Name(), text);
            continue;
        }
        // The fallback serves when no value is found, and its type tells Use which values fit: a
        // matrix, a texture or, for everything else, a vector.
        if (name.ends_with("_ST")) uniform.fallback = Vector4(1, 1, 0, 0);
        if (type == GL_FLOAT_MAT4) uniform.fallback = Matrix(1);
        if (type == GL_SAMPLER_2D) {
            // Samplers get units 0, 1, 2 in the order GL lists them. The program remembers the
            // assignment, so it is made once.
            uniform.textureUnit = units++;
            uniform.fallback = TexturePtr();
            glUniform1i(uniform.location, uniform.textureUnit);
        }
        _uniforms.push_back(std::move(uniform));
    }
}

void ShaderProgram::Use(const DrawParams& object, const Uniforms& material) {
    GlStateCache::UseProgram(_program.Name());
    if (_bones >= 0 && !object.bones.empty()) {
        const int count = std::min(int(object.bones.size()), MaxBones);
        glUniformMatrix3x4fv(_bones, count, GL_FALSE, glm::value_ptr(object.bones[0].rows[0]));
    }
    Texture::White();  // creating it among the bindings below would displace the texture of unit 0
    for (Uniform& uniform : _uniforms) {
        const Uniforms::Value* value = object.values ? object.values->Find(uniform.name) : nullptr;
        if (!value) value = material.Find(uniform.name);
        if (!value) value = GlobalUniforms().Find(uniform.name);
        // A value of the wrong kind, such as a colour for a sampler, gives way to the fallback, so
        // std::get in Upload finds the type it asks for. A list of matrices is let through for
        // matrix uniforms alone.
        if (!value || value->index() != uniform.fallback.index()) {
            const bool many = value && std::holds_alternative<std::vector<Matrix>>(*value);
            if (!many || uniform.type != GL_FLOAT_MAT4) value = &uniform.fallback;
        }
        Upload(uniform, *value);
    }
}

void ShaderProgram::Upload(Uniform& uniform, const Uniforms::Value& value) {
    if (uniform.type == GL_SAMPLER_2D) {
        const TexturePtr& texture = std::get<TexturePtr>(value);
        GlStateCache::BindTexture(uniform.textureUnit, (texture ? texture : Texture::White())->Name());
        return;
    }
    if (const auto* matrices = std::get_if<std::vector<Matrix>>(&value)) {
        // Ten matrices for an array of four upload four; two upload two and leave the rest as they
        // were.
        const int count = std::min(uniform.count, int(matrices->size()));
        if (count > 0) glUniformMatrix4fv(uniform.location, count, GL_FALSE, glm::value_ptr((*matrices)[0]));
        // The cache holds no lists, so the next single matrix must be uploaded even if it equals
        // the cached one.
        uniform.known = false;
        return;
    }
    if (const auto* matrix = std::get_if<Matrix>(&value)) {
        if (uniform.known && uniform.cached == *matrix) return;
        uniform.cached = *matrix;
        glUniformMatrix4fv(uniform.location, 1, GL_FALSE, glm::value_ptr(*matrix));
    } else {
        const Vector4& vector = std::get<Vector4>(value);
        if (uniform.known && uniform.cached[0] == vector) return;
        // Vectors borrow the first part of the cached matrix; a uniform takes vectors or matrices,
        // never both.
        uniform.cached[0] = vector;
        switch (uniform.type) {
            case GL_FLOAT:
                glUniform1f(uniform.location, vector.x);
                break;
            case GL_FLOAT_VEC2:
                glUniform2f(uniform.location, vector.x, vector.y);
                break;
            case GL_FLOAT_VEC3:
                glUniform3f(uniform.location, vector.x, vector.y, vector.z);
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(uniform.location, 1, glm::value_ptr(vector));
                break;
            default:
                // Integers and booleans take x without its fraction: 2.7 gives 2.
                glUniform1i(uniform.location, int(vector.x));
                break;
        }
    }
    uniform.known = true;
}

std::shared_ptr<Shader> Shader::Find(std::string_view name) {
    static std::map<std::string, std::shared_ptr<Shader>, std::less<>> shaders;
    if (const auto known = shaders.find(name); known != shaders.end()) return known->second;
    const std::optional<std::string> text = Resources::Text("shaders/" + std::string(name) + ".glsl");
    if (!text) throw std::runtime_error("there is no shader \"" + std::string(name) + "\"");
    // Entered only after parsing has succeeded, so a shader that throws is read again on the next
    // call.
    return shaders.emplace(name, std::make_shared<Shader>(name, *text)).first->second;
}

Shader::Shader(std::string_view name, std::string_view text) : _name(name), _source(name, text) {
    for (const std::string& keyword : _source.keywords) _keywords.emplace_back(keyword);
}

const std::string& Shader::Tag(std::string_view name) const {
    static const std::string none;
    const auto found = std::ranges::find(_source.tags, name, [](const auto& tag) { return tag.first; });
    return found == _source.tags.end() ? none : found->second;
}

uint32_t Shader::Variant(const std::vector<ShaderName>& keywords) const {
    uint32_t variant = 0;
    for (size_t i = 0; i < _keywords.size(); ++i) {
        // The bit is the keyword's position in the source. For WET DARK, WET on the material gives
        // 1 and a global DARK gives 2, together 3. Keywords the shader does not declare add
        // nothing, so they cause no extra variants.
        if (Contains(keywords, _keywords[i]) || Contains(GlobalKeywords(), _keywords[i])) variant |= 1u << i;
    }
    return variant;
}

int Shader::PassWithTag(std::string_view tag, std::string_view value) const {
    // Tag returns an empty text for a missing tag, which an empty value would match in the last
    // line.
    if (value.empty()) return -1;
    for (size_t pass = 0; pass < _source.passes.size(); ++pass) {
        const auto& tags = _source.passes[pass].tags;
        const auto found = std::ranges::find(tags, tag, [](const auto& it) { return it.first; });
        if (found != tags.end() && found->second == value) return int(pass);
    }
    return PassCount() == 1 && Tag(tag) == value ? 0 : -1;
}

ShaderProgram& Shader::Program(int pass, uint32_t variant, Vertices vertices) {
    // Programs of an earlier context cannot be used in a new one, so they are compiled again on
    // demand. References returned before the change are then invalid.
    if (_context != GlStateCache::ContextId()) _programs.clear();
    _context = GlStateCache::ContextId();
    // If the constructor below throws, the slot stays empty and the next call compiles again.
    std::unique_ptr<ShaderProgram>& program = _programs[{pass, variant, vertices}];
    if (!program) {
        std::string macros = vertices == Vertices::Skinned ? "#define SKINNED 1\n" : "";
        for (size_t i = 0; i < _keywords.size(); ++i) {
            if (variant >> i & 1) macros += "#define " + _keywords[i].Text() + " 1\n";
        }
        program = std::make_unique<ShaderProgram>(_source, _source.passes[size_t(pass)], macros);
    }
    return *program;
}

void Shader::CompileAll() {
    for (int pass = 0; pass < PassCount(); ++pass) {
        Program(pass, 0);
        Program(pass, 0, Vertices::Skinned);
        for (size_t i = 0; i < _keywords.size(); ++i) Program(pass, 1u << i);
        // The shift needs 64 bits: with 32 keywords the mask has all 32 bits set, while shifting a
        // 32 bit value by 32 is undefined. Two keywords give 3.
        Program(pass, uint32_t((uint64_t(1) << _keywords.size()) - 1));
    }
}

void SetGlobalKeyword(ShaderName keyword, bool on) {
    // Removed first, so that a keyword switched on twice is listed once.
    std::erase(GlobalKeywords(), keyword);
    if (on) GlobalKeywords().push_back(keyword);
}

bool IsGlobalKeyword(ShaderName keyword) { return Contains(GlobalKeywords(), keyword); }

}  // namespace platform
