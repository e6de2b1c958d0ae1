/*
 * Runs the timing that tool actions share and the gathering of one unit from a resource object.
 * The base class turns the tool's times into a wind-up and a recovery. GatheringAction finds a
 * tool in Init, then in Update keeps the character still and facing the object, gathers once at
 * the impact and completes after the recovery.
 */
#include "location/model/actions/ToolActions.h"

#include "actors/CharacterModel.h"
#include "actors/actions/movement/Steering.h"
#include "actors/tools/ToolFinder.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"
#include "location/model/ResourceObjectModel.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

ToolAction::ToolAction(std::string_view type, CharacterModel& character, std::unique_ptr<ITool> tool)
    : EntityAction(type, character), _tool(std::move(tool)) {
    _unbroken = true;
}

ToolAction::~ToolAction() = default;

// A higher speed shortens both phases: a modifier of 1.5 and a tool speed of 2 give 3, so a start
// time of 1.5 becomes 0.5 seconds. It reads _tool, so a tool must be set before the call.
void ToolAction::ScaleTimes() {
    const ToolDescription& tool = _tool->Description();
    const float speed =
        static_cast<float>(Character().Stats()["gathering_speed_modifier"].Amount()) * tool.SpeedModifier();
    _gatherStartSpeed = tool.StartTime() / speed;
    _gatherEndingSpeed = tool.EndingTime() / speed;
}

GatheringAction::GatheringAction(CharacterModel& character, IEntity& player, ResourceObjectModel& resource)
    : ToolAction("gathering", character, nullptr), _player(player), _resource(&resource) {}

GatheringAction::~GatheringAction() = default;

ResourceObjectModel* GatheringAction::Resource() const { return _resource.Get(); }

void GatheringAction::Init() {
    _tool = _resource->ToolFinder().GetTool(Character());
    if (!_tool) return Cancel();
    ScaleTimes();
}

void GatheringAction::Update(double deltaTime) {
    ResourceObjectModel* resource = Resource();
    if (!resource) return Cancel();
    _elapsedTime += deltaTime;
    Character().ChangeSpeed(0);
    FaceTowards(Character(), resource->Position());
    if (_elapsedTime >= _gatherStartSpeed && !_gathered) {
        // The tool may have been dropped or swapped since the action was made.
        std::unique_ptr<ITool> tool = resource->ToolFinder().GetTool(Character());
        if (!tool) return Cancel();
        _tool = std::move(tool);
        _gathered = true;
        // Time past the impact counts towards the recovery: with a wind-up of 0.5 and 0.6 elapsed,
        // 0.1 is already served.
        _elapsedTime -= _gatherStartSpeed;
        Gather(*resource);
    }
    if (_gathered && _elapsedTime >= _gatherEndingSpeed) CallCompleted();
}

void GatheringAction::Gather(ResourceObjectModel& resource) {
    CharacterModel& character = Character();
    _tool->Use(character, 1);
    resource.SetAmount(resource.Amount() - 1);  // two gatherers may take it to -1; only one gets the yield
    // The profile is rewarded only when its own character gathers; the reward for the last unit
    // goes to whichever character took it.
    if (_player.Get<CharacterModel>("character") == &character) resource.GatheringReward().Award(&_player);
    // The result lives until this method returns, so handlers of OnGathered must not keep the
    // pointer.
    std::unique_ptr<IRewardResult> result;
    if (resource.Amount() == 0) result = resource.CharacterGatheringReward().Award(&character);
    OnGathered.Raise(result.get(), *_tool);
}

}  // namespace game
