#pragma once

#include "ui/controls/SelectableDispatcher.h"

#include <string>

namespace game {

/// Plays a sound when the selectable on its object is clicked.
class SelectableSound final : public SelectableDispatcher {
 public:
    void Read(Fields& fields) override;

    const std::string& SoundName() const { return _soundName; }

 private:
    void OnClick() override;

    std::string _soundName;
};

/// Plays a sound when the Button on its object is clicked.
class ButtonSound final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    const std::string& SoundName() const { return _soundName; }

 private:
    void OnClick();

    std::string _soundName;
};

}  // namespace game
