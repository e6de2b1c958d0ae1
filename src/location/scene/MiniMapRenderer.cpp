/*
 * Draws the minimap: a camera renders the location into a texture that the radar image shows, and
 * a coloured mesh marks the playable zone and the band around it. `Init` makes the texture and the
 * mesh from an existing location, the late frame moves the camera stand, and `OnDestroy` takes
 * back what was put into other objects.
 */
#include "location/scene/MiniMapRenderer.h"

#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"

namespace game {
namespace {

constexpr float ExitBandWidth = 50;
constexpr float ExitZoneDepth = 5;

}  // namespace

void MiniMapRenderer::Read(Fields& fields) {
    fields.Need("camera", _camera);
    fields.Need("cameraStand", CameraStand);
    fields.Get("radarRenderer", RadarRenderer);
    fields.Get("radius", Radius);
    fields.Get("renderTextureResolution", RenderTextureResolution);
    fields.Get("exitZoneInnerColor", ExitZoneInnerColor);
    fields.Get("exitZoneOuterColor", ExitZoneOuterColor);
    fields.Get("gameZoneColor", GameZoneColor);
    fields.Get("followCharacter", FollowCharacter);
    fields.Get("followPosition", FollowPosition);
}

void MiniMapRenderer::Init(const LocationController& location, SceneObject& character) {
    _character = &character;
    _camera->target = std::make_shared<RenderTexture>(RenderTextureResolution, RenderTextureResolution,
                                                      RenderTexture::DepthBuffer::None);
    _camera->SetEnabled(true);
    if (RadarRenderer) RadarRenderer->SetTexture(_camera->target);

    const LocationDescription& description = location.Location().Description();
    const Vector2 playable(description.XRange(), description.ZRange());
    // The band is added on both sides: a playable width of 64 gives an outer width of 64 + 2 * 50
    // = 164.
    CreateExitZone(*location.Container.LocationTransform, playable, playable + 2 * ExitBandWidth);
}

void MiniMapRenderer::CreateExitZone(SceneObject& parent, Vector2 inner, Vector2 outer) {
    MeshData mesh;
    const auto addRectangle = [&](Vector2 size, float uvSize, Color color) {
        for (const Vector2 corner : {Vector2(-0.5f, -0.5f), {0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}}) {
            mesh.positions.emplace_back(corner.x * size.x, 0, corner.y * size.y);
            mesh.uvs.push_back(corner * uvSize + 0.5f);
            mesh.colors.push_back(color);
        }
    };
    // Vertices 0-3 are the outer corners, 4-7 the inner edge of the band and 8-11 the game zone.
    // The inner rectangle is added twice so that the zone has a colour of its own at the same
    // corners, with no blend across the edge.
    addRectangle(outer, 1, ExitZoneOuterColor);
    addRectangle(inner, 0.5f, ExitZoneInnerColor);
    addRectangle(inner, 0.5f, GameZoneColor);
    mesh.triangles = {{0, 4,  1, 4,  5,  1, 5, 7, 3, 5, 3, 1, 6, 2, 7, 2, 3, 7, 0, 2, 6, 0, 6, 4,  // the band
                       8, 10, 9, 10, 11, 9}};

    _exitZone = &ProceduralHelper::CreateEmptyObject(
        parent, std::make_shared<Material>("Vornk/UnlitAlphaVertexColor"), "zone", "MiniMapObjects");
    _exitZone->SetLocalPosition({0, -ExitZoneDepth, 0});
    auto* renderer = _exitZone->Find<MeshRenderer>();
    renderer->SetMesh(std::make_shared<Mesh>(std::move(mesh)));
    renderer->SetSortingOrder(-1);
}

void MiniMapRenderer::OnLateFrame() {
    // Set again in each late frame, so a changed `Radius` takes effect. While there is no
    // character to follow, the stand stays where it is.
    _camera->size = Radius;
    if (!FollowCharacter) {
        CameraStand->SetPosition(FollowPosition);
    } else if (_character) {
        CameraStand->SetPosition(_character->Position());
    }
}

void MiniMapRenderer::OnDestroy() {
    // The zone hangs below the location's transform, not below the map, so it would otherwise
    // outlive the map.
    if (_exitZone) _exitZone->Destroy();
    if (RadarRenderer) RadarRenderer->SetTexture(nullptr);
    if (_camera) {
        _camera->SetEnabled(false);
        _camera->target = nullptr;
    }
}

}  // namespace game
