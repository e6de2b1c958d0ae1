/*
 * Turns design nodes into recipes for a position: a place to walk to, flee to or measure from.
 * Each recipe reads its settings once, in its constructor, and keeps no other state, so Generate
 * works from the player, the location and the owner it is given and may return a new point on each
 * call. Some recipes wrap others, built from child nodes, and adjust their result, so they can be
 * nested to any depth. The function at the end ties each recipe to the type name used in the data.
 */
#include "ai/AiFactory.h"
#include "ai/AiQueries.h"
#include "ai/IPointOfInterest.h"
#include "location/model/LocationDescription.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "rules/Rule.h"

namespace game {

// Drawing the length evenly makes points crowd towards the centre: half of them fall within half
// the radius, which is only a quarter of the disc. The height offset is 0.
Vector3 RandomOffset(float radius) {
    const float angle = Random::Shared().Float(0, 360);
    return FromEuler({0, angle, 0}) * Vector3(0, 0, Random::Shared().Float(0, radius));
}

namespace {

/// Where the ray enters the box around the whole ground. Negative from inside: the entry lies behind it.
float GroundEntryDistance(const LocationDescription& location, const Ray& ray) {
    // The box is centred on the origin and has no height, so rays are expected to run along the
    // ground.
    const Vector3 size = Vector3(location.ChunksCountX(), 0, location.ChunksCountZ()) * location.ChunkScale();
    float distance = 0;
    // A ray that misses the box gives 0, which makes callers end up at the start of their ray.
    return Box::Around(Vector3(0), size).RaycastSigned(ray, distance) ? distance : 0;
}

struct PointOfInterest : IPointOfInterest {
    explicit PointOfInterest(const NodePtr& node) : IPointOfInterest("", node) {}
};

struct OwnerPointOfInterest : PointOfInterest {
    using PointOfInterest::PointOfInterest;
    Vector3 Generate(Player&, LocationModel&, const CharacterModel& owner) const override {
        return owner.Position();
    }
};

class OwnerSavedPointOfInterest : public PointOfInterest {
 public:
    // The key is checked against the known point ids when the node is read; the position itself is
    // looked up anew on each call, so it follows changes to the owner's saved point.
    explicit OwnerSavedPointOfInterest(const NodePtr& node)
        : PointOfInterest(node), _key(Raw::GetId(node, "key", PointIds)) {}
    Vector3 Generate(Player&, LocationModel&, const CharacterModel& owner) const override {
        return owner.Ai().GetPointOfInterest(_key);
    }

 private:
    std::string _key;
};

struct PlayerPointOfInterest : PointOfInterest {
    using PointOfInterest::PointOfInterest;
    Vector3 Generate(Player& player, LocationModel&, const CharacterModel&) const override {
        return player.Character().Position();
    }
};

class SimplePointOfInterest : public PointOfInterest {
 public:
    explicit SimplePointOfInterest(const NodePtr& node)
        : PointOfInterest(node), _point(Raw::GetVector3(Raw::GetFloatList(node, "point"))) {}
    Vector3 Generate(Player&, LocationModel&, const CharacterModel&) const override { return _point; }

 private:
    Vector3 _point;
};

class LocationPointOfInterest : public PointOfInterest {
 public:
    explicit LocationPointOfInterest(const NodePtr& node)
        : PointOfInterest(node), _name(Raw::GetString(node, "name", "")) {}
    Vector3 Generate(Player&, LocationModel& location, const CharacterModel&) const override {
        return location.GetPointOfInterest(_name);
    }

 private:
    std::string _name;
};

/// The rim of the nearest resource object on the owner's side; the origin when none is left.
class ClosestResourcePointOfInterest : public PointOfInterest {
 public:
    explicit ClosestResourcePointOfInterest(const NodePtr& node)
        : PointOfInterest(node), _resources(Raw::GetIdList(node, "resources", "resource_objects")) {}
    Vector3 Generate(Player&, LocationModel& location, const CharacterModel& owner) const override {
        const ResourceObjectModel* resource = FindClosestResource(location, owner.Position(), _resources);
        if (!resource) return Vector3(0);
        const Vector3 offset = resource->Position() - owner.Position();
        // With the owner at x = 0 and a resource of radius 2 at x = 10, the point is x = 8. An
        // owner inside the radius is sent back out: with the resource at x = 1 the length is 1 - 2
        // = -1, and the point x = -1 is again 2 from the centre.
        return owner.Position() + Normalized(offset) * (Length(offset) - resource->Radius());
    }

 private:
    std::vector<std::string> _resources;
};

/// Straight away from a random one of the living enemies; the owner's position when there is none.
class EscapePointOfInterest : public PointOfInterest {
 public:
    explicit EscapePointOfInterest(const NodePtr& node)
        : PointOfInterest(node),
          _enemies(Raw::GetIdList(node, "enemies", "avatars")),
          _safeDistance(Raw::GetFloat(node, "safe_distance", 0)) {}
    Vector3 Generate(Player& player, LocationModel& location, const CharacterModel& owner) const override {
        auto enemies = FindAvatars(player, location, _enemies);
        // The dead are dropped before the draw, so that a corpse is neither fled from nor picked
        // in place of a living enemy.
        std::erase_if(enemies, [](const CharacterModel* enemy) { return enemy->IsDead(); });
        if (enemies.empty()) return owner.Position();
        const CharacterModel& enemy = *Random::Shared().Pick(enemies);
        // Two characters on the same spot give no direction to normalize.
        if (enemy.Position() == owner.Position()) return owner.Position();
        const Ray away{owner.Position(), Normalized(owner.Position() - enemy.Position())};
        // For an owner inside the ground the entry lies behind it and its distance is negative.
        // Negated, it gives a point ahead, as far away as the edge is behind: 5 units to the edge
        // at the owner's back means 5 units forward.
        if (_safeDistance <= 0) return away.At(-GroundEntryDistance(location.Description(), away));
        // Beyond the border the player could not follow, or reach the body, without leaving the location.
        return ClampToPlayableArea(location.Description(), away.At(_safeDistance));
    }

 private:
    std::vector<std::string> _enemies;
    // Zero or less selects the variant that measures by the ground instead of a fixed distance.
    float _safeDistance;
};

/// The edge of the ground in a random direction.
struct RandomEscapePointOfInterest : PointOfInterest {
    using PointOfInterest::PointOfInterest;
    Vector3 Generate(Player&, LocationModel& location, const CharacterModel& owner) const override {
        // From inside the ground the entry distance is negative, so the point lies on the edge
        // opposite to the drawn direction, which is just as random. Directions are whole degrees.
        const Ray ray{owner.Position(), FromEuler({0, Random::Shared().Int(0, 360), 0}) * Vector3(1, 0, 0)};
        return ray.At(GroundEntryDistance(location.Description(), ray));
    }
};

// A point on the line from start to end, past the end. With start at x = 0, end at x = 10 and a
// length of 3 it is x = 13; a length of -3 would stop short, at x = 7.
class LineContinuationPointOfInterest : public PointOfInterest {
 public:
    explicit LineContinuationPointOfInterest(const NodePtr& node)
        : PointOfInterest(node),
          _start(BuildRule<IPointOfInterest>(node, "start_point")),
          _end(BuildRule<IPointOfInterest>(node, "end_point")),
          _continuationLength(Raw::GetFloat(node, "continuation_length", 0)) {}
    Vector3 Generate(Player& player, LocationModel& location, const CharacterModel& owner) const override {
        // Both ends are generated again on each call, so moving or random ends give a new line
        // each time.
        const Vector3 start = _start->Generate(player, location, owner);
        const Vector3 end = _end->Generate(player, location, owner);
        return end + Normalized(end - start) * _continuationLength;
    }

 private:
    std::unique_ptr<const IPointOfInterest> _start, _end;
    float _continuationLength;
};

// Base for recipes that adjust another one. It builds and owns the inner recipe, which can be of
// any registered type, including another wrapper.
class WrappedPointOfInterest : public PointOfInterest {
 public:
    explicit WrappedPointOfInterest(const NodePtr& node)
        : PointOfInterest(node), _wrapped(BuildRule<IPointOfInterest>(node, "point")) {}

 protected:
    std::unique_ptr<const IPointOfInterest> _wrapped;
};

/// Mirrored through the centre of the playable area.
struct LocationMirrorPointOfInterest : WrappedPointOfInterest {
    using WrappedPointOfInterest::WrappedPointOfInterest;
    Vector3 Generate(Player& player, LocationModel& location, const CharacterModel& owner) const override {
        const Vector3 point = _wrapped->Generate(player, location, owner);
        const LocationDescription& area = location.Description();
        // Minimum plus maximum minus the coordinate, with the maximum written as minimum plus
        // range. For an area from -10 to 30 the sum is 20, so x = 25 becomes -5 and the centre,
        // 10, stays where it is. The height is kept.
        return {2 * area.MinBorderX() + area.XRange() - point.x, point.y,
                2 * area.MinBorderZ() + area.ZRange() - point.z};
    }
};

class RandomShiftPointOfInterest : public WrappedPointOfInterest {
 public:
    explicit RandomShiftPointOfInterest(const NodePtr& node)
        : WrappedPointOfInterest(node), _radius(Raw::GetFloat(node, "radius", 0)) {}
    Vector3 Generate(Player& player, LocationModel& location, const CharacterModel& owner) const override {
        const Vector3 point = _wrapped->Generate(player, location, owner);
        // The result is not clamped, so a point near the border may be shifted beyond it.
        return point + RandomOffset(_radius);
    }

 private:
    float _radius;
};

}  // namespace

// The strings are the type names that design nodes use, so renaming one breaks the data that
// refers to it.
void RegisterPointsOfInterest(FactoryBuilder& factory) {
    factory.AddVariant<IPointOfInterest, OwnerPointOfInterest>("owner");
    factory.AddVariant<IPointOfInterest, OwnerSavedPointOfInterest>("owner_saved");
    factory.AddVariant<IPointOfInterest, PlayerPointOfInterest>("player");
    factory.AddVariant<IPointOfInterest, SimplePointOfInterest>("point");
    factory.AddVariant<IPointOfInterest, LocationPointOfInterest>("location");
    factory.AddVariant<IPointOfInterest, ClosestResourcePointOfInterest>("closest_resources");
    factory.AddVariant<IPointOfInterest, EscapePointOfInterest>("escape");
    factory.AddVariant<IPointOfInterest, RandomEscapePointOfInterest>("random_escape");
    factory.AddVariant<IPointOfInterest, LineContinuationPointOfInterest>("line_continuation");
    factory.AddVariant<IPointOfInterest, LocationMirrorPointOfInterest>("location_mirror");
    factory.AddVariant<IPointOfInterest, RandomShiftPointOfInterest>("random_shift");
}

}  // namespace game
