/*
 * Reads the "scene_views" entries into typed descriptions, with empty strings for missing names.
 */
#include "app/scenes/GameSceneViews.h"

namespace game {

SceneInfo::SceneInfo(const NodePtr& node)
    : Name(RawNodeExtension::GetString(node, "name", "")),
      ControllerName(RawNodeExtension::GetString(node, "controller_name", "")) {}

// The main scene's fields lie directly in the entry's node, beside the "scenes" list of further
// ones.
GameSceneView::GameSceneView(std::string id, const NodePtr& node)
    : TypedDescription(std::move(id), node), _mainScene(node) {
    for (const NodePtr& scene : RawNodeExtension::GetNodeList(node, "scenes")) _scenes.emplace_back(scene);
}

GameSceneViews::GameSceneViews(const NodePtr& node)
    : Descriptions(Description::BuildDictionaryDescription<GameSceneView>(node)) {}

}  // namespace game
