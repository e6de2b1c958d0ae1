#pragma once

#include "design/Namespace.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/layout/Layout.h"

#include <vector>

namespace game {

/// Disables a screen's layouts while something else animates their elements.
class LayoutControl final : public Component {
 public:
    void Read(Fields& fields) override;

    void SetLayoutEnable(bool state);
    /// Rebuilds the first layout's subtree immediately.
    void ForceRebuild();

 private:
    std::vector<Handle<Layout>> _layouts;
};

/// Rebuilds its element's layout at the end of each frame in which it is enabled.
class LayoutForceRebuild final : public Component {
 public:
    void OnEnable() override;
    void StopRoutine() { _rebuild.Stop(); }

 private:
    Routine Rebuild();

    RoutineHandle _rebuild;
};

/// Fades a list's scrollbar out while the list is not moving.
class ScrollbarFadeout final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    float Speed = 1;  ///< alpha per second

 private:
    Handle<ScrollList> _scrollRect;
    Handle<Group> _canvasGroup;
};

}  // namespace game
