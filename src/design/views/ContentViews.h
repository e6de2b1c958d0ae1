#pragma once

#include "design/Table.h"

#include <string>

namespace game {

/// The view of something that has no view class of its own: an emotion, a dialog's text, the chest colours.
class ContentView {
 public:
    explicit ContentView(const NodePtr& node);

    /// Of a scene object. This and the next two are empty where the entry names none.
    const std::string& Template() const { return _template; }
    const std::string& Sprite() const { return _sprite; }
    /// An id of "audio_views".
    const std::string& Sound() const { return _sound; }
    /// The opacity, 0 to 1.
    float Alpha() const { return _alpha; }
    /// Whatever the user of the entry reads from it.
    const NodePtr& ParamsNode() const { return _paramsNode; }

 private:
    std::string _template;
    std::string _sprite;
    std::string _sound;
    float _alpha;
    NodePtr _paramsNode;
};

class ContentViews : public Table<const ContentView> {
 public:
    explicit ContentViews(const NodePtr& node);
};

}  // namespace game
