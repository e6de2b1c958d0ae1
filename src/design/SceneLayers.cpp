#include "design/SceneLayers.h"

#include "platform/scene/Layers.h"

namespace game {

void NameSceneLayers() {
    static constexpr std::pair<size_t, const char*> layers[] = {
        {0, "Default"},
        {1, "ShadowCasterDynamic"},
        {2, "ShadowReciever"},
        {3, "MiniMapObjects"},
        {4, "NotMirrored"},  // excluded from reflections
        {5, "UI"},
        {6, "Ragdoll"},
        {7, "EnemyRagdoll"},
        {8, "AttackCollider"},
        {9, "BuilderCollider"},
        {10, "CharacterMarkers"},  // collides with the next layer only
        {11, "TargetZones"},
        {16, "FogOfWar"},
        {17, "FogDistortion"},  // drawn by the fog of the map alone
    };
    std::vector<std::string> names(32);
    for (const auto& [number, name] : layers) names[number] = name;
    platform::SetLayerNames(std::move(names));
    platform::SetSortingLayerNames({"Default", "Effects"});
}

}  // namespace game
