/*
 * Builds materials from JSON and binds them for drawing. Load turns a path into a shared material:
 * Parse picks the shader, whose defaults fill the uniforms, and then applies the file's keywords,
 * tags, uniforms and stencil over them. For a draw, Bind combines the shader's pass state with the
 * material's keywords and uniforms, and sends the state through GlStateCache before it uses the
 * program.
 */
#include "platform/render/Material.h"

#include "platform/json/Json.h"
#include "platform/render/Shader.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace platform {

const ShaderName MainTexture("_MainTex");
const ShaderName MainColor("_Color");

namespace {

// The JSON kind picks the uniform type. A list fills a vector: [1, 2] becomes (1, 2, 0, 0), and
// entries past the fourth are ignored. Text is tried as a colour first and is otherwise taken as a
// texture file.
void ReadValue(Material& material, std::string_view name, const JsonValue& value) {
    Vector4 numbers(0, 0, 0, 0);
    Color color;
    if (value.GetKind() == JsonValue::Kind::List) {
        const ListPtr list = value.AsList();
        for (size_t i = 0; i < std::min<size_t>(list->Size(), 4); ++i)
            numbers[int(i)] = float((*list)[i].AsDouble());
        material.SetVector(name, numbers);
    } else if (value.GetKind() != JsonValue::Kind::Text) {
        material.SetFloat(name, float(value.AsDouble()));
    } else if (ParseColor(value.AsText(), color)) {
        material.SetColor(name, color);
    } else {
        material.SetTexture(name, Texture::Load(value.AsText()));
    }
}

std::shared_ptr<Material> Parse(const NodePtr& file) {
    const JsonValue* shader = file->Find("shader");
    // The message leaves out the file, which Load puts in front of it.
    if (!shader) throw std::runtime_error("names no shader");
    auto material = std::make_shared<Material>(shader->AsText());
    if (const JsonValue* keywords = file->Find("keywords")) {
        for (const JsonValue& keyword : keywords->AsList()) material->EnableKeyword(keyword.AsText());
    }
    if (const JsonValue* tags = file->Find("tags")) {
        for (const JsonEntry& tag : tags->AsNode()) material->SetTag(tag.Key(), tag.Value().AsText());
    }
    if (const JsonValue* values = file->Find("uniforms")) {
        for (const JsonEntry& value : values->AsNode()) ReadValue(*material, value.Key(), value.Value());
    }
    if (const JsonValue* stencil = file->Find("stencil")) material->stencil = int(stencil->AsDouble());
    return material;
}

}  // namespace

// The base class is initialised before the members, so `shader` is still set when its defaults are
// read.
Material::Material(ShaderPtr shader) : Uniforms(shader->Defaults()), _shader(std::move(shader)) {}
Material::Material(std::string_view shader) : Material(Shader::Find(shader)) {}

std::shared_ptr<Material> Material::Load(std::string_view path) {
    static std::map<std::string, std::weak_ptr<Material>, std::less<>> loaded;
    // The weak pointer lets a material die with its last user; the next Load then reads the file
    // again. A missing file or a failed parse leaves the entry empty, so it is also tried again.
    std::weak_ptr<Material>& kept = loaded[std::string(path)];
    if (auto material = kept.lock()) return material;
    const std::string file = "materials/" + std::string(path) + ".json";
    const std::optional<std::string> text = Resources::Text(file);
    if (!text) return nullptr;
    try {
        auto material = Parse(ParseJson(*text).AsNode());
        kept = material;
        return material;
    } catch (const std::exception& error) {
        throw std::runtime_error(file + ": " + error.what());
    }
}

void ReadField(const Fields& fields, const JsonValue& value, MaterialPtr& member) {
    member = Material::Load(value.AsText());
    if (!member) fields.Report("names a material that does not exist");
}

void ReadField(const Fields& fields, const JsonValue& value, TexturePtr& member) {
    member = Texture::Load(value.AsText());
    if (!member) fields.Report("names a texture that does not exist");
}

void Material::EnableKeyword(ShaderName keyword) {
    // Keeps the list free of duplicates.
    if (!IsKeywordEnabled(keyword)) _keywords.push_back(keyword);
}

bool Material::IsKeywordEnabled(ShaderName keyword) const {
    return std::ranges::find(_keywords, keyword) != _keywords.end();
}

// A material's own tag hides the shader's. The reference may point into `_tags`, so do not hold it
// across a SetTag.
const std::string& Material::Tag(std::string_view name) const {
    const auto own = std::ranges::find(_tags, name, [](const auto& tag) { return tag.first; });
    return own != _tags.end() ? own->second : _shader->Tag(name);
}

void Material::SetTag(std::string_view name, std::string_view value) {
    const auto own = std::ranges::find(_tags, name, [](const auto& tag) { return tag.first; });
    if (own != _tags.end()) {
        own->second = value;
    } else {
        _tags.emplace_back(name, value);
    }
}

void Material::Use(int pass) const { Use(pass, {}); }

// `shader` may be a replacement, yet the keywords and uniforms still come from this material. An
// object with bones selects the skinned program.
void Material::Bind(Shader& shader, int pass, const DrawParams& object, int written) const {
    const auto vertices = object.bones.empty() ? Shader::Vertices::Fixed : Shader::Vertices::Skinned;
    PassState state = shader.State(pass);
    // Set on a copy, so the shader's own pass state stays as it was.
    state.stencil = written;
    GlStateCache::Use(state);
    shader.Program(pass, shader.Variant(_keywords), vertices).Use(object, *this);
}

}  // namespace platform
