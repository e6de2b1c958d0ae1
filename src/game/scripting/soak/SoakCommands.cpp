#include "game/scripting/soak/SoakCommands.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "game/scripting/LocationCommands.h"
#include "game/scripting/soak/Screens.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "location/scene/generation/ProceduralHelper.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/app/Monkey.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/LiveHeap.h"
#include "platform/base/Log.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "platform/render/Blit.h"
#include "platform/render/Window.h"
#include "platform/scene/World.h"
#include "world/player/Player.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>

namespace game {
namespace {

constexpr float MinRound = 4, MaxRound = 24;  // seconds of the monkey between two escapes
constexpr double UseTimeout = 8;              // seconds; picking a lock fits into it
constexpr float MaxAbsence = 3 * 3600;        // seconds
constexpr double MaxOvertime = 1800;          // seconds, for getting off the map to the next heap sample

constexpr size_t HeapSamples = 6;  // evenly spread over the run
// Bytes. The world grows a little by right: each location that the save keeps takes about half a megabyte.
constexpr size_t MaxSteadyGrowth = 1'500'000, MaxTotalGrowth = 8'000'000;

/// Judges the latest samples. Caches fill until the second of them; a leak then shows in nearly every
/// interval, or as a large sum.
bool IsLeaking(std::span<const size_t> samples) {
    samples = samples.last(HeapSamples);
    size_t calmIntervals = 0;
    for (size_t i = 2; i < samples.size(); ++i)
        calmIntervals += samples[i] <= samples[i - 1] + MaxSteadyGrowth;
    return calmIntervals <= 1 || samples.back() > samples[1] + MaxTotalGrowth;
}

/// The driver keeps deleted textures until its queue has run and it has drawn something else, which in a run
/// that is not drawn can be much later.
void FlushDriver() {
    Blit(Texture::White(), nullptr);
    Window::Current()->ReadPixels();
}

/// One soak run. The monkey plays in short rounds, and must get back to the HUD or the map after each. On its
/// own it would rarely walk up to anything or find the edge, so it is carried there between two rounds.
class Soak final : public Component {
 public:
    Routine Run(ScriptRunner& runner, double seconds);
    void OnLateFrame() override {
        for (std::string& name : OpenScreens()) _openedScreens.insert(std::move(name));
    }

 private:
    Routine SampleHeap(ScriptRunner& runner);
    Routine MoveOn(ScriptRunner& runner);
    Routine UseSomething(ScriptRunner& runner, BattleController& scene);
    void Report(ScriptRunner& runner) const;

    Random _random;
    std::set<std::string> _existingScreens, _openedScreens;
    std::vector<size_t> _heapSamples;  // bytes
};

Routine Soak::Run(ScriptRunner& runner, double seconds) {
    const double start = Time().unscaledNow;
    for (size_t wanted = HeapSamples; _heapSamples.size() < wanted;) {
        co_await RunMonkey(runner, _random.Float(MinRound, MaxRound));
        co_await Escape(runner);
        for (const std::string& name : ExistingScreens(GetWorld())) _existingScreens.insert(name);

        const double overdue =
            Time().unscaledNow - start - seconds * static_cast<double>(_heapSamples.size() + 1) / HeapSamples;
        if (overdue > MaxOvertime) co_return runner.Fail("the monkey cannot get off the map");
        if (overdue >= 0 && !GetWorld().All<BattleController>().empty()) {
            co_await SampleHeap(runner);
            // A young game may still be warming up. A leak shows in a second run as well.
            if (_heapSamples.size() == HeapSamples && IsLeaking(_heapSamples)) wanted += HeapSamples;
        } else {
            co_await MoveOn(runner);
        }
    }
    Report(runner);
    Object()->Destroy();
}

/// Always at the same kind of moment: home has been entered and left again, and no scene is loaded. The
/// lowest of those frames counts, as a save may be in flight.
Routine Soak::SampleHeap(ScriptRunner& runner) {
    const std::string home = Player::Current().GlobalMapMovement().HomeLocationId();
    size_t lowest = 0;
    for (int visit = 0; visit < 2; ++visit) {
        lowest = SIZE_MAX;
        Visit(home);
        while (GameManager::Instance().GameSceneManager->IsSwitching()) {
            if (GetWorld().All<BattleController>().empty()) FlushDriver();
            lowest = std::min(lowest, LiveHeapBytes());
            co_await EndOfFrame{};
        }
    }
    _heapSamples.push_back(lowest);
    co_await Escape(runner);
}

Routine Soak::MoveOn(ScriptRunner& runner) {
    const std::vector<BattleController*> scenes = GetWorld().All<BattleController>();
    const GlobalMapMovement& movement = Player::Current().GlobalMapMovement();
    const double choice = _random.Fraction();
    if (choice < 0.06) {  // events, raids, sales and workbenches move on
        runner.Slept.Raise(_random.Float(0, MaxAbsence));
    } else if (scenes.empty()) {
        co_return;  // on the map the monkey finds its way by itself
    } else if (choice < 0.12) {
        scenes[0]->PlayerCharacterLeaveLocation();
    } else if (choice < 0.18) {
        std::vector<std::string> places;
        for (const auto& [id, place] : movement.GlobalMapDescription().Locations()) {
            if (!place->Levels().empty()) places.push_back(id);
        }
        Visit(_random.Pick(places));
    } else if (choice < 0.24) {
        Visit(movement.HomeLocationId());
    } else if (choice < 0.7) {
        co_await UseSomething(runner, *scenes[0]);
    }
}

/// Every kind of target has the same chance, or trees would take nearly all turns.
Routine Soak::UseSomething(ScriptRunner& runner, BattleController& scene) {
    std::map<std::string, std::vector<Vector3>> positionsByKind;
    for (const IUseTargetController* target : GetWorld().All<IUseTargetController>()) {
        if (target->CheckUse())
            positionsByKind[target->ControllerTag()].push_back(Flattened(target->Transform()->Position()));
    }
    if (positionsByKind.empty()) co_return;
    const auto kind =
        std::next(positionsByKind.begin(), _random.Int(0, static_cast<int>(positionsByKind.size())));
    const Vector3 position = _random.Pick(kind->second);
    scene.Character().SetPosition(position + DirectionOf(_random.Float(0, 360)), true);
    co_await runner.Wait(0.3);

    const auto button = FindVisible(GetWorld(), "Use");
    if (const auto point = button ? button->FindTouchPoint() : std::nullopt)
        co_await runner.Hold(*point, 0.1);
    const double deadline = Time().unscaledNow + UseTimeout;
    while (OpenScreens().empty() && Time().unscaledNow < deadline) co_await EndOfFrame{};
}

void Soak::Report(ScriptRunner& runner) const {
    std::string opened, missed, heap;
    for (const std::string& name : _openedScreens) opened += " " + name;
    for (const std::string& name : _existingScreens) {
        if (!_openedScreens.contains(name)) missed += " " + name;
    }
    for (const size_t bytes : _heapSamples) heap += " " + std::to_string(bytes / 1000);
    Log("soak opened:" + opened);
    Log("soak missed:" + missed);
    Log("soak heap:" + heap + " KB");
    if (IsLeaking(_heapSamples)) runner.Fail("the heap keeps growing:" + heap + " KB");
}

}  // namespace

void RegisterSoakCommands(ScriptCommands& commands) {
    commands.Add("escape", [](ScriptArguments&) -> ScriptAction { return Escape; });
    commands.Add("soak", [](ScriptArguments& arguments) -> ScriptAction {
        return [seconds = arguments.Seconds()](ScriptRunner& runner) {
            return runner.GetWorld().Make("Soak")->Add<Soak>()->Run(runner, seconds);
        };
    });
}

}  // namespace game
