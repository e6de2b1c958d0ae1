#include "platform/render/models/Model.h"

#include "platform/render/models/ModelReader.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

std::shared_ptr<const Model> Model::Load(std::string_view path) {
    static std::map<std::string, ModelPtr, std::less<>> models;
    static const bool registered =
        (Resources::OnReleaseUnused(
             [] { std::erase_if(models, [](const auto& it) { return it.second.use_count() == 1; }); }),
         true);
    static_cast<void>(registered);
    if (const auto known = models.find(path); known != models.end()) return known->second;
    const std::string file = "models/" + std::string(path) + ".model";
    const std::optional<std::string> text = Resources::Text(file);
    if (!text) return nullptr;
    auto model = std::make_shared<const Model>(ModelReader::Read(file, *text));
    return models.emplace(path, std::move(model)).first->second;
}

MeshPtr Model::LoadMesh(std::string_view path) {
    const size_t colon = std::min(path.find(':'), path.size());
    const ModelPtr model = Load(path.substr(0, colon));
    if (!model) return nullptr;
    const std::string_view name =
        colon == path.size() ? std::string_view(model->mainMesh) : path.substr(colon + 1);
    const auto mesh = model->meshes.find(name);
    if (mesh == model->meshes.end())
        throw std::runtime_error("there is no mesh \"" + std::string(path) + "\"");
    return mesh->second;
}

void ReadField(const Fields& fields, const JsonValue& value, ModelPtr& member) {
    member = Model::Load(value.AsText());
    if (!member) fields.Report("names a model that does not exist");
}

void ReadField(const Fields& fields, const JsonValue& value, MeshPtr& member) {
    member = Model::LoadMesh(value.AsText());
    if (!member) fields.Report("names a mesh that does not exist");
}

const AnimationClip* Model::FindClip(std::string_view name) const {
    const auto it = std::ranges::find(clips, name, &AnimationClip::name);
    return it == clips.end() ? nullptr : &*it;
}

}  // namespace platform
