#pragma once

#include "ui/ControllerBase.h"

#include <string>

namespace game {

class GameManager;

enum class CacheType { GUI, Object };

/// Base of pooled scene objects: health bars, arrows, markers. Take one from ObjectsCacheManager, place it
/// and initialise it (which calls InnerInit); Dispose returns it. The pool never activates or hides an
/// object.
class PoolItemController : public ControllerBase {
 public:
    /// Returns the object to its pool, provided it went through InnerInit.
    void Dispose() override;
    /// Runs when the object returns to its pool. Overrides reset their look and call the base.
    virtual void Prepare() { _state = false; }

    const std::string& Key() const { return _key; }
    void SetKey(std::string key) { _key = std::move(key); }
    /// True from the pool's Add until the first Take.
    bool State() const { return _state; }
    void SetState(bool state) { _state = state; }
    CacheType Type() const { return _type; }
    void SetType(CacheType type) { _type = type; }
    bool IsInited() const { return _manager != nullptr; }

 protected:
    void InnerInit(GameManager& manager) { _manager = &manager; }
    /// Valid from InnerInit to Dispose.
    GameManager& Manager() const;

 private:
    friend class ObjectPoolController;

    std::string _key;
    CacheType _type = CacheType::GUI;
    GameManager* _manager = nullptr;
    bool _state = false;
    bool _isIdle = false;  // a direct Release followed by Dispose must not queue the object twice
};

}  // namespace game
