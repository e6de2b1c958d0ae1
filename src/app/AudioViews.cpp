/*
 * Builds the sound entries from the design data and answers whether one may sound now; the time of
 * its last play is kept in the entry, so callers that use the same entry share the limit.
 */
#include "app/AudioViews.h"

#include "design/GameContext.h"

namespace game {

AudioView::AudioView(std::string id, const NodePtr& node)
    : Description(std::move(id), node),
      _path(RawNodeExtension::GetSound(node, "path")),
      _delay(RawNodeExtension::GetDouble(node, "delay", 0)),
      _length(RawNodeExtension::GetDouble(node, "length", 0)),
      _isLoud(RawNodeExtension::GetBool(node, "is_loud", false)) {}

bool AudioView::CheckPlay() const {
    if (_delay <= 0) return true;  // needs no clock, which the start-up does not have yet
    const double now = GameContext::Current().TsNow().Now();
    // Only a true answer moves the time stamp: with a delay of 2, calls at 10, 11 and 12 give
    // true, false and true.
    if (now - _lastPlay < _delay) return false;
    _lastPlay = now;
    return true;
}

AudioViews::AudioViews(const NodePtr& node)
    : Descriptions(Description::BuildDictionaryDescription<AudioView>(node)) {}

}  // namespace game
