/*
 * Draws the scene a second time through a mirrored camera and hands the image to shaders. Init
 * subscribes OnPreCull, which checks the quality on each frame of the view camera: below Ultra it
 * releases camera and texture, at Ultra it creates what is missing, sets the sky colour and calls
 * RenderMirror. Dispose undoes Init and may be called repeatedly.
 */
#include "location/scene/rendering/ReflectionController.h"

#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "location/scene/rendering/RenderingSupport.h"
#include "platform/render/Projection.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/World.h"
#include "ui/GraphicsQuality.h"

#include <glm/geometric.hpp>

namespace game {
namespace {

constexpr float ClipPlaneOffset = 0.07f;  // keeps the ground itself out of the mirror
constexpr Color NightColor{203 / 255.0f, 102 / 255.0f, 37 / 255.0f, 1};
constexpr int NotMirroredLayer = 4;

}  // namespace

void ReflectionController::Read(Fields& fields) { ReadLayerMask(fields, "reflectLayers", ReflectLayers); }

void ReflectionController::Init(GameManager& manager) {
    // Lets Init be called again without subscribing twice or leaving the old camera behind.
    Dispose();
    _gameManager = &manager;
    _viewCamera = Object()->Find<Camera>();
    CreateCamera();
    GetWorld().Single<Renderer>().BeforeCamera.Add<&ReflectionController::OnPreCull>(this);
    _init = true;
}

void ReflectionController::Dispose() {
    // The exchange makes a second call return at once, as when both the generator and OnDestroy
    // dispose.
    if (!std::exchange(_init, false)) return;
    GetWorld().Single<Renderer>().BeforeCamera.Remove<&ReflectionController::OnPreCull>(this);
    Release();
}

void ReflectionController::CreateCamera() {
    ReflectionCamera = MakeOffscreenCamera(GetWorld(), "_Reflection Camera");
    ReflectionCamera->layers = ReflectLayers & ~(1u << NotMirroredLayer);
    // Mirroring reverses the order of a triangle's corners; without this, culling would drop the
    // front faces and keep the back ones.
    ReflectionCamera->windingFlipped = true;
}

void ReflectionController::Release() {
    DestroyOffscreenCamera(ReflectionCamera);
    // Runs on each frame below Ultra, so the uniform is touched only when there was a texture to
    // give up.
    if (std::exchange(_reflectionTexture, nullptr)) GlobalUniforms().SetTexture("_ReflectionTex", nullptr);
}

void ReflectionController::OnPreCull(Camera& camera) {
    if (&camera != _viewCamera.Get() || !_init) return;
    if (_gameManager->QualityChanged.Item() != &GraphicsQuality::Ultra) return Release();
    if (!_reflectionTexture) {
        if (!ReflectionCamera) CreateCamera();
        const Vector2 size = camera.PixelSize();
        // A 320 pixel wide view gets a texture 160 wide; the bound of 1 keeps tiny views valid.
        _reflectionTexture = std::make_shared<RenderTexture>(std::max(static_cast<int>(size.x) / 2, 1),
                                                             std::max(static_cast<int>(size.y) / 2, 1));
        ReflectionCamera->target = _reflectionTexture;
        GlobalUniforms().SetTexture("_ReflectionTex", _reflectionTexture);
    }
    ReflectionCamera->background = SkyColor();
    ReflectionCamera->background.a = 0;  // lets shaders tell the sky from mirrored objects
    RenderMirror();
}

// Night lasts from 19 to 6 and is tested first, so the later branches see only hours from 6 up to
// 19. Dusk blends over two hours, so 18 is half ambient and half night; dawn blends over one, so
// 6.5 is halfway.
Color ReflectionController::SkyColor() const {
    const float hour = _gameManager->DayNightTimeManager->CurrentTime();
    const Color ambient = GetWorld().Single<Renderer>().ambient;
    if (hour >= 19 || hour < 6) return NightColor;
    if (hour >= 17) return Lerp(ambient, NightColor, (hour - 17) / 2);
    return hour < 7 ? Lerp(NightColor, ambient, hour - 6) : ambient;
}

void ReflectionController::RenderMirror() {
    Camera& mirror = *ReflectionCamera;
    // Maps a height y to 0.14 - y: the plane at 0.07 stays in place and a point at height 3
    // appears at -2.86.
    const Matrix reflection = TransformMatrix({0, 2 * ClipPlaneOffset, 0}, NoRotation, {1, -1, 1});
    const Matrix view = _viewCamera->WorldToCamera() * reflection;
    const Vector3 point = view * Vector4(0, ClipPlaneOffset, 0, 1);
    // In the mirrored view, this turned up vector points to the side where real objects above the
    // plane end up. The plane built from it gives each point the value y - 0.07, so the ground at
    // height 0 is negative and gets clipped.
    const Vector3 normal = Normalized(Vector3(view * Vector4(0, 1, 0, 0)));
    mirror.near = _viewCamera->near;
    mirror.far = _viewCamera->far;
    mirror.SetWorldToCamera(view);
    mirror.SetProjection(
        WithObliqueNearPlane(_viewCamera->Projection(), Vector4(normal, -glm::dot(point, normal))));

    Color& ambient = GetWorld().Single<Renderer>().ambient;
    // Mirrored objects are lit with the sky colour. The scene's ambient has to be put back
    // afterwards, because the view camera draws next with the same renderer.
    const Color sceneAmbient = std::exchange(ambient, mirror.background);
    Guarded("rendering the reflection", [&] { mirror.Render(); });
    ambient = sceneAmbient;
}

}  // namespace game
