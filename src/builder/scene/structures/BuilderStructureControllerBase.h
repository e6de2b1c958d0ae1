#pragma once

#include "builder/scene/structures/BuilderStructureContainer.h"
#include "location/scene/objects/ITargetController.h"
#include "ui/ControllerBase.h"

#include <string>

namespace game {

class BuilderController;
class Building;
class GameManager;
class StructureView;

/// Ties the scene object of a foundation, wall or furniture piece to its model. A draft is initialised but
/// never attached. A placed structure belongs to its grid and keeps one model and one view for life: an
/// upgrade replaces the object.
class BuilderStructureControllerBase : public ControllerBase {
 public:
    void OnCreate() override;
    void Init(GameManager& manager, const game::StructureView& structureView,
              game::BuilderController& builderController);
    /// Throws std::bad_cast for a model of another kind than the controller shows.
    void Attach(game::Building& building);
    void DestroyObject(bool useSfx);
    /// A piece is hidden while it is being moved.
    void SetVisible(bool visible);

    Handle<BuilderStructureContainer> Container;

    /// Null on a draft.
    game::Building* Building() const { return _building.Get(); }
    const game::StructureView& StructureView() const { return *_structureView; }
    GameManager& Manager() const { return *_manager; }
    game::BuilderController& BuilderController() const { return *_builderController; }

    /// The view of the next grade; null at the top grade. Furniture answers its own view.
    virtual const game::StructureView* GetNextStructureView() const { return _structureView; }
    virtual const game::StructureView* GetCurrentStructureView() const { return _structureView; }

 protected:
    virtual void OnInit() {}
    virtual void OnAttach() {}
    /// Hiding stopped its routines and particles.
    virtual void OnShownAgain() {}
    virtual void OnDestroyGameObject() {}

 private:
    void CreateSfxDestroy();

    Handle<game::Building> _building;
    const game::StructureView* _structureView = nullptr;
    GameManager* _manager = nullptr;
    game::BuilderController* _builderController = nullptr;
};

/// Makes a structure a target of the use button, which picks its behaviour by the tag.
template <class Base = BuilderStructureControllerBase>
class UsableStructure : public Base, public IUseTargetController {
 public:
    bool CheckUse() const override { return this->Building() != nullptr; }
    float Radius() const override { return this->Container->UseRadius(); }
    const std::string& ControllerTag() const override { return _controllerTag; }
    SceneObject* Transform() const override { return this->Container->UseTransform.Get(); }
    platform::Collider* Collider() const override { return this->Container->Collider.Get(); }
    NavMeshObstacle* Obstacle() const override { return this->Container->FirstObstacle(); }

 protected:
    explicit UsableStructure(std::string controllerTag) : _controllerTag(std::move(controllerTag)) {}
    void OnDestroyGameObject() override { OnDestroyObject.Raise(*this); }

 private:
    std::string _controllerTag;
};

}  // namespace game
