/*
 * Sets a minimap icon up once, at start or when other code calls `Init`, and settles in the late
 * frame whether the component stays. `_inited` holds the late frame back until then, so an icon
 * waiting for a manual `Init` is neither turned nor removed.
 */
#include "location/scene/MinimapIconController.h"

#include "platform/scene/Fields.h"

namespace game {

void MinimapIconController::Read(Fields& fields) {
    fields.Get("autoInit", AutoInit);
    fields.Get("autoUpdate", AutoUpdate);
    fields.Get("fixedAngle", FixedAngle);
    fields.Get("angle", Angle);
    fields.Get("scale", Scale);
    fields.Choice("depthLayer", DepthLayer,
                  {"tombstone", "enemy", "player", "corpse", "workbench", "wall", "foundation", "resources"});
    fields.Get("addDepth", AddDepth);
}

void MinimapIconController::OnStart() {
    if (AutoInit) Init();
}

void MinimapIconController::Init() {
    SceneObject& icon = *Object();
    if (Scale != 0) icon.SetLocalScale(Vector3(Scale));
    // The enum's order is the depth: Enemy is 1, so with an AddDepth of 0.5 the icon lies at y =
    // -1.5.
    const float depth = static_cast<float>(DepthLayer) + AddDepth;
    icon.SetLocalPosition({icon.LocalPosition().x, -depth, icon.LocalPosition().z});
    if (FixedAngle) icon.SetEuler({0, Angle, 0});
    _inited = true;
}

void MinimapIconController::OnLateFrame() {
    if (!_inited) return;
    if (AutoUpdate && FixedAngle) {
        Object()->SetEuler({0, Angle, 0});
    } else {
        Destroy();
    }
}

}  // namespace game
