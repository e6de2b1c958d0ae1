#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/PointerEvents.h"

#include <chrono>

namespace game {

/// A turntable for a model shown in the UI. Dragging across the element turns the model; released, it spins
/// down and eases back to its rest orientation.
class HeroRotation final : public Component, public PressHandler {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override;

    /// The pointer is within a few pixels of where it was pressed.
    bool distanceTest() const;
    /// Seconds since 1970-01-01 UTC.
    static double ConvertToUnixTimestamp(std::chrono::system_clock::time_point date);

    /// What is turned; by default the stage of the ModelPreview on this element.
    Handle<SceneObject> Root;
    float Speed = 0.5f;  ///< degrees per pixel
    /// A press of at most 0.15 s, however far the pointer moved.
    Event<> OnClickModel;

 private:
    SceneObject* Turntable() const;

    Vector2 _previousPosition{0, 0}, _pressPosition{0, 0};
    float _spin = 0;  // degrees per frame
    bool _isDragging = false;
    double _pressTime = 0;
};

}  // namespace game
