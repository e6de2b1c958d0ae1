/*
 * Routes the calls of a load to one current screen and keeps the loaded sprites by path. The
 * default screen is current from Read on. Another one chosen while nothing is shown serves the
 * next Show, and Hide gives the role back to the default.
 */
#include "app/loading/LoadManager.h"

#include "app/loading/LocationScreenController.h"
#include "app/loading/ScreenLoaderBase.h"
#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/ui/sprites/Sprite.h"

#include <utility>

namespace game {

void LoadManager::Read(Fields& fields) {
    fields.Need("defaultScreen", DefaultScreen);
    fields.Get("locationScreen", LocationScreen);
    fields.Get("tutorialScreen", TutorialScreen);
    _currentScreen = DefaultScreen;
}

void LoadManager::Init(GameManager& manager) {
    for (const char* atlas : {"UI", "Store", "GlobalMap", "items"}) LoadAtlas(atlas);
    DefaultScreen->Init(manager);
    // The cast gives both entries one pointer type, which the braced list needs.
    for (ScreenLoaderBase* screen :
         {TutorialScreen.Get(), static_cast<ScreenLoaderBase*>(LocationScreen.Get())}) {
        if (!screen) continue;
        screen->Init(manager);
        screen->RootObject().SetActive(false);
    }
    _currentScreen = DefaultScreen;
    // A reload may have begun behind one of the screens that were just deactivated.
    if (_isShow) DefaultScreen->Show();
}

void LoadManager::Show() {
    // A repeated Show is ignored, so the fade and the screen's state don't start over.
    if (std::exchange(_isShow, true)) return;
    _currentScreen->Show();
}

void LoadManager::Hide() {
    _isShow = false;
    // Works without a preceding Show, too, since the default screen is up from the start. The old
    // screen fades out by itself while the default one is already current.
    std::exchange(_currentScreen, DefaultScreen)->Hide();
}

void LoadManager::SetProgress(float progress) { _currentScreen->SetProgress(progress); }

void LoadManager::SetStatus(std::string_view term) { _currentScreen->SetStatus(term); }

void LoadManager::SetTutorialScreen() { Choose(TutorialScreen.Get()); }

void LoadManager::SetLocationScreen(bool isLocation) {
    if (LocationScreen) LocationScreen->SetLoadType(isLocation);
    Choose(LocationScreen.Get());
}

/// While a screen is up it stays the current one, or Hide would miss it and it would cover the game for good.
void LoadManager::Choose(ScreenLoaderBase* screen) {
    if (screen && !_isShow) _currentScreen = screen;
}

const Sprite* LoadManager::GetSprite(std::string_view path) const {
    if (path.empty()) return nullptr;
    const auto it = _allSprites.find(path);
    if (it != _allSprites.end()) return it->second;
    LogError("sprite error load -> " + std::string(path));
    return nullptr;
}

void LoadManager::LoadAtlas(const std::string& path) {
    for (const std::string& sprite : Sprite::PathsIn(path)) {
        // Only sprites that loaded are stored, so a path found by GetSprite never yields null.
        if (const Sprite* loaded = Sprite::Get(sprite)) _allSprites[sprite] = loaded;
    }
}

void LoadManager::UnLoadAtlas(std::string_view path) {
    // Matches anywhere in the path, not just at its start: "UI" drops "UI/axe" and whatever else
    // contains "UI".
    std::erase_if(_allSprites,
                  [&](const auto& sprite) { return sprite.first.find(path) != std::string::npos; });
}

}  // namespace game
