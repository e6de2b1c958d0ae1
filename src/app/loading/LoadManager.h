#pragma once

#include "app/ManagerBase.h"

#include <map>
#include <string>
#include <string_view>

namespace platform {
class Sprite;
}

namespace game {

class LocationScreenController;
class ScreenLoaderBase;

/// Owns the loading screens and the sprite atlases. A scene switch shows the current screen and feeds it the
/// load progress; choose another screen before requesting the switch.
class LoadManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override {}

    void Show();
    void Hide();
    void SetProgress(float progress);
    /// Shows a term in the current screen's status line. Works before Init, too.
    void SetStatus(std::string_view term);
    /// Applies until the next Hide.
    void SetTutorialScreen();
    /// The same for the location screen: true when entering a location, false when leaving for the map.
    void SetLocationScreen(bool isLocation);

    /// By "atlas/name". Null for an empty path; an unknown one is logged as an error.
    const Sprite* GetSprite(std::string_view path) const;
    /// Forgets the sprites whose path contains this one.
    void UnLoadAtlas(std::string_view path);

 private:
    void Choose(ScreenLoaderBase* screen);
    void LoadAtlas(const std::string& path);

    Handle<ScreenLoaderBase> DefaultScreen;
    Handle<ScreenLoaderBase> TutorialScreen;          ///< may be absent
    Handle<LocationScreenController> LocationScreen;  ///< may be absent
    Handle<ScreenLoaderBase> _currentScreen;
    bool _isShow = false;
    std::map<std::string, const Sprite*, std::less<>> _allSprites;
};

}  // namespace game
