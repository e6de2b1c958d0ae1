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
class DayNightTimeManager;
class ErrorReporter;
class GameSceneManager;
class GraphicsQuality;
class IEngine;
class LoadManager;
class ModalDialogsManager;
class ObjectsCacheManager;
class PaymentsManager;
class RequestManager;
class SoundManager;
class StartupSequence;
class SystemRequirementHelper;
class TsNow;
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
    Handle<ObjectsCacheManager> CacheManager;
    Handle<game::LoadManager> LoadManager;
    Handle<game::AnalyticsManager> AnalyticsManager;

    /// Every write is stored in the preferences. Empty when the stored level is invalid.
    Selection<const GraphicsQuality*> QualityChanged;
    GameManagerModelView ModelView;
    /// Created with the models of a save.
    Owned<IEngine> Engine;

    const game::SystemRequirementHelper& SystemRequirementHelper() const { return *_systemRequirementHelper; }
    /// Throws before the first server time.
    const ITsNow& TsNow() const { return _context->TsNow(); }
    /// Empty until it is loaded.
    const game::References& References() const { return _context->Design(); }
    /// Null until a save is loaded.
    IEntity* Player() const { return _context->Player(); }
    /// The tips of the loading screens and the URLs of the user agreement and the blog.
    const NodePtr& TipsRawData() const { return _tipsRawData; }
    const std::string& MainUrl() const;
    const std::string& BattleLoginUrl() const;

    /// The device, its preferences and the rest of what the program gives to the game.
    const GameServices& Services() const { return *_services; }

 private:
    friend class StartupSequence;  // creates the design data and the clock

    void SelectSavedQuality();
    void QualityChangedOnSelected(const Selection<const GraphicsQuality*>&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality);
    void Pause(bool paused);
    void GoBack();

    const GameServices* _services = nullptr;
    std::unique_ptr<ErrorReporter> _errorReporter;
    std::unique_ptr<GameContext> _context;
    std::unique_ptr<game::SystemRequirementHelper> _systemRequirementHelper;
    std::unique_ptr<StartupSequence> _startup;
    std::unique_ptr<game::TsNow> _tsNow;
    std::unique_ptr<game::References> _references;
    NodePtr _tipsRawData;
    bool _logEnabled = true;
};

}  // namespace game
