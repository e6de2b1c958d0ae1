/*
 * Builds the look of a character from a list of part indices, one per body slot. CombineMesh
 * merges the chosen meshes and the costume's extras, while CombineTexture draws the parts'
 * textures into their slots' rectangles of one atlas; both resolve indices through FindPart.
 * Results go through caches of weak pointers, so equal looks share one object and the renderers
 * that use it keep it alive.
 */
#include "battle/animation/CharacterGenerationController.h"

#include "platform/render/Blit.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Fields.h"

#include <stdexcept>

namespace game {
namespace {

// Side in pixels of the square atlas that GenerateBody asks for; direct callers of CombineTexture
// pass their own.
constexpr int AtlasSize = 512;

/// The cached object, or a new one from `make`.
template <class Key, class Value, class Make>
std::shared_ptr<Value> FindOrMake(std::map<Key, std::weak_ptr<Value>>& cache, const Key& key, Make make) {
    // On a miss, the lookup itself has already inserted an empty entry. It counts as expired, so
    // the sweep below removes it together with the entries of freed objects, and nothing stale
    // stays behind if `make` throws.
    if (std::shared_ptr<Value> found = cache[key].lock()) return found;
    std::erase_if(cache, [](const auto& entry) { return entry.second.expired(); });
    std::shared_ptr<Value> made = make();
    cache[key] = made;
    return made;
}

}  // namespace

void CharacterGenerationBodypart::Read(Fields& fields) {
    fields.Need("mesh", BodypartMesh);
    fields.Get("texture", BodypartTexture2D);
    fields.Get("mask", BodypartTexture2DMask);
}

void CharacterGenerationBodypartsGroup::Read(Fields& fields) {
    fields.Need("id", GroupId);
    // The rectangle is in fractions of the atlas and starts out as the whole of it, so slots that
    // share an atlas each need their own.
    fields.Get("uvOffset", UVClipRect.OfsetUV);
    fields.Get("uvScale", UVClipRect.ScaleUV);
    fields.Get("parts", Bodyparts);
}

void CharacterGenerationContainerSO::Read(Fields& fields) {
    fields.Need("groups", BodypartsGroups);
    fields.Get("dissolveTexture", DissolveTexture);
}

void CharacterCostume::Read(Fields& fields) {
    fields.Get("accessories", Accessories);
    fields.Get("head", Head);
}

void CharacterGenerationController::Read(Fields& fields) { GenerationContainer.Read(fields); }

void CharacterGenerationController::Dispose() {
    // Drops only weak pointers: meshes and textures still held by renderers live on, but later
    // requests build new ones.
    _generatedMeshes.clear();
    _generatedTextures.clear();
}

void CharacterGenerationController::GenerateBody(const Renderers& renderers, const std::vector<int>& view,
                                                 bool combineBodyMesh, bool combineBodyTexture) {
    if (combineBodyMesh) CombineMesh(renderers, view);
    if (combineBodyTexture) CombineTexture(renderers, view, AtlasSize, Color{1, 1, 1, 1});
}

const CharacterGenerationBodypart* CharacterGenerationController::FindPart(const std::vector<int>& view,
                                                                           size_t group) const {
    // A view shorter than the group list is valid: the slots past its end count as empty, just
    // like negative indices.
    if (group >= view.size() || view[group] < 0) return nullptr;
    const CharacterGenerationBodypartsGroup& slot = GenerationContainer.BodypartsGroups[group];
    if (size_t(view[group]) >= slot.Bodyparts.size())
        throw std::out_of_range("the slot \"" + slot.GroupId + "\" has no body part " +
                                std::to_string(view[group]));
    return &slot.Bodyparts[size_t(view[group])];
}

void CharacterGenerationController::CombineMesh(const Renderers& renderers, const std::vector<int>& view) {
    if (renderers.empty()) return;
    const auto* costume = renderers[0]->Object()->Find<CharacterCostume>();
    std::vector<MeshInstance> parts;
    std::vector<int> key;
    // Meshes and ids are added together, so the key describes exactly what gets merged. Missing
    // and empty meshes enter neither list.
    const auto add = [&](const MeshPtr& mesh) {
        if (!mesh || mesh->Data().positions.empty()) return;
        parts.push_back({&mesh->Data()});
        key.push_back(mesh->Id());
    };
    for (size_t group = 0; group < GenerationContainer.BodypartsGroups.size(); ++group) {
        const CharacterGenerationBodypart* part = FindPart(view, group);
        // The costume's head stands in for part 0 of the first group only. With view[0] at 2 the
        // mesh of part 2 is used, and with -1 there is no head at all. Reading view[0] is valid
        // here because a non-null part implies that the view has that entry.
        const bool ownHead = group == 0 && costume && costume->Head;
        if (part) add(ownHead && view[0] == 0 ? costume->Head : part->BodypartMesh);
    }
    if (costume) add(costume->Accessories);

    // The key uses mesh ids, not view indices, because two avatars with the same view can differ
    // in costume. Merging happens only on a miss.
    const MeshPtr mesh =
        FindOrMake(_generatedMeshes, key, [&] { return std::make_shared<Mesh>(Merge(parts)); });
    for (SkinnedMeshRenderer* renderer : renderers) renderer->SetMesh(mesh);
}

void CharacterGenerationController::CombineTexture(const Renderers& renderers, const std::vector<int>& view,
                                                   int textureSize, Color skinColor) {
    const auto size = float(textureSize);
    // Each part is drawn straight into its own rectangle: no copies of the whole atlas.
    const auto bake = [&] {
        auto atlas =
            std::make_shared<RenderTexture>(textureSize, textureSize, RenderTexture::DepthBuffer::None);
        const RenderTargetScope scope;
        SetRenderTarget(atlas.get());
        // White is neutral when multiplied with the vertex colours, so a slot skipped below for
        // want of textures shows those colours unchanged.
        Clear({1, 1, 1, 1});
        Material material("Hidden/CharacterGenerator");
        material.SetColor("_SkinColor", skinColor);
        for (size_t group = 0; group < GenerationContainer.BodypartsGroups.size(); ++group) {
            const CharacterGenerationBodypart* part = FindPart(view, group);
            if (!part || (!part->BodypartTexture2D && !part->BodypartTexture2DMask)) continue;
            material.SetTexture("_BodyPart", part->BodypartTexture2D);
            material.SetTexture("_BodyPartMask", part->BodypartTexture2DMask);
            // Both textures and this switch are set for every part drawn, because the one material
            // is reused and would otherwise carry over the previous part's values.
            material.SetFloat("_Masked", part->BodypartTexture2DMask ? 1 : 0);
            const auto& [scale, offset] = GenerationContainer.BodypartsGroups[group].UVClipRect;
            // Fractions become pixels: at size 512, an offset of (0.5, 0) and a scale of (0.5,
            // 0.25) give a rectangle at (256, 0), 256 wide and 128 high.
            DrawRect(material, {offset.x * size, offset.y * size, scale.x * size, scale.y * size});
        }
        return atlas;
    };
    // Holds everything the bake depends on: size, skin colour and part indices. Costumes bring no
    // textures, so avatars that differ only in costume share an atlas.
    std::vector<float> key{size, skinColor.r, skinColor.g, skinColor.b, skinColor.a};
    for (const int index : view) key.push_back(float(index));
    const RenderTexturePtr atlas = FindOrMake(_generatedTextures, key, bake);
    for (SkinnedMeshRenderer* renderer : renderers) renderer->OwnMaterial().SetTexture(MainTexture, atlas);
}

}  // namespace game
