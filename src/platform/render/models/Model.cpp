/*
 * Loads models by path through one shared cache and finds meshes and clips inside them. LoadMesh
 * and both ReadField functions go through Load, so a file is parsed only when the cache has no
 * entry for its path.
 */
#include "platform/render/models/Model.h"

#include "platform/render/models/ModelReader.h"
#include "platform/resources/ResourceCache.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

std::shared_ptr<const Model> Model::Load(std::string_view path) {
    static ResourceCache<Model> models;
    if (ModelPtr known = models.Find(path)) return known;
    const std::string file = "models/" + std::string(path) + ".model";
    const std::optional<std::string> text = Resources::Text(file);
    if (!text) return nullptr;
    // The entry is added after the whole file has been read, so a file that throws leaves none
    // behind.
    return models.Add(path, std::make_shared<const Model>(ModelReader::Read(file, *text)));
}

MeshPtr Model::LoadMesh(std::string_view path) {
    // Without a colon this is the full length, so the substr below takes the whole path.
    // "people/person:boots" splits at 13.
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

// The pointer leads into `clips`, so it is valid only while the model lives. Of two clips with the
// same name, the first is found.
const AnimationClip* Model::FindClip(std::string_view name) const {
    const auto it = std::ranges::find(clips, name, &AnimationClip::name);
    return it == clips.end() ? nullptr : &*it;
}

}  // namespace platform
