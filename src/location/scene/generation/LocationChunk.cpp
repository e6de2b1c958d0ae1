#include "location/scene/generation/LocationChunk.h"

#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/scene/MeshRenderer.h"

namespace game {

MeshRenderer& LocationChunk::ResourcesChunk(const std::string& kind, std::string_view layer) {
    Handle<MeshRenderer>& batch = ResourcesChunks[kind];
    if (!batch) batch = ProceduralHelper::CreateEmptyObject(*Obj, nullptr, kind, layer).Find<MeshRenderer>();
    return *batch;
}

void LocationChunk::CombineResourceChunk(std::string_view kind) const {
    const auto batch = ResourcesChunks.find(kind);
    if (batch != ResourcesChunks.end()) CombineMeshes(*batch->second->Object(), false);
}

}  // namespace game
