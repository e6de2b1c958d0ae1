#pragma once

#include "design/Model.h"

namespace game {

/// One stretch of a trip on the global map, travelled at constant speed.
class RoadPart : public ISerializableNode {
 public:
    RoadPart(float distance, float speed, bool isRide, double tsStart);
    /// Times are not saved: each part starts where the previous one ends.
    RoadPart(const NodePtr& save, double tsStart);

    NodePtr Serialize() const override;

    float Distanse;  ///< distance in map units
    float Speed;     ///< map units per second
    bool IsRide;
    double TsStart;
    double TsEnd;
};

/// +1 or -1 at random. The map scene bends a drawn road to one side or the other with it.
float RandomRoadSign();

}  // namespace game
