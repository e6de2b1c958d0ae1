/*
 * Connects the player's graphics quality to the shadows, clouds and keywords of a scene. The base
 * class only subscribes to the selection and unsubscribes again; the subclass overrides the
 * callback and passes the new quality to QualitySet. Init also applies the current quality once,
 * as the callback reports only later selections.
 */
#include "location/scene/rendering/QualitySetter.h"

#include "app/GameManager.h"
#include "location/scene/rendering/MobileShadow.h"
#include "platform/scene/Fields.h"
#include "ui/GraphicsQuality.h"

namespace game {

void QualitySetter::Read(Fields& fields) {
    fields.Need("mobileShadow", MobileShadow);
    fields.Get("fogColor", FogColor);
    fields.Get("fogDistance", FogDistance);
}

void QualitySetter::Init(GameManager& manager) {
    _manager = &manager;
    manager.QualityChanged.Selected.Add<&QualitySetter::QualityChangedOnSelected>(this);
}

void QualitySetter::Dispose() {
    // Does nothing if Init never ran, as the handle is still empty.
    if (_manager) _manager->QualityChanged.Selected.Remove<&QualitySetter::QualityChangedOnSelected>(this);
}

void QualitySetterGlobalMap::Read(Fields& fields) {
    QualitySetter::Read(fields);
    fields.Need("clouds", Clouds);
    fields.Get("cloudTexture", _cloudTexture);
    fields.Get("cloudTileOffset", _cloudTileOffset);
}

void QualitySetterGlobalMap::Init(GameManager& manager) {
    QualitySetter::Init(manager);
    QualitySet(manager.QualityChanged.Item());
    SetGlobalMapFog(FogColor, FogDistance.x, FogDistance.y);
    GlobalUniforms().SetTexture("_CloudShadowTex", _cloudTexture);
    GlobalUniforms().SetVector("_CloudShadowTex_ST", _cloudTileOffset);
}

void QualitySetterGlobalMap::QualitySet(const GraphicsQuality* quality) {
    if (!quality) return;
    using enum game::MobileShadow::Dimension;
    // Qualities are compared by address. Low gives 512 texels, and whatever is neither Low nor
    // Ultra gives 1024 without blur.
    const bool low = quality == &GraphicsQuality::Low, ultra = quality == &GraphicsQuality::Ultra;
    MobileShadow->TextureSize = low ? x512 : x1024;
    MobileShadow->SoftShadow = ultra;
    // BlurSize matters only while SoftShadow is on, so the other qualities leave it as it is.
    if (ultra) MobileShadow->BlurSize = 1;
    SetGlobalKeyword("HIGH", !low);
    Clouds->SetActive(!low);
}

// `far` must differ from `near`, because SetFogUniforms divides by their difference.
void QualitySetterGlobalMap::SetGlobalMapFog(Color color, float near, float far) {
    FogColor = color;
    FogDistance = {near, far};
    GlobalUniforms().SetColor("_GMFogColor", color);
    GlobalUniforms().SetFloat("_GMFogNearDistance", near);
    GlobalUniforms().SetFloat("_GMFogFarDistance", far);
    SetFogUniforms(near, far);  // props on the map share their shaders with the locations
}

void QualitySetterGlobalMap::SetEnableFog(bool enable) {
    // Needs Init first, for the manager. The quality counts at the moment of the call; a later
    // selection does not revisit the keyword.
    SetFogKeyword(enable, _manager->QualityChanged.Item());
}

}  // namespace game
