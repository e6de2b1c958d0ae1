#pragma once

#include "design/Description.h"

namespace game {

/// An entry of "audio_views": a clip and its rate limit.
class AudioView : public Description {
 public:
    AudioView(std::string id, const NodePtr& node);

    /// Rate limit: false within `Delay` server seconds of the last true, so that twenty axes do not sound at
    /// once.
    bool CheckPlay() const;

    const std::string& Path() const { return _path; }
    double Delay() const { return _delay; }
    /// Seconds, for callers that loop the sound.
    double Length() const { return _length; }
    /// Audible from further away.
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
