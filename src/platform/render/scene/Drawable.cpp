#include "platform/render/scene/Drawable.h"

#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <stdexcept>

namespace platform {
namespace {
std::vector<std::string> sortingLayers = {"Default"};
}

void SetSortingLayerNames(std::vector<std::string> names) { sortingLayers = std::move(names); }

void Drawable::Read(Fields& fields) {
    MaterialPtr material;
    fields.Get("material", material);
    if (material) SetSharedMaterial(std::move(material));
    fields.Get("materials", _materials);
    std::string layer;
    fields.Get("sortingLayer", layer);
    if (!layer.empty()) SetSortingLayer(layer);
    fields.Get("sortingOrder", _sortingOrder);
}

void Drawable::OnEnable() { GetWorld().Single<Renderer>().Add(this); }
void Drawable::OnDisable() { GetWorld().Single<Renderer>().Remove(this); }

const MaterialPtr& Drawable::SharedMaterial(int part) const {
    static const MaterialPtr none;
    return size_t(part) < _materials.size() ? _materials[size_t(part)] : none;
}

void Drawable::SetSharedMaterial(MaterialPtr material, int part) {
    if (_materials.size() <= size_t(part)) _materials.resize(size_t(part) + 1);
    _materials[size_t(part)] = std::move(material);
    _isOwn.resize(_materials.size());
    _isOwn[size_t(part)] = false;
}

Material& Drawable::OwnMaterial(int part) {
    const MaterialPtr& shared = SharedMaterial(part);
    if (!shared)
        throw std::logic_error("the drawable of \"" + Object()->Name() + "\" has no material to copy");
    _isOwn.resize(_materials.size());
    if (!_isOwn[size_t(part)]) {
        SetSharedMaterial(std::make_shared<Material>(*shared), part);
        _isOwn[size_t(part)] = true;
    }
    return *_materials[size_t(part)];
}

ShaderValues& Drawable::Values() {
    if (!_values) _values = std::make_unique<ShaderValues>();
    return *_values;
}

void Drawable::SetSortingLayer(std::string_view name) {
    const auto it = std::ranges::find(sortingLayers, name);
    if (it == sortingLayers.end()) {
        throw std::invalid_argument("there is no sorting layer \"" + std::string(name) + "\"");
    }
    _sortingLayer = int(it - sortingLayers.begin());
}

}  // namespace platform
