#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/RectTransform.h"

namespace platform {

/// Replaces the placement of its element's RectTransform while the window is taller than wide. It has the
/// same template fields; what it omits stays as in the RectTransform.
class PortraitRect final : public Component {
 public:
    static constexpr int FrameOrder = RectTransform::FrameOrder;

    void Read(Fields& fields) override;
    void OnEnable() override { Apply(); }
    void OnFrame() override { Apply(); }  // the window may be resized

 private:
    void Apply();

    RectPlacement _landscape, _portrait;
    bool _isPortrait = false;
};

}  // namespace platform
