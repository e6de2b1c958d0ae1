#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <vector>

namespace game {

/// A straight piece of a GlobalMapRoad. Normalized positions are fractions of the whole road's length.
class RoadSegment {
 public:
    RoadSegment(Vector3 startPoint, Vector3 endPoint);

    void SetNormalized(float startNormalized, float endNormalized);
    bool Contains(float normalizedPosition) const;
    Vector3 GetPosition(float normalizedPosition) const;
    Vector3 GetLastPosition() const { return _endPoint; }
    float Distance() const { return _distance; }

    /// Null at the ends of the road.
    const RoadSegment *PrevSegment = nullptr, *NextSegment = nullptr;

 private:
    Vector3 _startPoint, _endPoint, _direction;
    float _distance;
    float _startNormalized = 0, _endNormalized = 0;
    float _rate = 0;  // length per fraction
};

/// A polyline parametrised by arc length, for a marker that only moves forward.
class GlobalMapRoad {
 public:
    GlobalMapRoad() = default;
    // Move-only: the segments point at one another.
    GlobalMapRoad(GlobalMapRoad&&) = default;
    GlobalMapRoad& operator=(GlobalMapRoad&&) = default;
    /// Fewer than two points give no segment: every position is then `destination`.
    GlobalMapRoad(const std::vector<Vector3>& positions, Vector3 destination);

    float Distance() const { return _distance; }
    /// At a boundary the later segment wins. Outside 0..1 nothing changes.
    void SetCurrentSegment(float normalizedPosition);
    /// Searches forward from the current segment; a fraction behind it, or past 1, gives the last point.
    Vector3 GetNextPosition(float normalizedPosition);

 private:
    std::vector<RoadSegment> _segments;
    const RoadSegment* _current = nullptr;
    float _distance = 0;
    Vector3 _destination{0, 0, 0};
};

}  // namespace game
