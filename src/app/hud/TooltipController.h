#pragma once

#include "platform/ui/elements/Group.h"
#include "ui/ControllerBase.h"

#include <string>

namespace platform {
class Label;
class RectTransform;
}  // namespace platform

namespace game {

struct TooltipParams {
    Vector3 Position{0, 0, 0};  ///< world position, such as that of a cell
    Vector3 Offset{0, 0, 0};    ///< canvas units
    std::string Caption;
    std::string Text;
};

/// The one tooltip of a scene's UI. It stands on the given point and stays inside the screen. Template:
/// "hud/Tooltip", a canvas of its own above the dialogs.
class TooltipController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init() { Hide(); }

    void Show(Vector3 position, Vector3 offset, const std::string& caption, const std::string& text);
    void Show(const TooltipParams& param) { Show(param.Position, param.Offset, param.Caption, param.Text); }
    void Hide();
    /// For the end of a touch: hides it when there was time to read it, or with the next touch.
    void HideOnceRead();
    /// Shows it where it is, resized to the texts.
    void SetText(const std::string& caption, const std::string& text);

 private:
    Routine WaitForReader();

    double _shownAt = 0;  // game time
    RoutineHandle _hiding;
    Handle<RectTransform> _rect;  // a child of the canvas, with its pivot at the bottom centre
    Handle<Group> CanvasGroup;
    Handle<Label> CaptionLabel;
    Handle<Label> TextLabel;
};

}  // namespace game
