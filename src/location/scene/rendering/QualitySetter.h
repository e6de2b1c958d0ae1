#pragma once

#include "location/scene/rendering/RenderingSupport.h"
#include "platform/render/Texture.h"
#include "platform/scene/Component.h"

namespace game {

class GameManager;
class MobileShadow;

/// Base of components that apply the graphics quality to a scene, between Init and Dispose.
class QualitySetter : public Component {
 public:
    void Read(Fields& fields) override;
    virtual void QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                          const GraphicsQuality* const&) {}
    virtual void Init(GameManager& manager);
    virtual void Dispose();

    Handle<game::MobileShadow> MobileShadow;
    Color FogColor{0.46f, 0.56f, 1, 1};
    Vector2 FogDistance{29, 50};

 protected:
    Handle<GameManager> _manager;
};

/// Shadows, cloud shadows and fog of the global map. The map's controller calls Init last when it builds the
/// scene.
class QualitySetterGlobalMap final : public QualitySetter {
 public:
    void Read(Fields& fields) override;
    void QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality) override {
        QualitySet(quality);
    }
    void Init(GameManager& manager) override;

    /// Null changes nothing. Leaves the keywords FOG and ULTRA alone.
    void QualitySet(const GraphicsQuality* quality);
    void SetGlobalMapFog(Color color, float near, float far);
    void SetEnableFog(bool enable);

    Handle<SceneObject> Clouds;

 private:
    TexturePtr _cloudTexture;
    Vector4 _cloudTileOffset{0.01f, 0.01f, 0.1f, 0.25f};
};

}  // namespace game
