/*
 * Models one stretch of a trip as a distance, a speed and a start time from which the end time
 * follows. Saving keeps no times, so the loading constructor takes the start from its caller and
 * derives the end again.
 */
#include "globalmap/model/RoadPart.h"

#include "design/RawNodeExtension.h"
#include "platform/base/random/Random.h"

namespace game {

// With distance 100, speed 4 and start 1000, the part ends at 1000 + 100 / 4 = 1025.
RoadPart::RoadPart(float distance, float speed, bool isRide, double tsStart)
    : Distanse(distance), Speed(speed), IsRide(isRide), TsStart(tsStart), TsEnd(tsStart + distance / speed) {}

RoadPart::RoadPart(const NodePtr& save, double tsStart)
    : RoadPart(Raw::GetFloat(save, "distance", 0), Raw::GetFloat(save, "speed", 0),
               Raw::GetBool(save, "is_ride", false), tsStart) {}

NodePtr RoadPart::Serialize() const {
    const NodePtr node = JsonNode::Make(3);
    node->Set("distance", Distanse);
    node->Set("speed", Speed);
    node->Set("is_ride", IsRide);
    return node;
}

// Draws from 0 to 50 give +1, higher ones -1.
float RandomRoadSign() { return Random::Shared().Int(0, 100) < 51 ? 1.0f : -1.0f; }

}  // namespace game
