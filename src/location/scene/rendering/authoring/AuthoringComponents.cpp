#include "location/scene/rendering/authoring/AuthoringComponents.h"

#include "platform/physics/colliders/MeshCollider.h"
#include "platform/scene/Fields.h"

namespace game {
namespace {

void ReadVector(Fields& fields, const char* key, Vector2Int& member) {
    Vector2 value(member.x, member.y);
    fields.Get(key, value);
    member = {TruncateToInt(value.x), TruncateToInt(value.y)};
}

}  // namespace

void MobileTerrain::Read(Fields& fields) {
    fields.Get("maskCollider", MaskCollider);
    fields.Get("clusters", Clusters);
    fields.Get("showClusters", ShowClusters);
    fields.Get("clusterSize", ClusterSize);
    ReadVector(fields, "worldSize", WorldSize);
    ReadVector(fields, "worldOffset", WorldOffset);
    fields.Get("grass", Grass);
}

}  // namespace game
