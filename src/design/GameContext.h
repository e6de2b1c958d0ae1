#pragma once

#include "design/Namespace.h"

#include <stdexcept>
#include <string_view>

namespace platform {
class SceneQueries;
}

namespace game {

class IEntity;
class References;

/// The game clock, in server seconds since 1970. All times of the rules are measured with it.
class ITsNow {
 public:
    virtual ~ITsNow() = default;
    virtual double Now() const = 0;
};

/// The analytics events that rules and models send.
class IAnalytics {
 public:
    virtual ~IAnalytics() = default;
    virtual void BunkerTrigger(std::string_view trigger) = 0;
    virtual void HomeAssault(std::string_view result) = 0;
};

class IAdverts {
 public:
    virtual ~IAdverts() = default;
    virtual bool CheckEnable(std::string_view placementId) const = 0;
};

/// The model's service locator. The root creates one and fills it during start-up; a test fills its own
/// through TestWorld. A class that receives a context uses that one; rules, which are built from their node
/// alone, use `Current`.
class GameContext {
 public:
    /// The new context is current until it is destroyed, which restores the previous one.
    GameContext();
    ~GameContext();
    GameContext(const GameContext&) = delete;
    GameContext& operator=(const GameContext&) = delete;

    static GameContext& Current();

    // A service that is not set yet throws.
    const ITsNow& TsNow() const { return Need(_tsNow, "clock"); }
    const References& Design() const { return Need(_design, "design data"); }
    IAnalytics& Analytics() const { return Need(_analytics, "analytics"); }
    const IAdverts& Adverts() const { return Need(_adverts, "adverts"); }
    /// Raycasts and pathfinding in the current location.
    SceneQueries& Scene() const { return Need(_scene, "scene"); }
    /// Null while the player is being built: rules run already then.
    IEntity* Player() const { return _player; }
    /// The seconds of the engine tick in which the AI runs.
    float FrameTime() const { return _frameTime; }

    void SetTsNow(const ITsNow* clock) { _tsNow = clock; }
    void SetDesign(const References* design) { _design = design; }
    void SetAnalytics(IAnalytics* analytics) { _analytics = analytics; }
    void SetAdverts(const IAdverts* adverts) { _adverts = adverts; }
    void SetScene(SceneQueries* scene) { _scene = scene; }
    void SetPlayer(IEntity* player) { _player = player; }
    void SetFrameTime(float seconds) { _frameTime = seconds; }

 private:
    template <class Part>
    static Part& Need(Part* part, const char* name) {
        if (!part) throw std::logic_error(std::string("the game has no ") + name + " yet");
        return *part;
    }

    GameContext* _previous;
    const ITsNow* _tsNow = nullptr;
    const References* _design = nullptr;
    IAnalytics* _analytics = nullptr;
    const IAdverts* _adverts = nullptr;
    SceneQueries* _scene = nullptr;
    IEntity* _player = nullptr;
    float _frameTime = 0;
};

}  // namespace game
