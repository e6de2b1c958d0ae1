/*
 * Builds a set far from the origin, with a stage for the models and a camera, and shows the
 * camera's render texture in the element's Image. The set starts inactive, follows the enabled
 * state of the component and is destroyed with it. Each late frame matches the texture to the
 * element's size on the canvas; Prewarm does this earlier and renders one picture.
 */
#include "platform/ui/elements/ModelPreview.h"

#include "platform/base/Math.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"

#include <cmath>

namespace platform {
namespace {

constexpr float Supersampling = 2;           // render textures have no MSAA
constexpr float FieldOfView = 20;            // narrow, against perspective distortion
constexpr Vector3 StageOrigin(0, -3000, 0);  // outside the view of the scene's cameras
constexpr int MaxIdlePixels = 1'000'000;  // a larger target is not kept for a preview that may never be shown

}  // namespace

void ModelPreview::Read(Fields& fields) {
    fields.Get("height", _height);
    fields.Get("bottom", _bottom);
    fields.Get("tilt", _tilt);
}

void ModelPreview::OnCreate() {
    static int views = 0;
    SceneObject* set = GetWorld().Make("Preview of " + Object()->Name());
    // The places repeat after 100 previews: x is 0, 30 and so on up to 2970, then 0 again.
    set->SetPosition(StageOrigin + Vector3(float(views++ % 100) * 30, 0, 0));  // apart from other previews
    _set = set;
    _stage = GetWorld().Make("Stage", set);

    auto* camera = GetWorld().Make("Camera", set)->Add<Camera>();
    camera->fieldOfView = FieldOfView;
    camera->order = -100;
    camera->background = {0, 0, 0, 0};
    camera->light =
        Camera::LightOverride{{0.5f, -0.8f, -0.9f}, {0.75f, 0.70f, 0.62f, 1}, {0.48f, 0.51f, 0.56f, 1}};
    // The distance at which the view is _height tall: for a height of 2, 1 / tan(10°) is about
    // 5.67 units.
    const float distance = _height / 2 / std::tan(FieldOfView / 2 / DegreesPerRadian);
    camera->far = distance * 2;
    SceneObject* cameraObject = camera->Object();
    cameraObject->SetLocalEuler({_tilt, 180, 0});
    // Steps back from the middle of the view, by default 0.9 above the ground, along the camera's
    // own z axis. That point so stays centred at any tilt. The rotation must be set first, as it
    // is read here.
    cameraObject->SetLocalPosition(Vector3(0, _bottom + _height / 2, 0) -
                                   cameraObject->LocalRotation() * Vector3(0, 0, distance));
    _camera = camera;
    set->SetActive(false);
}

void ModelPreview::OnEnable() { _set->SetActive(true); }
void ModelPreview::OnDisable() { _set->SetActive(false); }
void ModelPreview::OnDestroy() { _set->Destroy(); }

void ModelPreview::OnLateFrame() { ResizeTarget(); }

void ModelPreview::Prewarm() {
    ResizeTarget();
    if (!_camera->target || _set->IsActive()) return;
    _set->SetActive(true);
    _camera->Render();
    _set->SetActive(false);
    // A target of 1000 by 1000 is still kept. After a larger one is dropped, the next ResizeTarget
    // finds none and allocates it again.
    if (_camera->target->Width() * _camera->target->Height() <= MaxIdlePixels) return;
    _camera->target = nullptr;
    Object()->Find<Image>()->SetTexture(nullptr);
}

void ModelPreview::ResizeTarget() {
    const auto* rect = Object()->Find<RectTransform>();
    const auto* canvas = Object()->FindAbove<Canvas>();
    auto* image = Object()->Find<Image>();
    if (!rect || !canvas || !image) return;
    // An element of 100 by 80 at a scale factor of 1.5 gets 300 by 240 pixels. Rounding to whole
    // pixels lets the comparison below be exact, and the minimum of 1 covers a collapsed element.
    const Vector2 size =
        glm::max(glm::round(rect->Size() * canvas->ScaleFactor() * Supersampling), Vector2(1, 1));
    const RenderTexturePtr& current = _camera->target;
    if (current && Vector2(current->Width(), current->Height()) == size) return;
    _camera->target = std::make_shared<RenderTexture>(int(size.x), int(size.y));
    image->SetTexture(_camera->target);
}

}  // namespace platform
