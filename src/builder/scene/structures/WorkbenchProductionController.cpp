/*
 * Shows the goods of a workbench as item models standing in a fixed set of places. The places are
 * computed at init from the beds, random jitter and yaw included, and keep their pose from then
 * on. Each inventory change recounts the finished output and the expected yield, gives every place
 * a state, and creates, poses or destroys its model to match. The meshes under the parent are then
 * merged at the end of the frame.
 */
#include "builder/scene/structures/WorkbenchProductionController.h"

#include "app/GameManager.h"
#include "builder/model/workbench/IWorkbench.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/References.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/Inventory.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"

namespace game {
namespace {

// The values index RawMaterialsStates, so the data must list its states in this order.
enum State : size_t { Empty, Input, Output };

// Needs at least one part with at least one cell; goods in further parts or cells are not shown.
const IInventoryCell& FirstCell(const Inventories& inventories) {
    return *inventories.InventoryParts().at(0)->Cells().at(0);
}

}  // namespace

void RawMaterialPrefab::Read(Fields& fields) {
    fields.Need("id", Id);
    fields.Need("prefab", Prefab);
}

void WorkbenchRawMaterialState::Read(Fields& fields) {
    fields.Get("active", Active);
    fields.Get("position", Position);
    fields.Get("rotation", Rotation);
    fields.Get("scale", Scale);
}

void WorkbenchGardenBed::Read(Fields& fields) {
    fields.Need("transform", Transform);
    fields.Get("length", Length);
}

Vector3 WorkbenchGardenBed::PointFrom() const {
    return Transform->Position() - Transform->Forward() * (Length / 2);
}

Vector3 WorkbenchGardenBed::PointTo() const {
    return Transform->Position() + Transform->Forward() * (Length / 2);
}

// The jitter is centred on the shift, and the clamp keeps it on the row: with Length 4, shift 0
// and freeSpace 1 the result lies between 0 and 0.5 from the start. Length must not be negative,
// or the clamp's bounds would be reversed.
Vector3 WorkbenchGardenBed::GetPosition(float lenghtShift, float freeSpace, const SceneObject& space) const {
    const float along =
        std::clamp(lenghtShift + Random::Shared().Float(-freeSpace / 2, freeSpace / 2), 0.0f, Length);
    return space.ToLocal(PointFrom() + Transform->Forward() * along);
}

void WorkbenchProductionContainer::Read(Fields& fields) {
    fields.Need("parent", ParentObject);
    fields.Need("prefabs", RawMaterialPrefabs);
    fields.Need("slotsCount", SlotsCount);
    fields.Get("randomRotation", RandomRotation);
    fields.Get("randomShift", RandomShift);
    fields.Need("states", RawMaterialsStates);
    fields.Get("simplePosition", SimplePosition);
    fields.Need("beds", GardenBeds);
}

void WorkbenchProductionController::Read(Fields& fields) {
    WorkbenchStructureController::Read(fields);
    _container.Read(fields);
}

// Appends to the list, so a second call would double the places. The random values are drawn here
// and stored, so that models do not jump about whenever the inventory changes.
void WorkbenchProductionController::PrepareRawMaterialSlots() {
    for (int i = 0; i < _container.SlotsCount; ++i) {
        const Vector3 position = GetStatePosition(i);
        const float yaw = Random::Shared().Float(_container.RandomRotation.x, _container.RandomRotation.y);
        _rawMaterialSlots.push_back({position, {0, yaw, 0}});
    }
}

/// Spreads the places evenly along the chain of beds.
Vector3 WorkbenchProductionController::GetStatePosition(int index) const {
    const std::vector<WorkbenchGardenBed>& beds = _container.GardenBeds;
    const SceneObject& space = *_container.ParentObject;
    // Place i takes bed i, so this mode needs at least SlotsCount beds; at() throws otherwise.
    if (_container.SimplePosition) return space.ToLocal(beds.at(index).Transform->Position());
    float total = 0;
    for (const WorkbenchGardenBed& bed : beds) total += bed.Length;
    // Beds of length 3 and 5 with 4 places give a step of 2 and shifts of 0, 2, 4 and 6. Place 2
    // has shift 4, which is past the first bed, so it lands 4 - 3 = 1 along the second.
    const float step = total / static_cast<float>(_container.SlotsCount);
    // This is the full width of the jitter. With RandomShift 1 a place moves by up to half a step
    // either way, so neighbours on a bed can meet but not swap.
    const float jitter = step * _container.RandomShift;
    float shift = static_cast<float>(index) * step;
    for (const WorkbenchGardenBed& bed : beds) {
        if (shift < bed.Length) return bed.GetPosition(shift, jitter, space);
        shift -= bed.Length;
    }
    // Reached when every bed has length 0, since no shift is below that. It still needs one bed to
    // exist.
    return beds.at(0).GetPosition(0, jitter, space);
}

void WorkbenchProductionController::OnAttach() {
    // Must come first: it sets the furniture that Workbench() dereferences. It also brings the
    // model up to date before the subscriptions exist, so the call at the end draws that result.
    WorkbenchStructureController::OnAttach();
    constexpr auto Changed = &WorkbenchProductionController::WorkbenchChanged;
    _subscriptions.Add<Changed>(Workbench().InventoriesChanged, this);
    _subscriptions.Add<Changed>(Workbench().InputInventories().InventoryChanged, this);
    _subscriptions.Add<Changed>(Workbench().OutputInventories().InventoryChanged, this);
    WorkbenchChanged();
}

void WorkbenchProductionController::OnShownAgain() {
    // The base updates the model first, so the redraw shows the current stacks.
    WorkbenchStructureController::OnShownAgain();
    WorkbenchChanged();
}

const IInventoryCell& WorkbenchProductionController::InputInventoryCell() const {
    return FirstCell(Workbench().InputInventories());
}

const IInventoryCell& WorkbenchProductionController::OutputInventoryCell() const {
    return FirstCell(Workbench().OutputInventories());
}

const IInventoryStack* WorkbenchProductionController::InputInventoryStack() const {
    return InputInventoryCell().Stack();
}

const IInventoryStack* WorkbenchProductionController::OutputInventoryStack() const {
    return OutputInventoryCell().Stack();
}

const std::string* WorkbenchProductionController::GetRawMaterialPrefab(
    const std::string& rawMaterialId) const {
    const auto found =
        std::ranges::find(_container.RawMaterialPrefabs, rawMaterialId, &RawMaterialPrefab::Id);
    return found == _container.RawMaterialPrefabs.end() ? nullptr : &found->Prefab;
}

void WorkbenchProductionController::WorkbenchChanged() {
    // Either stack may be null, which leaves its count at 0 and its id empty.
    const IInventoryStack* input = InputInventoryStack();
    const IInventoryStack* output = OutputInventoryStack();
    int inputCount = 0, outputCount = 0;
    std::string inputStackId, outputStackId;
    for (const auto& [id, period] : Workbench().Description().Recipes()) {
        const IWorkbenchRecipeDescription& recipe = Manager().References().WorkbenchRecipes()[id];
        if (input && input->Id() == recipe.Price().first) {
            // Converts the input into the units it will yield: 6 units at a price of 2 for a
            // reward of 3 count as 6 * 3 / 2 = 9. If several recipes match the input, the last one
            // decides.
            inputCount = input->GetAmount() * recipe.RewardStack().second / recipe.Price().second;
            inputStackId = input->Id();
        }
        if (output && output->Id() == recipe.RewardStack().first) {
            outputCount = output->GetAmount();
            outputStackId = output->Id();
        }
    }
    // All places share one item id, and the output's wins. Input places therefore show the
    // finished item as soon as there is some output.
    ChangeView(inputCount, outputCount, outputStackId.empty() ? inputStackId : outputStackId);
}

void WorkbenchProductionController::ChangeView(int inputCount, int outputCount,
                                               const std::string& rawMaterialId) {
    // Output fills the first places and input the next: with 6 places, 2 output and 3 input,
    // places 0-1 are Output, 2-4 Input and 5 Empty. Units beyond the last place are not shown.
    for (int i = 0; i < std::ssize(_rawMaterialSlots); ++i) {
        SetProduction(rawMaterialId, _rawMaterialSlots[i],
                      i < outputCount                ? Output
                      : i < outputCount + inputCount ? Input
                                                     : Empty);
    }
    // Catching up changes the inventories many times in one frame.
    if (_recombine.IsDone()) _recombine = StartRoutine(RecombineMesh());
}

void WorkbenchProductionController::SetProduction(const std::string& rawMaterialId,
                                                  WorkbenchRawMaterialSlot& slot, size_t stateIndex) {
    if (stateIndex >= _container.RawMaterialsStates.size()) return;
    const WorkbenchRawMaterialState& state = _container.RawMaterialsStates[stateIndex];
    // A model is kept while its item stays the same, so going from Input to Output only poses it
    // anew. The creation below relies on the handle testing false after Destroy.
    if (slot.Instance && (!state.Active || slot.InstanceId != rawMaterialId)) slot.Instance->Destroy();
    if (!state.Active) return;
    if (!slot.Instance) {
        slot.InstanceId = rawMaterialId;
        const std::string* prefab = GetRawMaterialPrefab(rawMaterialId);
        // Without a template the place stays bare, and the lookup is repeated at the next change.
        if (!prefab) return;
        slot.Instance = Template::Make(GetWorld(), *prefab, _container.ParentObject.Get());
        if (!slot.Instance) return;
        // The template's own scale is kept so that state scales do not compound: template scale 2
        // with state scale 0.5 gives 1 however often it is applied.
        slot.InstanceScale = slot.Instance->LocalScale();
    }
    slot.Instance->SetLocalPosition(slot.Position + state.Position);
    slot.Instance->SetLocalEuler(slot.Rotation + state.Rotation);
    slot.Instance->SetLocalScale(slot.InstanceScale * state.Scale);
}

Routine WorkbenchProductionController::RecombineMesh() {
    // Waiting lets the other changes of this frame finish, so that one merge covers them.
    co_await EndOfFrame{};
    CombineMeshes(*_container.ParentObject, false);
}

}  // namespace game
