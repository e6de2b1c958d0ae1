/*
 * Turns a line of positions into a road that is read by a number from 0 to 1, the share of its
 * length. The constructor gives each segment its slice of that range, and GetNextPosition moves
 * along the segments from the current one.
 */
#include "globalmap/scene/roads/GlobalMapRoad.h"

#include "platform/base/Math.h"

namespace game {

RoadSegment::RoadSegment(Vector3 startPoint, Vector3 endPoint)
    : _startPoint(startPoint),
      _endPoint(endPoint),
      _direction(Normalized(endPoint - startPoint)),
      _distance(Length(endPoint - startPoint)) {}

void RoadSegment::SetNormalized(float startNormalized, float endNormalized) {
    _startNormalized = startNormalized;
    _endNormalized = endNormalized;
    // Two samples that were moved onto the border may coincide.
    _rate = endNormalized > startNormalized ? _distance / (endNormalized - startNormalized) : 0;
}

bool RoadSegment::Contains(float normalizedPosition) const {
    return _startNormalized <= normalizedPosition && normalizedPosition <= _endNormalized;
}

Vector3 RoadSegment::GetPosition(float normalizedPosition) const {
    return _startPoint + _direction * ((normalizedPosition - _startNormalized) * _rate);
}

GlobalMapRoad::GlobalMapRoad(const std::vector<Vector3>& positions, Vector3 destination)
    : _destination(destination) {
    for (size_t i = 1; i < positions.size(); ++i) {
        _distance += _segments.emplace_back(positions[i - 1], positions[i]).Distance();
    }
    // Lengths 3 and 1 give the ranges 0 to 0.75 and 0.75 to 1. Position 0.5 then lies 0.5 * (3 /
    // 0.75) = 2 along the first segment. The last end is set to exactly 1, so rounding cannot
    // leave the road's end uncovered.
    float start = 0;
    RoadSegment* previous = nullptr;
    for (RoadSegment& segment : _segments) {
        const float end = &segment == &_segments.back() ? 1 : start + segment.Distance() / _distance;
        segment.SetNormalized(start, end);
        segment.PrevSegment = previous;
        if (previous) previous->NextSegment = &segment;
        previous = &segment;
        start = end;
    }
    if (!_segments.empty()) _current = &_segments.front();
}

void GlobalMapRoad::SetCurrentSegment(float normalizedPosition) {
    for (const RoadSegment& segment : _segments) {
        // On a shared border the later segment wins; outside 0 to 1 the current one stays.
        if (segment.Contains(normalizedPosition)) _current = &segment;
    }
}

// Searches forward only, so going back needs SetCurrentSegment first. A road without segments
// gives the destination.
Vector3 GlobalMapRoad::GetNextPosition(float normalizedPosition) {
    if (!_current) return _destination;
    while (!_current->Contains(normalizedPosition)) {
        if (!_current->NextSegment) return _current->GetLastPosition();
        _current = _current->NextSegment;
    }
    return _current->GetPosition(normalizedPosition);
}

}  // namespace game
