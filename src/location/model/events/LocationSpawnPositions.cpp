#include "location/model/events/LocationSpawnPositions.h"

#include "actors/CharacterModel.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "rules/Rule.h"

namespace game {
namespace {

Vector3 PositionOf(const IEntity& player) { return PartOf<CharacterModel>(&player, "character").Position(); }

const LocationDescription& AreaOf(const IEntity& location) {
    return References::Instance().Locations()[location.Id()];
}

Vector3 PointAt(const LocationDescription& area, float x, float z) {
    return {area.MinBorderX() + area.XRange() * x, 0, area.MinBorderZ() + area.ZRange() * z};
}

Vector3 RandomPoint(const LocationDescription& area) {
    const float x = Random::Shared().Float(0, 1);
    const float z = Random::Shared().Float(0, 1);
    return PointAt(area, x, z);
}

}  // namespace

LocationSpawnPosition::LocationSpawnPosition(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}

GlobalLocationSpawnPosition::GlobalLocationSpawnPosition(const NodePtr& node)
    : LocationSpawnPosition(node), _position(Raw::GetVector3(Raw::GetFloatList(node, "position"))) {}

Vector3 PlayerLocationSpawnPosition::Generate(const IEntity& player, const IEntity&) const {
    return PositionOf(player);
}

RadiusSpawnPosition::RadiusSpawnPosition(const NodePtr& node)
    : LocationSpawnPosition(node), _radius(Raw::GetFloat(node, "radius", 0)) {}

Vector3 NearPlayerSpawnPosition::Generate(const IEntity& player, const IEntity&) const {
    const Vector2 offset = Normalized(Random::Shared().InsideUnitCircle()) * _radius;
    return PositionOf(player) + Vector3(offset.x, 0, offset.y);
}

Vector3 PlayerVisionSpawnPosition::Generate(const IEntity& player, const IEntity& location) const {
    const Vector3 center = PositionOf(player);
    return center + Normalized(RandomPoint(AreaOf(location)) - center) * _radius;
}

Vector3 OutOfPlayerVisionSpawnPosition::Generate(const IEntity& player, const IEntity& location) const {
    const LocationDescription& area = AreaOf(location);
    const Vector3 center = PositionOf(player);
    const Vector3 point = RandomPoint(area);
    if (SqrDistance(center, point) >= _radius * _radius) return point;
    Vector3 inwards = PointAt(area, 0.5f, 0.5f) - center;
    if (inwards == Vector3(0))
        inwards = AngleAxis(Random::Shared().Float(0, 360), {0, 1, 0}) * Vector3(1, 0, 0);
    return center + Normalized(inwards) * _radius;
}

EdgeLocationSpawnPosition::EdgeLocationSpawnPosition(const NodePtr& node)
    : LocationSpawnPosition(node), _border(Raw::GetFloat(node, "border", 0)) {}

Vector3 EdgeLocationSpawnPosition::Generate(const IEntity&, const IEntity& location) const {
    const LocationDescription& area = AreaOf(location);
    const bool maxEdge = Random::Shared().Int(0, 2) == 1;
    const bool alongZ = Random::Shared().Int(0, 2) == 1;
    const float along = Random::Shared().Float(0, 1);
    Vector3 point = PointAt(area, along, along);
    if (alongZ) {
        point.x = maxEdge ? area.MaxBorderX() - _border : area.MinBorderX() + _border;
    } else {
        point.z = maxEdge ? area.MaxBorderZ() - _border : area.MinBorderZ() + _border;
    }
    return point;
}

}  // namespace game
