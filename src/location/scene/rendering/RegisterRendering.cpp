#include "location/scene/rendering/RegisterRendering.h"

#include "location/scene/rendering/FoliageController.h"
#include "location/scene/rendering/MapFogOfWar.h"
#include "location/scene/rendering/MobileShadow.h"
#include "location/scene/rendering/QualitySetter.h"
#include "location/scene/rendering/ReflectionController.h"
#include "location/scene/rendering/SunLightSwitch.h"
#include "location/scene/rendering/SunLightSystem.h"
#include "location/scene/rendering/authoring/AuthoringComponents.h"
#include "location/scene/rendering/baking/BakeVertexLight.h"
#include "location/scene/rendering/effects/CommandBufferPixelate.h"
#include "location/scene/rendering/effects/MaterialEffects.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterRendering(ComponentTypes& types) {
    types.Add<BakeVertexLight>("BakeVertexLight");
    types.Add<BakeVertexLightHelper>("BakeVertexLightHelper");
    types.Add<CommandBufferPixelate>("CommandBufferPixelate");
    types.Add<CustomPointLight>("CustomPointLight");
    types.Add<CustomTorch>("CustomTorch");
    types.Add<DebugBound>("DebugBound");
    types.Add<DebugCurveKeys>("DebugCurveKeys");
    types.Add<FoliageController>("FoliageController");
    types.Add<MapFogOfWar>("MapFogOfWar");
    types.Add<MaterialColorFader>("MaterialColorFader");
    types.Add<MobileShadow>("MobileShadow");
    types.Add<MobileTerrain>("MobileTerrain");
    types.Add<QualitySetterGlobalMap>("QualitySetterGlobalMap");
    types.Add<ReflectionController>("ReflectionController");
    types.Add<ShiftingEffectLine>("ShiftingEffectLine");
    types.Add<SunLightSwitch>("SunLightSwitch");
    types.Add<SunLightSystem>("SunLightSystem");
    types.Add<UndergroundLighting>("UndergroundLighting");
    types.Add<VertexBakeObject>("VertexBakeObject");
    types.Add<XRayReplacement>("XRayReplacement");
}

}  // namespace game
