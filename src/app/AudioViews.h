#pragma once

#include "design/Description.h"

namespace game {

/// A sound of the game: which clip it is, and how often it may be heard.
class AudioView : public Description {
 public:
    AudioView(std::string id, const NodePtr& node);

    /// False within `Delay` seconds of the last time that it was true, so that twenty axes do not sound at
    /// once. Counts server seconds.
    bool CheckPlay() const;

    const std::string& Path() const { return _path; }
    double Delay() const { return _delay; }
    /// Seconds, for those who repeat it.
    double Length() const { return _length; }
    /// Heard from further away.
    bool IsLoud() const { return _isLoud; }

 private:
    std::string _path;
    double _delay;
    double _length;
    bool _isLoud;
    mutable double _lastPlay = 0;
};

/// All sounds by name.
class AudioViews : public Descriptions<AudioView> {
 public:
    explicit AudioViews(const NodePtr& node);
};

}  // namespace game
