#pragma once

#include "actors/Characters.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "design/Description.h"
#include "game/LocalServer.h"
#include "game/Root.h"
#include "game/StartScenario.h"
#include "location/model/LocationModel.h"
#include "platform/app/Application.h"
#include "platform/base/math/Heading.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "tests/support/TempFolder.h"
#include "world/player/Player.h"

namespace game {

/// The real game with its local server, started from a scenario (docs/scripts.md) and stepped frame by frame.
/// Open the program's window first. For tests and benchmarks of the game layer. Nothing is drawn until
/// `Single<Renderer>().enabled` is set.
class PlayedGame {
 public:
    /// Returns once the first scene is shown. With a quality, the game is drawn at that level from the moment
    /// the scene exists, as it is for a player behind the loading screen.
    explicit PlayedGame(const std::string& scenario = "{}", const GraphicsQuality* quality = nullptr)
        : _scenario(Write(scenario)), _server(_folder.Path(), ""), _application(Settings()) {
        GetWorld().Single<GameServices>().startScenario = &_scenario;
        _application.GetPreferences().SetInt("license", 1);
        _application.GetPreferences().SetInt("patch_note", GameManager::Version);
        _server.SetTime(_application.Clock().Now());
        MakeRoot(_application, _server.ConfigurationAddress());
        const GameSceneManager& scenes = *Manager().GameSceneManager;
        if (quality) {
            RunUntil([&] { return scenes.CurrentScene() != nullptr; }, 60);
            Manager().QualityChanged.SetItem(quality);
            GetWorld().Single<Renderer>().enabled = true;
        }
        if (!RunUntil([&] { return scenes.CurrentScene() && !scenes.IsSwitching(); }, 60)) {
            throw std::runtime_error("the game did not reach its first scene");
        }
    }
    ~PlayedGame() { Manager().OnApplicationQuit(); }

    World& GetWorld() { return _application.GetWorld(); }
    GameManager& Manager() const { return GameManager::Instance(); }
    /// Null between two scenes.
    BattleController* FindBattle() {
        const std::vector<BattleController*> scenes = GetWorld().All<BattleController>();
        return scenes.empty() || scenes[0]->Characters().empty() ? nullptr : scenes[0];
    }
    BattleController& Battle() { return *Handle<BattleController>(FindBattle()); }

    void Step() {
        if (_application.GetHttp().IsBusy()) _server.SetTime(_application.Clock().Now());
        _application.Step();
    }
    /// False after `timeout` seconds of game time.
    bool RunUntil(const std::function<bool()>& condition, double timeout = 20) {
        for (; timeout > 0 && !condition(); timeout -= Application::FrameLength) Step();
        return condition();
    }
    void Run(double seconds) {
        RunUntil([] { return false; }, seconds);
    }

    /// Instantiates a template given as text, for a component that no shipped template holds. It cannot refer
    /// to content files.
    SceneObject& MakeFromText(const std::string& text, SceneObject* parent = nullptr) {
        const test::TempContent content;
        content.Write("templates/FromText.json", text);
        return *Handle<SceneObject>(Template::Make(GetWorld(), "FromText", parent));
    }

    /// Adds an entry to a table of the loaded design data, for a case that the shipped content lacks.
    template <class T>
    static void AddToDesign(const Descriptions<T>& table, const std::string& id, std::string_view text) {
        const_cast<Descriptions<T>&>(table).Add(id, std::make_unique<T>(id, ParseJson(text).AsNode()));
    }

    /// At an offset from the player's character, facing them.
    CharacterController& Spawn(const std::string& avatarId, Vector3 offset) {
        BattleController& battle = Battle();
        return *Handle<CharacterController>(battle.FindView(&battle.Location().Characters().CreateAvatar(
            avatarId, battle.Character().Position() + offset, &Player::Current(), Heading(-offset), "", 0)));
    }
    /// Reloads the player's current location, as a respawn does.
    void Reenter() {
        Battle().DetachBattleSystems();
        Manager().GameSceneManager->SwitchLevel("location");
        RunUntil([&] { return !Manager().GameSceneManager->IsSwitching(); });
    }

 private:
    std::filesystem::path Write(const std::string& scenario) {
        _folder.Write("scenario.json", scenario);
        return _folder.Path() / "scenario.json";
    }
    ApplicationSettings Settings() const {
        ApplicationSettings settings;
        settings.dataFolder = _folder.Path();
        settings.script = ParseScript("wait 100000");
        settings.seed = 1;
        return settings;
    }

    test::TempFolder _folder;
    StartScenario _scenario;
    LocalServer _server;
    Application _application;
};

}  // namespace game
