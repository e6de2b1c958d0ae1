/*
 * Keeps one batch object per kind of resource and edits the chunk's grass mesh in place.
 */
#include "location/scene/generation/LocationChunk.h"

#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/scene/MeshRenderer.h"

namespace game {
namespace {

constexpr float FlexDepth = 5;

bool CheckVertexInZone(const Rect& zone, Vector3 chunkPosition, Vector3 vertex) {
    return zone.Contains({chunkPosition.x + vertex.x, chunkPosition.z + vertex.z});
}

}  // namespace

MeshRenderer& LocationChunk::ResourcesChunk(const std::string& kind, std::string_view layer) {
    // The lookup inserts an empty handle for a new kind, which the next line fills. `layer`
    // therefore matters only at the first call for a kind.
    Handle<MeshRenderer>& batch = ResourcesChunks[kind];
    if (!batch) batch = ProceduralHelper::CreateEmptyObject(*Obj, nullptr, kind, layer).Find<MeshRenderer>();
    return *batch;
}

void LocationChunk::CombineResourceChunk(std::string_view kind) const {
    const auto batch = ResourcesChunks.find(kind);
    if (batch != ResourcesChunks.end()) CombineMeshes(*batch->second->Object(), false);
}

void LocationChunk::FlexGrass(const Rect& zone, bool flex) const {
    if (!GrassMesh) return;
    const Vector3 center = Center();
    std::vector<Vector3> vertices = GrassMesh->Data().positions;
    // Each blade is four vertices in a row, and corners 2 and 3 are its tips. One tip inside is
    // enough to move all four corners. The test ignores height, so a later call with the same zone
    // and `flex` false finds the same blades and lifts them by the same 5 units.
    for (size_t blade = 0; blade < vertices.size(); blade += 4) {
        if (!CheckVertexInZone(zone, center, vertices[blade + 2]) &&
            !CheckVertexInZone(zone, center, vertices[blade + 3]))
            continue;
        for (size_t corner = 0; corner < 4; ++corner)
            vertices[blade + corner].y += flex ? -FlexDepth : FlexDepth;
    }
    GrassMesh->SetPositions(std::move(vertices));
}

}  // namespace game
