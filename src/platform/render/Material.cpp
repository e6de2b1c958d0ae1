#include "platform/render/Material.h"

#include <algorithm>

namespace platform {

const ShaderName MainTexture("_MainTex");
const ShaderName MainColor("_Color");

void Material::EnableKeyword(ShaderName keyword) {
    if (!IsKeywordEnabled(keyword)) _keywords.push_back(keyword);
}

bool Material::IsKeywordEnabled(ShaderName keyword) const {
    return std::ranges::find(_keywords, keyword) != _keywords.end();
}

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

void Material::Use(int pass, const ShaderValues* object) const {
    DrawingState::Use(_shader->State(pass));
    _shader->Program(pass, _shader->Variant(_keywords)).Use(object, *this);
}

}  // namespace platform
