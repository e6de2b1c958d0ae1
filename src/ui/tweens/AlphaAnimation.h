#pragma once

#include "platform/ui/Graphic.h"
#include "platform/ui/elements/Group.h"
#include "ui/tweens/TweenAnimation.h"

namespace game {

/// Tweens the alpha of a group or of a list of graphics.
class AlphaAnimation final : public TweenAnimation {
 public:
    void Read(Fields& fields) override;
    void Play() override;
    void PlayInvert();

    float From = 0;
    float To = 0;
    bool TweenGroup = true;  ///< false: tweens ImageList
    Handle<Group> CanvasGroup;
    std::vector<Handle<Graphic>> ImageList;

 private:
    void OnProcessUpdate() override;
    void PinPongReset() override;
    void Reset() override;
    void Apply(float alpha);

    float _from = 0;  // of this pass
    float _to = 0;
};

}  // namespace game
