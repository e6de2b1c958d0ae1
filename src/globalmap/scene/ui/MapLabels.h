#pragma once

#include "globalmap/scene/ui/MapPointers.h"

namespace platform {
class Group;
}

namespace game {

/// A name plate or button that belongs to a point of the map. A follower on the same object places it over
/// the point in each frame; MapLabelsController then moves it to a clear spot nearby, or fades it out.
class MapLabel final : public Component {
 public:
    void Read(Fields& fields) override;
    /// `shift` is in canvas units; nullopt where there is no room.
    void Place(std::optional<Vector2> shift, const Camera& camera);
    /// Where `Landmark` lies now, before the label is moved. Nothing for a hidden label or one without.
    std::optional<Rect> LandmarkIn(const SceneObject& canvas) const;
    /// For the time in which the plate is inactive.
    void Reset() { _wasPlaced = false; }

    Handle<RectTransform> Plate;
    /// What the label names, relative to its object; all labels keep clear of it.
    Rect Landmark;
    /// A button takes its spot before all names.
    bool IsButton = false;
    /// Optional: the collider over the plate, with a parent at the point that the label follows.
    Handle<SceneObject> TapArea;

 private:
    void MoveTapArea(const Camera& camera);

    Handle<Group> _group;
    Vector2 _shift{0, 0};
    bool _wasPlaced = false;
};

/// Keeps the labels below it clear of panels, markers, landmarks and each other. Its own rectangle is the
/// screen.
class MapLabelsController final : public Component {
 public:
    static constexpr int FrameOrder = MapPointersController::FrameOrder + 1;

    void Read(Fields& fields) override;
    void OnStart() override;
    void OnLateFrame() override;

    /// What the visible labels name, for those that must not cover it either.
    std::vector<Rect> Landmarks(const SceneObject& canvas) const;

 private:
    Handle<Camera> _camera;
    std::vector<Handle<SceneObject>> _obstacles;  // whatever is drawn below these
    std::vector<MapLabel*> _labels;
};

}  // namespace game
