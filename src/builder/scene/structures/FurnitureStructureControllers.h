#pragma once

#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/WorkEffects.h"

namespace game {

class ContainerFurnitureBuilding;
class IFurnitureBuilding;

/// A piece that opens as a chest.
class FurnitureStructureController : public UsableStructure<> {
 public:
    FurnitureStructureController() : UsableStructure("chest") {}
    /// Null on a draft.
    IFurnitureBuilding* FurnitureBuilding() const;
};

/// A chest in the colour that its model stores.
class BuilderChestController final : public FurnitureStructureController {
 public:
    ContainerFurnitureBuilding* Chest() const { return _chest.Get(); }

 private:
    void OnAttach() override;
    void ChestOnChanged();
    void SetChestColor(const std::string& colorId);

    Handle<ContainerFurnitureBuilding> _chest;
    std::string _colorId;
};

/// A place to wash. The use behaviour switches its effects.
class CleanlinessStructureController final : public UsableStructure<> {
 public:
    CleanlinessStructureController() : UsableStructure("cleanliness") {}
    void Read(Fields& fields) override;

    IFurnitureBuilding* FurnitureBuilding() const;
    /// Where the character stands to wash.
    SceneObject* CachedTarget() const { return Target.Get(); }
    void StartFx() { _effects.SetWorking(*Container, true); }
    void StopFx() { _effects.SetWorking(*Container, false); }

 private:
    Handle<SceneObject> Target;
    WorkbenchStructureContainer _effects;
};

class DecorationStructureController final : public BuilderStructureControllerBase {};

class SpawnPointStructureController final : public BuilderStructureControllerBase {};

/// On a trap's trigger: hits every living character once per entry, the player too.
class TrapDamageController final : public Component {
 public:
    void Init(const StructureView& structureView) { _structureView = &structureView; }
    void OnTriggerEnter(Collider& other) override;

 private:
    const StructureView* _structureView = nullptr;  // null on a draft
};

class TrapStructureController final : public BuilderStructureControllerBase {
 public:
    void Read(Fields& fields) override;

 private:
    void OnAttach() override { _trapDamageController->Init(StructureView()); }

    Handle<TrapDamageController> _trapDamageController;
};

}  // namespace game
