#pragma once

#include "platform/base/Math.h"
#include "platform/render/Material.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Camera;
class DrawList;

/// Base of all renderer components, with one material per submesh.
class Drawable : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    /// A submesh without a material is not drawn.
    const MaterialPtr& SharedMaterial(int submesh = 0) const;
    void SetSharedMaterial(MaterialPtr material, int submesh = 0);
    /// Replaces the shared material with a private copy on first use.
    Material& OwnMaterial(int submesh = 0);

    /// Per-object uniforms, which override the material's. They take the object out of instancing.
    Uniforms& OwnUniforms();
    const Uniforms* FindOwnUniforms() const { return _uniforms.get(); }

    /// Transparent drawables sort by layer, then order, then depth. For opaque ones the order only reduces
    /// overdraw: draw the ground last.
    void SetSortingLayer(std::string_view name);
    int SortingLayer() const { return _sortingLayer; }
    void SetSortingOrder(int order) { _sortingOrder = order; }
    int SortingOrder() const { return _sortingOrder; }

    /// For frustum culling.
    virtual Box WorldBounds() = 0;
    /// Adds its draw calls for this camera.
    virtual void Collect(DrawList& list, const Camera& camera) = 0;

 private:
    std::vector<MaterialPtr> _materials;
    std::vector<bool> _isOwn;
    std::unique_ptr<Uniforms> _uniforms;
    int _sortingLayer = 0;
    int _sortingOrder = 0;
};

}  // namespace platform
