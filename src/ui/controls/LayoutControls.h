#pragma once

#include "design/Namespace.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/layout/Layout.h"

#include <vector>

namespace game {

/// Switches the layouts of a screen off while something else moves their elements.
class LayoutControl final : public Component {
 public:
    void Read(Fields& fields) override;

    void SetLayoutEnable(bool state);
    /// Sizes and places below the first one are right when this returns.
    void ForceRebuild();

 private:
    std::vector<Handle<Layout>> _layouts;
};

/// Settles the layout of its element once more at the end of each frame in which it appears.
class LayoutForceRebuild final : public Component {
 public:
    void OnEnable() override;
    void StopRoutine() { _rebuild.Stop(); }

 private:
    Routine Rebuild();

    RoutineHandle _rebuild;
};

/// Lets the bar of a list fade away while the list rests.
class ScrollbarFadeout final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    float Speed = 1;  ///< of the opacity a second

 private:
    Handle<ScrollList> _scrollRect;
    Handle<Group> _canvasGroup;
};

}  // namespace game
