/*
 * Keeps the materials, uniforms and sorting values shared by renderer components, and registers a
 * component with the world's renderer while it is enabled. Materials are shared until OwnMaterial
 * copies one; a flag per slot remembers which are copies.
 */
#include "platform/render/scene/Drawable.h"

#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <stdexcept>

namespace platform {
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

const MaterialPtr& Drawable::SharedMaterial(int submesh) const {
    // Lets a missing slot return a reference too; a negative submesh becomes a huge index and also
    // ends here.
    static const MaterialPtr none;
    return size_t(submesh) < _materials.size() ? _materials[size_t(submesh)] : none;
}

void Drawable::SetSharedMaterial(MaterialPtr material, int submesh) {
    // Slots skipped over stay null and are not drawn.
    if (_materials.size() <= size_t(submesh)) _materials.resize(size_t(submesh) + 1);
    _materials[size_t(submesh)] = std::move(material);
    _isOwn.resize(_materials.size());
    _isOwn[size_t(submesh)] = false;
}

Material& Drawable::OwnMaterial(int submesh) {
    const MaterialPtr& shared = SharedMaterial(submesh);
    if (!shared)
        throw std::logic_error("the drawable of \"" + Object()->Name() + "\" has no material to copy");
    // Read can fill the materials without touching the flags.
    _isOwn.resize(_materials.size());
    if (!_isOwn[size_t(submesh)]) {
        SetSharedMaterial(std::make_shared<Material>(*shared), submesh);
        // Must follow SetSharedMaterial, which clears the flag.
        _isOwn[size_t(submesh)] = true;
    }
    return *_materials[size_t(submesh)];
}

Uniforms& Drawable::OwnUniforms() {
    if (!_uniforms) _uniforms = std::make_unique<Uniforms>();
    return *_uniforms;
}

void Drawable::SetSortingLayer(std::string_view name) { _sortingLayer = SortingLayerByName(name); }

}  // namespace platform
