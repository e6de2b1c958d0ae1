#pragma once

#include "app/pools/PoolItemController.h"
#include "shop/ui/ShopWidgets.h"

#include <memory>

namespace game {

class IResource;
class ShopDialogController;
class ShopPackController;
class ShopPackViewDescription;
class ShopSectionViewDescription;

/// Lets any object of the shop be kept in a pool. The shipped shop pools only its inbox rows.
class ShopPoolItemController final : public PoolItemController {
 public:
    void Init(GameManager& manager) { InnerInit(manager); }
};

/// A row of a tab; its object is the parent of its cards.
class ShopSectionController : public ControllerBase {
 public:
    void AddPackController(ShopPackController& card);

 private:
    std::vector<Handle<ShopPackController>> _cards;
};

struct ShopTimeBoostSectionContainer {
    Handle<SceneObject> Go;  ///< shown while the boost runs
    Handle<Label> Time;
};

/// Counts down a running boost.
class ShopTimeBoostSectionController final : public ShopSectionController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    void OnFrame() override;

    /// The resource that holds the boost's end time.
    void SetResource(IResource& resource);

 private:
    void Refresh();

    ShopTimeBoostSectionContainer _container;
    Handle<IResource> _resource;
};

/// Creates one section and places packs in it. The section's type names the class.
class ShopSectionBuilder {
 public:
    using Creation = std::unique_ptr<ShopSectionBuilder>(const ShopSectionViewDescription& section,
                                                         SceneObject& content);

    ShopSectionBuilder(const ShopSectionViewDescription& section, SceneObject& content);
    virtual ~ShopSectionBuilder() = default;

    /// The pack belongs to this kind of section and fits into the room that is left.
    bool CanAddPack(const ShopPackViewDescription& pack) const;
    /// Null where a pack gets no card.
    virtual ShopPackController* BuildPack(GameManager& manager, ShopDialogController& shop,
                                          const ShopPackViewDescription& pack) = 0;

    ShopSectionController& SectionController;

 protected:
    int _weight = 0;  // the sizes of the packs placed so far

 private:
    const ShopSectionViewDescription& _section;
};

class ShopSectionStandardBuilder final : public ShopSectionBuilder {
 public:
    using ShopSectionBuilder::ShopSectionBuilder;
    ShopPackController* BuildPack(GameManager& manager, ShopDialogController& shop,
                                  const ShopPackViewDescription& pack) override;
};

class ShopTimeBoostSectionBuilder final : public ShopSectionBuilder {
 public:
    using ShopSectionBuilder::ShopSectionBuilder;
    ShopPackController* BuildPack(GameManager& manager, ShopDialogController& shop,
                                  const ShopPackViewDescription& pack) override;
};

/// Lays the packs of one tab out in sections, in their order.
class ShopSectionsBuilder {
 public:
    void Build(GameManager& manager, ShopDialogController& shop, const std::vector<std::string>& packIds,
               SceneObject& content);
    void Dispose();

    std::vector<Handle<ShopPackController>> ShopPackControllers;

 private:
    std::vector<Handle<ShopSectionController>> _sections;
};

}  // namespace game
