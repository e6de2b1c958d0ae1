/*
 * Lays the packs of a tab out in sections and creates their cards, with a separate kind of section
 * that counts down a boost. Build walks the pack ids in order and keeps one section open at a
 * time; a pack that does not match it or does not fit opens the next. A builder lives only while
 * its section is being filled, whereas sections and cards are kept in lists until Dispose.
 */
#include "shop/ui/screen/ShopSections.h"

#include "app/GameManager.h"
#include "design/GameContext.h"
#include "platform/scene/Fields.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "shop/ui/screen/ShopPackController.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void ShopSectionController::AddPackController(ShopPackController& card) { _cards.emplace_back(&card); }

void ShopTimeBoostSectionController::Read(Fields& fields) {
    fields.Need("running", _container.Go);
    fields.Need("time", _container.Time);
}

void ShopTimeBoostSectionController::Dispose() {
    _subscriptions.Clear();
    _resource = nullptr;
}

void ShopTimeBoostSectionController::SetResource(IResource& resource) {
    // Drops the subscription to an earlier resource, so the section follows one resource even when
    // several boost packs land in it.
    _subscriptions.Clear();
    _resource = &resource;
    _subscriptions.Add<&ShopTimeBoostSectionController::Refresh>(_resource->AmountChanged, this);
    Refresh();
}

void ShopTimeBoostSectionController::OnFrame() {
    // Once the boost has run out the section is inactive and stops ticking; a change of the
    // resource's amount calls Refresh and can show it again.
    if (_resource && _container.Go->IsActive()) Refresh();
}

void ShopTimeBoostSectionController::Refresh() {
    // The amount is a point in time, not a duration: with 1000 stored and a clock at 940, 60 are
    // left; at 1000 the section hides.
    const double left = _resource->Amount() - GameContext::Current().TsNow().Now();
    _container.Go->SetActive(left > 0);
    if (left > 0) _container.Time->SetText(TextHelper::ParsTime(left));
}

ShopSectionBuilder::ShopSectionBuilder(const ShopSectionViewDescription& section, SceneObject& content)
    : SectionController(MakeChild<ShopSectionController>(section.Template(), content)), _section(section) {}

bool ShopSectionBuilder::CanAddPack(const ShopPackViewDescription& pack) const {
    // With room for 4 and 3 already taken, a pack of size 1 still fits and one of size 2 does not.
    return pack.Section() == _section.Id() && _section.MaxPacksSize() - _weight >= pack.Size();
}

ShopPackController* ShopSectionStandardBuilder::BuildPack(GameManager& manager, ShopDialogController& shop,
                                                          const ShopPackViewDescription& pack) {
    auto& card = MakeChild<ShopPackController>(pack.Template(), *SectionController.Object());
    card.Object()->SetName(pack.Id());
    card.Init(manager, shop, pack);
    SectionController.AddPackController(card);
    _weight += pack.Size();
    return &card;
}

ShopPackController* ShopTimeBoostSectionBuilder::BuildPack(GameManager& manager, ShopDialogController&,
                                                           const ShopPackViewDescription& pack) {
    // The pack takes up room like any other, though it gets no card.
    _weight += pack.Size();
    const std::string& boost = dynamic_cast<const ShopPackTimeBoostViewDescription&>(pack).Resource();
    dynamic_cast<ShopTimeBoostSectionController&>(SectionController)
        .SetResource(manager.Player()->Resources()[boost]);
    // Null keeps Build from listing a card for this pack.
    return nullptr;
}

void ShopSectionsBuilder::Build(GameManager& manager, ShopDialogController& shop,
                                const std::vector<std::string>& packIds, SceneObject& content) {
    const ShopViewDescription& layout = shop.ViewDescription();
    std::unique_ptr<ShopSectionBuilder> builder;
    for (const std::string& id : packIds) {
        const ShopPackViewDescription& pack = layout.PacksViewDescriptions()[id];
        // A skipped pack takes no room and does not close the open section.
        if (!pack.IsPackCanBeBuild(*manager.Player())) continue;
        // Only the latest section is considered, so packs for sections A, B, A make three
        // sections, not two.
        if (!builder || !builder->CanAddPack(pack)) {
            const ShopSectionViewDescription& section = layout.Sections()[pack.Section()];
            builder = FactoryManager::Factory().Build<ShopSectionBuilder>(section.Type(), section, content);
            // Recorded at once, because the builder is replaced when the next section starts,
            // while the section itself stays.
            _sections.emplace_back(&builder->SectionController);
        }
        if (ShopPackController* card = builder->BuildPack(manager, shop, pack))
            ShopPackControllers.emplace_back(card);
    }
}

void ShopSectionsBuilder::Dispose() {
    // Each list is emptied before its items are disposed, and cards go before the sections that
    // are their parents.
    for (const auto& card : std::exchange(ShopPackControllers, {})) card->Dispose();
    for (const auto& section : std::exchange(_sections, {})) section->Dispose();
}

}  // namespace game
