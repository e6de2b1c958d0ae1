#pragma once

#include "builder/scene/structures/WorkbenchStructureController.h"
#include "platform/base/Vector.h"

namespace game {

class IInventoryCell;
class IInventoryStack;

/// The template that stands for an item.
struct RawMaterialPrefab {
    void Read(Fields& fields);

    std::string Id, Prefab;
};

/// How the model of a place is posed in one state.
struct WorkbenchRawMaterialState {
    void Read(Fields& fields);

    bool Active = false;
    Vector3 Position{0, 0, 0}, Rotation{0, 0, 0}, Scale{1, 1, 1};
};

/// A row of places along the forward axis of its object.
struct WorkbenchGardenBed {
    void Read(Fields& fields);
    /// The ends of the row, in world space.
    Vector3 PointFrom() const;
    Vector3 PointTo() const;
    /// The point `lenghtShift` from the row's start, jittered within `freeSpace` and local to `space`.
    Vector3 GetPosition(float lenghtShift, float freeSpace, const SceneObject& space) const;

    Handle<SceneObject> Transform;
    float Length = 0;
};

struct WorkbenchProductionContainer {
    void Read(Fields& fields);

    Handle<SceneObject> ParentObject;  ///< parent of the item models; its renderer draws them merged
    std::vector<RawMaterialPrefab> RawMaterialPrefabs;
    int SlotsCount = 0;
    Vector2 RandomRotation{0, 0};                               ///< range of a place's yaw
    float RandomShift = 0;                                      ///< jitter, as a share of the spacing
    std::vector<WorkbenchRawMaterialState> RawMaterialsStates;  ///< empty, waiting input, finished output
    bool SimplePosition = false;                                ///< one place on each bed's centre
    std::vector<WorkbenchGardenBed> GardenBeds;
};

/// A workbench that shows its goods, such as a garden bed: one place for each unit in the first output cell,
/// then one for each unit that the first input cell will yield.
class WorkbenchProductionController final : public WorkbenchStructureController {
 public:
    void Read(Fields& fields) override;

 private:
    struct WorkbenchRawMaterialSlot {
        Vector3 Position, Rotation;
        std::string InstanceId{};
        Handle<SceneObject> Instance{};
        Vector3 InstanceScale{1, 1, 1};
    };

    void OnInit() override { PrepareRawMaterialSlots(); }
    void OnAttach() override;
    void OnShownAgain() override;
    void PrepareRawMaterialSlots();
    Vector3 GetStatePosition(int index) const;
    const IInventoryCell& InputInventoryCell() const;
    const IInventoryCell& OutputInventoryCell() const;
    const IInventoryStack* InputInventoryStack() const;
    const IInventoryStack* OutputInventoryStack() const;
    /// Null for an item without a template.
    const std::string* GetRawMaterialPrefab(const std::string& rawMaterialId) const;
    void WorkbenchChanged();
    void ChangeView(int inputCount, int outputCount, const std::string& rawMaterialId);
    void SetProduction(const std::string& rawMaterialId, WorkbenchRawMaterialSlot& slot, size_t stateIndex);
    Routine RecombineMesh();

    WorkbenchProductionContainer _container;
    std::vector<WorkbenchRawMaterialSlot> _rawMaterialSlots;
    RoutineHandle _recombine;
};

}  // namespace game
