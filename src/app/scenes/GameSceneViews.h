#pragma once

#include "design/Description.h"

#include <vector>

namespace game {

struct SceneInfo {
    explicit SceneInfo(const NodePtr& node);

    std::string Name;            ///< of the file in content/scenes
    std::string ControllerName;  ///< of the object that carries the root controller
};

/// An entry of "scene_views". Its type chooses the scene model.
class GameSceneView : public TypedDescription {
 public:
    GameSceneView(std::string id, const NodePtr& node);

    const SceneInfo& MainScene() const { return _mainScene; }
    /// Further scenes of the entry; nothing loads them.
    const std::vector<SceneInfo>& Scenes() const { return _scenes; }

 private:
    SceneInfo _mainScene;
    std::vector<SceneInfo> _scenes;
};

class GameSceneViews : public Descriptions<GameSceneView> {
 public:
    explicit GameSceneViews(const NodePtr& node);
};

}  // namespace game
