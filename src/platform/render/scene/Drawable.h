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

/// Everything that cameras draw: meshes, skinned ones, lines, particles. Each has a material for each of its
/// parts.
class Drawable : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    /// The material that others may use as well. None: the part is not drawn.
    const MaterialPtr& SharedMaterial(int submesh = 0) const;
    void SetSharedMaterial(MaterialPtr material, int submesh = 0);
    const std::vector<MaterialPtr>& SharedMaterials() const { return _materials; }
    /// A copy that belongs to this drawable alone, made at the first call. It takes the place of the shared
    /// one.
    Material& OwnMaterial(int submesh = 0);

    /// Values of this drawable alone, before those of its materials. One that has any is drawn by itself, not
    /// together with its equals.
    Uniforms& OwnUniforms();
    const Uniforms* FindOwnUniforms() const { return _uniforms.get(); }

    /// Transparent things of a higher layer, or a higher order in the same layer, are drawn over others.
    /// Solid ones only take turns: the ground after what stands on it, and nothing is painted that is hidden.
    void SetSortingLayer(std::string_view name);
    int SortingLayer() const { return _sortingLayer; }
    void SetSortingOrder(int order) { _sortingOrder = order; }
    int SortingOrder() const { return _sortingOrder; }

    /// The box around it in the world; a camera that does not see it leaves the drawable alone.
    virtual Box WorldBounds() = 0;
    /// Adds what is to be drawn for this camera.
    virtual void Collect(DrawList& list, const Camera& camera) = 0;

 private:
    std::vector<MaterialPtr> _materials;
    std::vector<bool> _isOwn;
    std::unique_ptr<Uniforms> _uniforms;
    int _sortingLayer = 0;
    int _sortingOrder = 0;
};

}  // namespace platform
