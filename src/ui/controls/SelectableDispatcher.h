#pragma once

#include "platform/ui/elements/ClipPlayer.h"
#include "ui/controls/ButtonControl.h"

#include <string>

namespace game {

/// Base of the components that react to a click of the selectable on their object.
class SelectableDispatcher : public Component {
 public:
    void OnCreate() override;

 protected:
    virtual void OnClick() = 0;
};

class SelectableAnimation final : public SelectableDispatcher {
 public:
    void Read(Fields& fields) override;

    ClipPlayer* Animation() const { return _animation.Get(); }
    const std::string& ClipName() const { return _clipName; }

 private:
    void OnClick() override;

    Handle<ClipPlayer> _animation;
    std::string _clipName;
};

class SelectableEvent final : public SelectableDispatcher {
 public:
    void Read(Fields& fields) override;

 private:
    void OnClick() override { _onClick.Raise(); }

    Event<> _onClick;
};

}  // namespace game
