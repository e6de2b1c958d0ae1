#pragma once

#include "design/Model.h"
#include "platform/base/Vector.h"

#include <memory>
#include <string>

namespace game {

class IEntity;

/// Where a location event places a character that it spawns. Each call draws a fresh point.
class ILocationSpawnPosition : public ITyped {
 public:
    using Creation = std::unique_ptr<ILocationSpawnPosition>(const NodePtr& node);

    virtual Vector3 Generate(const IEntity& player, const IEntity& location) const = 0;
};

class LocationSpawnPosition : public ILocationSpawnPosition {
 public:
    explicit LocationSpawnPosition(const NodePtr& node);
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

class GlobalLocationSpawnPosition : public LocationSpawnPosition {
 public:
    explicit GlobalLocationSpawnPosition(const NodePtr& node);
    Vector3 Generate(const IEntity&, const IEntity&) const override { return _position; }

 private:
    Vector3 _position;
};

class PlayerLocationSpawnPosition : public LocationSpawnPosition {
 public:
    using LocationSpawnPosition::LocationSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override;
};

/// Base of the positions that keep a "radius" to the player.
class RadiusSpawnPosition : public LocationSpawnPosition {
 public:
    explicit RadiusSpawnPosition(const NodePtr& node);

 protected:
    float _radius;
};

/// On the circle around the player, in any direction.
class NearPlayerSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override;
};

/// On the circle around the player, towards a random point of the playable area.
class PlayerVisionSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override;
};

/// A random point of the playable area. One inside the circle moves onto it, on the side of the area's
/// centre.
class OutOfPlayerVisionSpawnPosition : public RadiusSpawnPosition {
 public:
    using RadiusSpawnPosition::RadiusSpawnPosition;
    Vector3 Generate(const IEntity& player, const IEntity& location) const override;
};

/// Anywhere along one of the four edges of the playable area, "border" units inside it.
class EdgeLocationSpawnPosition : public LocationSpawnPosition {
 public:
    explicit EdgeLocationSpawnPosition(const NodePtr& node);
    Vector3 Generate(const IEntity& player, const IEntity& location) const override;

 private:
    float _border;
};

}  // namespace game
