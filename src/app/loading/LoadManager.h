#pragma once

#include "app/ManagerBase.h"

#include <map>
#include <string>
#include <string_view>

namespace platform {
class Sprite;
}

namespace game {

class ScreenLoaderBase;

/// Owns the loading screens and the sprites of the game. Whoever changes the scene shows the present screen
/// and tells it how far things are; whoever wants another one for that chooses it before.
class LoadManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override {}

    void Show();
    void Hide();
    void SetProgress(float progress);
    /// For the next showing only.
    void SetTutorialScreen();

    /// "UI/backpack". None for an empty path; an unknown one is logged.
    const Sprite* GetSprite(std::string_view path) const;
    /// Forgets the sprites whose path contains this one.
    void UnLoadAtlas(std::string_view path);

 private:
    void LoadAtlas(const std::string& path);

    Handle<ScreenLoaderBase> DefaultScreen;
    Handle<ScreenLoaderBase> TutorialScreen;  ///< may be absent
    Handle<ScreenLoaderBase> _currentScreen;
    bool _isShow = false;
    std::map<std::string, const Sprite*, std::less<>> _allSprites;
};

}  // namespace game
