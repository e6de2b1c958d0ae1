/*
 * Connects a structure's scene object to the game and later takes it down. OnCreate finds the
 * container, Init hands over the context that the accessors dereference, and Attach adds the model
 * for placed structures; subclasses extend these steps through the protected hooks.
 */
#include "builder/scene/structures/BuilderStructureControllerBase.h"

#include "builder/model/Building.h"
#include "builder/scene/BuilderController.h"
#include "platform/scene/SceneObject.h"
#include "ui/effects/SfxControllers.h"

namespace game {

void BuilderStructureControllerBase::OnCreate() { Container = Object()->Find<BuilderStructureContainer>(); }

void BuilderStructureControllerBase::Init(GameManager& manager, const game::StructureView& structureView,
                                          game::BuilderController& builderController) {
    _manager = &manager;
    _structureView = &structureView;
    _builderController = &builderController;
    OnInit();
}

void BuilderStructureControllerBase::Attach(game::Building& building) {
    _building = &building;
    OnAttach();
}

// The effect is moved out and OnDestroyGameObject runs before Destroy, so listeners to a usable
// structure's OnDestroyObject are told while the object is still there.
void BuilderStructureControllerBase::DestroyObject(bool useSfx) {
    Dispose();
    if (useSfx) CreateSfxDestroy();
    OnDestroyGameObject();
    Object()->Destroy();
}

void BuilderStructureControllerBase::SetVisible(bool visible) {
    Object()->SetActive(visible);
    // Runs after activation, so that subclasses can restart what hiding stopped.
    if (visible) OnShownAgain();
}

/// The effect outlives the structure, and destroys itself.
void BuilderStructureControllerBase::CreateSfxDestroy() {
    if (!Container->SfxDestroy) return;
    SceneObject& effect = *Container->SfxDestroy->Object();
    effect.SetParent(_builderController->BuilderContainer.DraftsTransform.Get());
    effect.SetActive(true);
}

}  // namespace game
