#include "location/scene/MinimapIconController.h"

#include "platform/scene/Fields.h"

namespace game {

void MinimapIconController::Read(Fields& fields) {
    fields.Get("autoInit", _autoInit);
    fields.Get("autoUpdate", _autoUpdate);
    fields.Get("fixedAngle", _fixedAngle);
    fields.Get("angle", _angle);
    fields.Get("scale", _scale);
    fields.Choice("depthLayer", _depthLayer,
                  {"tombstone", "enemy", "player", "corpse", "workbench", "wall", "foundation", "resources"});
    fields.Get("addDepth", _addDepth);
}

void MinimapIconController::OnStart() {
    if (_autoInit) Init();
}

void MinimapIconController::Init() {
    SceneObject& icon = *Object();
    if (_scale != 0) icon.SetLocalScale(Vector3(_scale));
    const float depth = static_cast<float>(_depthLayer) + _addDepth;
    icon.SetLocalPosition({icon.LocalPosition().x, -depth, icon.LocalPosition().z});
    if (_fixedAngle) icon.SetEuler({0, _angle, 0});
    _inited = true;
}

void MinimapIconController::OnLateFrame() {
    if (!_inited) return;
    if (_autoUpdate && _fixedAngle) {
        Object()->SetEuler({0, _angle, 0});
    } else {
        Destroy();
    }
}

}  // namespace game
