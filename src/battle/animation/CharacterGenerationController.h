#pragma once

#include "platform/render/Mesh.h"
#include "platform/render/RenderTexture.h"
#include "ui/ControllerBase.h"

#include <map>
#include <string>
#include <vector>

namespace platform {
class SkinnedMeshRenderer;
}

namespace game {

/// One look of a body slot: a mesh skinned to the shared skeleton.
struct CharacterGenerationBodypart {
    void Read(Fields& fields);

    MeshPtr BodypartMesh;
    TexturePtr BodypartTexture2D;      ///< multiplies the vertex colours; none is white
    TexturePtr BodypartTexture2DMask;  ///< red marks bare skin
};

/// A rectangle of the character's texture atlas.
struct UVClipPosition {
    Vector2 ScaleUV{1, 1};
    Vector2 OfsetUV{0, 0};  ///< offset
};

/// A body slot and its alternatives.
struct CharacterGenerationBodypartsGroup {
    void Read(Fields& fields);

    std::string GroupId;
    UVClipPosition UVClipRect;
    std::vector<CharacterGenerationBodypart> Bodyparts;
};

struct CharacterGenerationContainerSO {
    void Read(Fields& fields);

    /// Head, chest, legs, boots, backpack, quick slot.
    std::vector<CharacterGenerationBodypartsGroup> BodypartsGroups;
    TexturePtr DissolveTexture;
};

/// What sets an avatar apart whatever items it wears. Lives on the object of the body's renderer.
class CharacterCostume final : public Component {
 public:
    void Read(Fields& fields) override;

    /// Always merged into the body: a cloak, a mask, pauldrons.
    MeshPtr Accessories;
    /// Replaces the bare head, so that a hat still covers it.
    MeshPtr Head;
};

/// Dresses characters: merges the chosen body parts into one skinned mesh and bakes their textures into one
/// atlas, so that a character is a single draw call. One per scene (template "characters/Generation").
///
/// A `view` holds one part index per group; a negative one leaves the slot empty. Characters with the same
/// look share mesh and texture, which are freed with their last renderer.
class CharacterGenerationController final : public ControllerBase {
 public:
    using Renderers = std::vector<SkinnedMeshRenderer*>;

    void Read(Fields& fields) override;
    void Init() {}
    void Dispose() override;

    void GenerateBody(const Renderers& renderers, const std::vector<int>& view, bool combineBodyMesh,
                      bool combineBodyTexture);
    /// The costume is that of the first renderer.
    void CombineMesh(const Renderers& renderers, const std::vector<int>& view);
    void CombineTexture(const Renderers& renderers, const std::vector<int>& view, int textureSize,
                        Color skinColor);

    CharacterGenerationContainerSO GenerationContainer;

 private:
    /// Null for an empty slot. Throws for an index that the group lacks.
    const CharacterGenerationBodypart* FindPart(const std::vector<int>& view, size_t group) const;

    // By the ids of their sources.
    std::map<std::vector<int>, std::weak_ptr<Mesh>> _generatedMeshes;
    std::map<std::vector<float>, std::weak_ptr<RenderTexture>> _generatedTextures;
};

}  // namespace game
