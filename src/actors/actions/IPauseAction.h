#pragma once

namespace game {

/// An action that can be suspended: it keeps its state and does not move its character.
class IPauseAction {
 public:
    virtual ~IPauseAction() = default;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

}  // namespace game
