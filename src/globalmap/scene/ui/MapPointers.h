#pragma once

#include "app/pools/PoolItemController.h"
#include "ui/follow/FollowPointers.h"

namespace platform {
class Button;
class Sprite;
}  // namespace platform

namespace game {

class CameraDrag;
class MapLabelsController;
struct GlobalMapUiContainer;

/// What the map adds to an edge pointer: a tap area and an icon that stays upright while the arrow turns.
struct MapPointerContainer {
    void Read(Fields& fields);

    Handle<platform::Button> Button;
    Handle<Image> Icon;
    Handle<SceneObject> IconTransform;
};

/// An edge arrow towards a 3D target; a tap moves the camera there.
class MapFollowPointer final : public FollowPointer {
 public:
    void Read(Fields& fields) override;
    void Init(Canvas& canvas, Camera& targetCamera) override;
    void Setup(CameraDrag* cameraDrag);
    void ActivateIcons(bool state) override;
    void Dispose() override;

    MapPointerContainer Container;

 private:
    void OnFocusButtonClick();
    void OnUpdatePosition() override;

    Handle<CameraDrag> _cameraDrag;
};

/// The same for a target in the canvas plane; it moves the camera itself. The shipped map has none.
class MapFollowUiPointer final : public FollowUiPointer {
 public:
    void Read(Fields& fields) override;
    void Init(Canvas& canvas) override;
    void Setup(SceneObject* cameraTransform, CameraDrag* cameraDrag);
    void ActivateIcons(bool state) override;
    void Dispose() override;

    MapPointerContainer Container;

 private:
    void OnFocusButtonClick();
    void OnLateUpdate() override;
    void OnUpdatePosition() override;

    bool _focus = false;
    Handle<SceneObject> _cameraTransform;
    Handle<CameraDrag> _cameraDrag;
};

/// A pooled MapFollowPointer.
class CachedPointerController final : public PoolItemController {
 public:
    static constexpr std::string_view PoolKey = "event_pointer";

    void Read(Fields& fields) override;
    void Init(GameManager& manager, Canvas& canvas, Camera& camera);
    void Setup(CameraDrag* cameraDrag) { Pointer->Setup(cameraDrag); }
    void Follow(SceneObject& target, bool hideIfVisible);
    void Stop() { Pointer->Stop(); }
    void Prepare() override;
    void Dispose() override;

    Handle<SceneObject> PointerGo;
    Handle<MapFollowPointer> Pointer;
};

struct MapPointersContainer {
    Handle<RectTransform> Bounds;  ///< the border of the event arrows
    Handle<MapFollowPointer> HomePointer;
    std::vector<Handle<SceneObject>> Obstacles;  ///< what no arrow may cover, besides the places on the map
    Handle<MapLabelsController> Labels;          ///< know the places
};

/// The edge arrows of the map: one for home, and one for each event point that asks. Arrows that would
/// overlap are moved apart along the border, and off the player's marker and the places on the map.
class MapPointersController final : public ControllerBase {
 public:
    static constexpr int FrameOrder = EdgePointer::FrameOrder + 1;

    void OnLateFrame() override;
    void Read(Fields& fields) override;
    void Init(GameManager& manager, const GlobalMapUiContainer& uiContainer);
    void Dispose() override { Container.HomePointer->Dispose(); }

    /// The caller disposes the arrow. Null without its pool.
    CachedPointerController* FollowEvent(SceneObject& target, const Sprite* icon);

    MapPointersContainer Container;

 private:
    void KeepClear(const std::vector<MapFollowPointer*>& pointers) const;

    GameManager* _manager = nullptr;
    const GlobalMapUiContainer* _ui = nullptr;
    std::vector<Handle<MapFollowPointer>> _pointers;  // home's and the pooled ones, shown or not
};

}  // namespace game
