#include "location/model/events/LocationSpawnPositions.h"

#include "actors/CharacterModel.h"
#include "design/Factory.h"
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

class LocationSpawnPosition : public ILocationSpawnPosition {
 public:
    explicit LocationSpawnPosition(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

class GlobalLocationSpawnPosition : public LocationSpawnPosition {
 public:
    explicit GlobalLocationSpawnPosition(const NodePtr& node)
        : LocationSpawnPosition(node), _position(Raw::GetVector3(Raw::GetFloatList(node, "position"))) {}
    Vector3 Generate(const IEntity&, const IEntity&) const override { return _position; }

 private:
    Vector3 _position;
};

class PlayerLocationSpawnPosition : public LocationSpawnPosition {
 public:
    using LocationSpawnPosition::LocationSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity&) const override { return PositionOf(player); }
};

/// Base of the positions that keep a "radius" to the player.
class RadiusSpawnPosition : public LocationSpawnPosition {
 public:
    explicit RadiusSpawnPosition(const NodePtr& node)
        : LocationSpawnPosition(node), _radius(Raw::GetFloat(node, "radius", 0)) {}

 protected:
    float _radius;
};

/// On the circle around the player, in any direction.
class NearPlayerSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity&) const override {
        const Vector2 offset = Normalized(Random::Shared().InsideUnitCircle()) * _radius;
        return PositionOf(player) + Vector3(offset.x, 0, offset.y);
    }
};

/// On the circle around the player, towards a random point of the playable area.
class PlayerVisionSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override {
        const Vector3 center = PositionOf(player);
        return center + Normalized(RandomPoint(AreaOf(location)) - center) * _radius;
    }
};

/// A random point of the playable area. One inside the circle moves onto it, on the side of the area's
/// centre.
class OutOfPlayerVisionSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override {
        const LocationDescription& area = AreaOf(location);
        const Vector3 center = PositionOf(player);
        const Vector3 point = RandomPoint(area);
        if (SqrDistance(center, point) >= _radius * _radius) return point;
        Vector3 inwards = PointAt(area, 0.5f, 0.5f) - center;
        if (inwards == Vector3(0))
            inwards = AngleAxis(Random::Shared().Float(0, 360), {0, 1, 0}) * Vector3(1, 0, 0);
        return center + Normalized(inwards) * _radius;
    }
};

/// Anywhere along one of the four edges of the playable area, "border" units inside it, but outside the
/// circle.
class EdgeLocationSpawnPosition : public RadiusSpawnPosition {
 public:
    explicit EdgeLocationSpawnPosition(const NodePtr& node)
        : RadiusSpawnPosition(node), _border(Raw::GetFloat(node, "border", 0)) {}
    Vector3 Generate(const IEntity& player, const IEntity& location) const override {
        const LocationDescription& area = AreaOf(location);
        Vector3 point = RandomEdgePoint(area);
        // Not for ever: a small area may lie inside the circle.
        for (int retries = 20; retries > 0 && Distance(point, PositionOf(player)) < _radius; --retries)
            point = RandomEdgePoint(area);
        return point;
    }

 private:
    Vector3 RandomEdgePoint(const LocationDescription& area) const {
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

    float _border;
};

}  // namespace

void RegisterLocationSpawnPositions(FactoryBuilder& factory) {
    factory.AddVariant<ILocationSpawnPosition, GlobalLocationSpawnPosition>("global");
    factory.AddVariant<ILocationSpawnPosition, PlayerLocationSpawnPosition>("player");
    factory.AddVariant<ILocationSpawnPosition, NearPlayerSpawnPosition>("near_player");
    factory.AddVariant<ILocationSpawnPosition, PlayerVisionSpawnPosition>("player_vision");
    factory.AddVariant<ILocationSpawnPosition, OutOfPlayerVisionSpawnPosition>("out_of_player_vision");
    factory.AddVariant<ILocationSpawnPosition, EdgeLocationSpawnPosition>("edge");
}

}  // namespace game
