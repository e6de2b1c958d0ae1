/*
 * Reads the settings of authored grass and offers a debugging key that logs a tween's curve as
 * text.
 */
#include "location/scene/rendering/authoring/AuthoringComponents.h"

#include "platform/base/Log.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/input/Input.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "ui/tweens/TweenAnimation.h"

namespace game {
namespace {

// Goes through a float vector and cuts off the fractions, so 7.9 becomes 7. The vector starts with
// the member's present value, which therefore stays if Get writes nothing.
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

void DebugCurveKeys::OnFrame() {
    static const Scancode key = FindScancode("C").value();
    const Input* input = GetWorld().Single<Pointers>().GetInput();
    const bool down = input && input->IsKeyDown(key);
    // The exchange stores the new state and returns the old one, so this is true for the single
    // frame in which the key goes from down to up. Holding the key logs nothing.
    const bool released = std::exchange(_wasDown, down) && !down;
    if (!released) return;
    if (const auto* tween = Object()->Find<TweenAnimation>()) Log(Describe(tween->Curve));
}

std::string DebugCurveKeys::Describe(const Curve& curve) {
    const auto number = [](float value) { return FormatTrimmed(value, 3) + "f"; };
    std::string text;
    for (const Curve::Key& key : curve.Keys()) {
        // The separator goes before each key but the first, so the text has no trailing comma and
        // a curve without keys gives an empty string.
        if (!text.empty()) text += ",\n";
        text += "new Keyframe(" + number(key.time) + ", " + number(key.value) + ", " + number(key.slopeIn) +
                ", " + number(key.slopeOut) + ")";
    }
    return text;
}

}  // namespace game
