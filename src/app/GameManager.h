#pragma once

#include "app/GameManagerModelView.h"
#include "app/ManagerBase.h"
#include "design/GameContext.h"
#include "platform/base/Owned.h"
#include "platform/base/Selection.h"
#include "platform/json/Json.h"

#include <memory>
#include <optional>
#include <string>

namespace game {

class AdsManagerBase;
class AnalyticsManager;
class AuthenticationManager;
class CryptoManager;
class DayNightTimeManager;
class ErrorReporter;
class GameSceneManager;
class GraphicsQuality;
class IEngine;
class LoadManager;
class LocationsManager;
class ModalDialogsManager;
class ObjectsCacheManager;
class PaymentsManager;
class Player;
class PlayersManager;
class RequestManager;
class SocialServices;
class SoundManager;
class TransactionManager;
class StartupSequence;
class SystemRequirementHelper;
struct GameServices;

/// The scene root, alive for the whole process. It owns the managers, the server clock and the design data,
/// and ticks the engine every frame. StartupSequence sets all of them up.
class GameManager : public Component {
 public:
    static constexpr int FrameOrder = ManagerBase::FrameOrder - 1;
    /// The client version that the remote configuration and patch notes refer to.
    static constexpr int Version = 3;
    static constexpr const char* Platform = "android";

    GameManager();
    ~GameManager() override;
    /// Throws while there is none.
    static GameManager& Instance();

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    // The managers, assigned in scenes/Root.json.
    Handle<AdsManagerBase> AdsManager;
    Handle<game::SoundManager> SoundManager;
    Handle<game::ModalDialogsManager> ModalDialogsManager;
    Handle<game::RequestManager> RequestManager;
    Handle<game::PaymentsManager> PaymentsManager;
    Handle<game::DayNightTimeManager> DayNightTimeManager;
    Handle<game::GameSceneManager> GameSceneManager;
    Handle<game::CryptoManager> CryptoManager;
    Handle<game::PlayersManager> PlayersManager;
    Handle<game::LocationsManager> LocationsManager;
    Handle<ObjectsCacheManager> CacheManager;
    Handle<game::LoadManager> LoadManager;
    Handle<game::AnalyticsManager> AnalyticsManager;
    Handle<game::AuthenticationManager> AuthenticationManager;
    Handle<game::TransactionManager> TransactionManager;

    /// Every write is stored in the preferences. Empty when the stored level is invalid.
    Selection<const GraphicsQuality*> QualityChanged;
    GameManagerModelView ModelView;
    /// Created with the models of a save.
    Owned<IEngine> Engine;
    Owned<game::SocialServices> SocialServices;

    const game::SystemRequirementHelper& SystemRequirementHelper() const { return *_systemRequirementHelper; }
    /// Throws before the first server time.
    const ITsNow& TsNow() const { return _context->TsNow(); }
    /// Empty until it is loaded.
    const game::References& References() const { return _context->Design(); }
    /// Null until a save is loaded.
    game::Player* Player() const;
    /// The tips of the loading screens and the URLs of the user agreement and the blog.
    const NodePtr& TipsRawData() const { return _tipsRawData; }
    const std::string& MainUrl() const;
    const std::string& BattleLoginUrl() const;
    // The player's addresses at the game server and the sign-in server; empty until they have a uid. Both
    // contain the auth token: never log them.
    const std::string& UrlServer() const;
    const std::string& UrlLoginServer() const;
    /// Rebuilds the two from the player's uid and auth.
    void SetUrl();

    /// Replaces the whole game state by this save: unloads the scene, rebuilds the models and starts a first
    /// scene. Ignored while another reload waits for its unload.
    void ReloadProgress(NodePtr save);
    /// Writes the last save. The program calls it after its last frame.
    void OnApplicationQuit();
    /// Takes a server time.
    void SyncClock(double ts);
    /// Until the scene restarts, nothing moves and no need grows.
    void StopLocation();

    /// The device, its preferences and the rest of what the program gives to the game.
    const GameServices& Services() const { return *_services; }

 private:
    void SelectSavedQuality();
    void QualityChangedOnSelected(const Selection<const GraphicsQuality*>&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality);
    void Pause(bool paused);
    bool IsPlayerAway() const;
    void RestartAfterLongPause();
    void GoBack();

    const GameServices* _services = nullptr;
    std::unique_ptr<ErrorReporter> _errorReporter;
    // Freed at the end of the frame, after the models and components that point into them.
    Owned<GameContext> _context;
    std::unique_ptr<game::SystemRequirementHelper> _systemRequirementHelper;
    std::unique_ptr<StartupSequence> _startup;
    int PauseTime = 60;        // seconds without play that count as an absence
    double _pauseStartTs = 0;  // device time
    NodePtr _tipsRawData;
    bool LogEnabled = true;
};

}  // namespace game
