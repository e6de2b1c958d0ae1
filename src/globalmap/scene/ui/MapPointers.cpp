/*
 * Points the player to places beyond the view with arrows at the screen border, and moves the
 * camera to a place when its arrow is tapped. Home's arrow belongs to the scene and event arrows
 * come from a pool, but both go into one list. In each late frame the controller takes the visible
 * arrows from it, spreads them along the border, and then shifts those that still cover something.
 * It has to run after the arrows have been placed for the frame, as it corrects their positions.
 * FollowEvent needs Init first, which stores the manager and the UI container.
 */
#include "globalmap/scene/ui/MapPointers.h"

#include "app/GameManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/ui/BorderSpread.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/MapLabels.h"
#include "platform/base/Math.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "ui/follow/LabelPlacement.h"

#include <algorithm>
#include <iterator>

namespace game {

void MapPointerContainer::Read(Fields& fields) {
    fields.Need("button", Button);
    fields.Need("icon", Icon);
    fields.Need("iconTransform", IconTransform);
}

void MapFollowPointer::Read(Fields& fields) {
    FollowPointer::Read(fields);
    Container.Read(fields);
}

// Pairs with Dispose, which drops the click subscription. A pooled arrow goes through this again
// each time FollowEvent takes it.
void MapFollowPointer::Init(Canvas& canvas, Camera& targetCamera) {
    FollowPointer::Init(canvas, targetCamera);
    _subscriptions.Add<&MapFollowPointer::OnFocusButtonClick>(Container.Button->Clicked, this);
}

void MapFollowPointer::Setup(CameraDrag* cameraDrag) { _cameraDrag = cameraDrag; }

void MapFollowPointer::OnFocusButtonClick() {
    // The position is read at the tap, so a target that has moved is focused where it is now.
    // Without a camera drag the tap does nothing.
    if (_cameraDrag) _cameraDrag->Focus(_target->Position());
}

void MapFollowPointer::ActivateIcons(bool state) {
    FollowPointer::ActivateIcons(state);
    Container.Icon->SetEnabled(state);
}

void MapFollowPointer::OnUpdatePosition() { Container.IconTransform->SetRotation(NoRotation); }

void MapFollowPointer::Dispose() {
    _subscriptions.Clear();
    FollowPointer::Dispose();
}

void MapFollowUiPointer::Read(Fields& fields) {
    FollowUiPointer::Read(fields);
    Container.Read(fields);
}

void MapFollowUiPointer::Init(Canvas& canvas) {
    FollowUiPointer::Init(canvas);
    _subscriptions.Add<&MapFollowUiPointer::OnFocusButtonClick>(Container.Button->Clicked, this);
}

void MapFollowUiPointer::Setup(SceneObject* cameraTransform, CameraDrag* cameraDrag) {
    _cameraTransform = cameraTransform;
    _cameraDrag = cameraDrag;
}

void MapFollowUiPointer::OnFocusButtonClick() {
    if (!_cameraTransform) return;
    // Dragging is off during the flight so that two movers do not pull at the camera; OnLateUpdate
    // turns it on again at the goal.
    if (_cameraDrag) _cameraDrag->SetEnable(false);
    _focus = true;
}

void MapFollowUiPointer::OnLateUpdate() {
    if (!_focus) return;
    const Vector3 from = _cameraTransform->Position();
    // The camera keeps its height and moves only in x and z: from (0, 10, 0) to a target at (3, 2,
    // 4) the goal is (3, 10, 4), a way of 5. The goal is worked out anew in each frame, so a
    // moving target is followed.
    const Vector3 goal(_target->Position().x, from.y, _target->Position().z);
    const Vector3 position =
        MoveTowards(from, goal, static_cast<float>(Time().delta) * CameraDrag::FocusSpeed);
    _cameraTransform->SetPosition(position);
    // The flight ends on exact equality, so MoveTowards must return the goal itself once it is
    // within one step.
    if (position != goal) return;
    if (_cameraDrag) _cameraDrag->SetEnable(true);
    _focus = false;
}

void MapFollowUiPointer::ActivateIcons(bool state) {
    FollowUiPointer::ActivateIcons(state);
    Container.Icon->SetEnabled(state);
}

void MapFollowUiPointer::OnUpdatePosition() { Container.IconTransform->SetRotation(NoRotation); }

void MapFollowUiPointer::Dispose() {
    _subscriptions.Clear();
    FollowUiPointer::Dispose();
}

void CachedPointerController::Read(Fields& fields) {
    fields.Need("pointerGo", PointerGo);
    fields.Need("pointer", Pointer);
}

void CachedPointerController::Init(GameManager& manager, Canvas& canvas, Camera& camera) {
    InnerInit(manager);
    Pointer->Init(canvas, camera);
}

void CachedPointerController::Follow(SceneObject& target, bool hideIfVisible) {
    PointerGo->SetActive(true);
    Pointer->Follow(&target, hideIfVisible);
}

// Follow makes the object active again, so an arrow that has been prepared but has no target stays
// hidden.
void CachedPointerController::Prepare() {
    PoolItemController::Prepare();
    PointerGo->SetActive(false);
}

void CachedPointerController::Dispose() {
    Pointer->Dispose();
    PoolItemController::Dispose();
}

void MapPointersController::Read(Fields& fields) {
    fields.Need("bounds", Container.Bounds);
    fields.Need("homePointer", Container.HomePointer);
    fields.Need("obstacles", Container.Obstacles);
    fields.Need("labels", Container.Labels);
}

void MapPointersController::Init(GameManager& manager, const GlobalMapUiContainer& uiContainer) {
    _manager = &manager;
    _ui = &uiContainer;
    Container.HomePointer->Init(*_ui->UiPointsCanvas, *_ui->MapCamera);
    Container.HomePointer->Setup(_ui->MapCameraDrag.Get());
    // The list starts over with home's arrow alone; event arrows join it in FollowEvent.
    _pointers = {Container.HomePointer};
}

void MapPointersController::OnLateFrame() {
    constexpr float Spacing = 104;
    std::vector<MapFollowPointer*> shown;
    std::vector<Vector2> points;
    const SceneObject& bounds = *Container.Bounds->Object();
    for (const auto& pointer : _pointers) {
        // Single entries are not taken out of the list, so empty handles and arrows with their
        // icon off are skipped here and take up no room.
        if (!pointer || !pointer->PointerIcon->IsEnabled()) continue;
        shown.push_back(pointer.Get());
        // Goes into the local space of the bounds, the same space as the border rectangle. The
        // index in `points` has to match the one in `shown` for the way back.
        points.emplace_back(bounds.ToLocal(pointer->RootTransform->Object()->Position()));
    }
    if (shown.empty()) return;
    if (shown.size() > 1) SpreadAlongBorder(points, Container.Bounds->LocalRect(), Spacing);
    for (size_t i = 0; i < shown.size(); ++i)
        shown[i]->RootTransform->Object()->SetPosition(bounds.ToWorld({points[i], 0}));
    KeepClear(shown);
}

/// After a pan, the player's marker or a place may stand at the border too.
void MapPointersController::KeepClear(const std::vector<MapFollowPointer*>& pointers) const {
    constexpr Vector2 Reach{180, 150};  // past a place; the search takes longer the farther it may go
    const SceneObject& canvas = *Object();
    std::vector<Rect> obstacles = VisibleBounds(Container.Obstacles, canvas);
    std::ranges::copy(Container.Labels->Landmarks(canvas), std::back_inserter(obstacles));
    for (const MapFollowPointer* pointer : pointers) {
        const Rect arrow = BoundsIn(canvas, *pointer->PointerTransform);
        // Rectangles that only touch do not count: with an arrow from x = 0 to 50, an obstacle
        // that starts at 50 is clear, and one at 49 covers it if they also overlap in y.
        const auto isCovered = [&](const Rect& it) {
            return it.x < arrow.x + arrow.width && arrow.x < it.x + it.width &&
                   it.y < arrow.y + arrow.height && arrow.y < it.y + it.height;
        };
        if (std::ranges::none_of(obstacles, isCovered)) continue;
        std::vector<Rect> others = obstacles;
        for (const MapFollowPointer* it : pointers) {
            // Measured anew for each arrow, so one that was shifted earlier in this loop counts at
            // its new spot.
            if (it != pointer) others.push_back(BoundsIn(canvas, *it->PointerTransform));
        }
        const auto shift = PlaceLabels({&arrow, 1}, std::move(others), LabelArea(canvas), Reach).front();
        SceneObject& root = *pointer->RootTransform->Object();
        // The shift is in canvas units, so it is added in canvas space and not to the world
        // position. Where no room was found, the arrow stays on the border.
        if (shift) root.SetPosition(canvas.ToWorld(canvas.ToLocal(root.Position()) + Vector3(*shift, 0)));
    }
}

CachedPointerController* MapPointersController::FollowEvent(SceneObject& target, const Sprite* icon) {
    auto* arrow = _manager->CacheManager->Take<CachedPointerController>(CacheType::Object,
                                                                        CachedPointerController::PoolKey);
    if (!arrow) return nullptr;
    arrow->Pointer->BorderRect = Container.Bounds;
    arrow->Init(*_manager, *_ui->UiPointsCanvas, *_ui->MapCamera);
    arrow->Setup(_ui->MapCameraDrag.Get());
    arrow->Pointer->Container.Icon->SetSprite(icon);
    arrow->Follow(target, true);
    // A reused arrow may already be in the list. A second entry would make the spreading treat it
    // as two arrows at the same point.
    if (!std::ranges::count(_pointers, arrow->Pointer)) _pointers.push_back(arrow->Pointer);
    return arrow;
}

}  // namespace game
