#pragma once

#include "shop/ui/screen/ShopSections.h"

namespace game {

class ShopCategoryViewDescription;

struct ShopCategoryContainer {
    Handle<platform::Button> Button;
    Handle<SceneObject> Selector;  ///< shown while the tab is selected
    Handle<Image> Icon;
    Handle<LocalizedLabel> TextLocalize;
    RibbonContainer Ribbon;
    BadgeContainer Badge;
};

/// A tab of the shop: its button, and the content that it shows in the screen's scroll view. The screen
/// enables only the selected one.
class ShopCategoryControllerBase : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    virtual void Init(GameManager& manager, ShopDialogController& shop,
                      const ShopCategoryViewDescription& description, RectTransform& sectionsContent);
    virtual void Show() { SetShown(true); }
    virtual void Hide() { SetShown(false); }

    const ShopCategoryViewDescription& Description() const { return *_description; }
    RectTransform& SectionsContent() const { return *_sectionsContent; }

 protected:
    ShopCategoryContainer _container;
    GameManager* _manager = nullptr;
    ShopDialogController* _shop = nullptr;

 private:
    void SetShown(bool shown);
    void OnButtonClick();

    const ShopCategoryViewDescription* _description = nullptr;
    Handle<RectTransform> _sectionsContent;
};

/// A tab of pack cards. Opened, it loses its badge, and left, the marks on its cards.
class ShopCategoryController final : public ShopCategoryControllerBase {
 public:
    void Init(GameManager& manager, ShopDialogController& shop,
              const ShopCategoryViewDescription& description, RectTransform& sectionsContent) override;
    void Dispose() override;
    void Show() override;
    void Hide() override;
    void OnFrame() override;

    /// The marked cards plus the category's fixed "marked_count".
    int MarkedCount() const;

    ShopSectionsBuilder SectionsBuilder;

 private:
    void UnmarkAllPacks();
    /// The category's ribbon advertises its packs, so it goes with the last one that can be had.
    void UpdateRibbon();
};

}  // namespace game
