/*
 * Enters the rendering components in the type registry, so that templates can create them.
 */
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
    // The list is alphabetical. A new component of this kind must be added here, with its header
    // above, before a template can name it. QualitySetter itself is absent, because it is only a
    // base whose callback does nothing; its subclass for the global map is registered instead.
    types.Add<BakeVertexLight, BakeVertexLightHelper, CommandBufferPixelate, CustomPointLight, CustomTorch,
              DebugBound, DebugCurveKeys, FoliageController, MapFogOfWar, MaterialColorFader, MobileShadow,
              MobileTerrain, QualitySetterGlobalMap, ReflectionController, ShiftingEffectLine, SunLightSwitch,
              SunLightSystem, UndergroundLighting, VertexBakeObject, XRayReplacement>();
}

}  // namespace game
