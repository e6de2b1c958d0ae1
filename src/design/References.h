#pragma once

#include "design/ReferenceSection.h"
#include "platform/base/Event.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class ActionDescription;
class AmountContainer;
class AnalyticsDescription;
class AudioViews;
class AvatarDeathAnimationViews;
class AvatarDescription;
class AvatarViewDescription;
class BehaviourContainer;
class BushObjectViews;
class CollectionViews;
class ContentViews;
class DeathAnimationViews;
class GameSceneViews;
class GlobalMapDescription;
class GlobalMapViewDescription;
class GradeDescription;
class HomeAssaultDescription;
class BehaviourNodeConditionDescriptionContainer;
class BehaviourTreeNodeDescriptionContainer;
class IBuildingCollectionDescription;
class IDownloads;
class IEffectDescription;
class IFurnitureBuildingDescription;
class IGradeableBuildingDescription;
class IStateDescription;
class IWorkbenchDescription;
class IWorkbenchRecipeDescription;
class IWorkbenchSkipTimerDescription;
class InventoryStackViews;
class InventoryViews;
class ItemDescription;
class LocationDecorObjectViews;
class LocationDescription;
class LocationViewDescription;
class LootObjectViews;
class PriceContainer;
class RandomModelsDescription;
class RecipeDescription;
class RecipeViewDescription;
class RequirementContainer;
class ResearchDescription;
class ResourceObjectViews;
class ResourceViewDescription;
class RewardContainer;
class ShopGachaDescription;
class ShopGachaViewDescription;
class ShopInboxItemViewDescription;
class ShopInboxItemsDescription;
class ShopViewDescription;
class ShopViews;
class StructureViews;
class ToolDescription;
class ToolViewDescription;
class TraderItemDescription;
class TraderRecipeDescription;
class TransactionViews;
class TransportDescription;
class TransportViews;
class WeaponDescription;
class WeaponViews;

/// The game's design data: one document, each section of which is a table or a view. Built once, then
/// read-only. A reload creates a new object, so hold descriptions only as long as the models built from them.
///
///     references.Requirements()["night"].Requirement().Check(player);
///
/// This folder only forward-declares the sections' classes. Each class's own folder registers its section's
/// builder; until then the section is a plain node.
///
///     void RegisterRules(References& design) {
///         design.Amounts.BuildWith(CreateDescriptions);
///         design.Effects.BuildWith(CreateTypedDescriptions);
class References : public Tracked {
    std::vector<ReferenceSection*> _sections;  // declared first: the sections below register in it

 public:
    explicit References(void (*registerSections)(References&) = nullptr);
    References(const References&) = delete;

    /// The design data of the running game, also while its tables are being built.
    static const References& Instance();

    /// Reads the names and downloads the document from one of the URLs. After a failed download or build the
    /// next is tried, with exponential backoff. `downloads` outlives this object.
    void Load(IDownloads& downloads, std::vector<std::string> referenceUrls);
    /// The sections are built.
    Event<> OnLoad;
    /// All URLs have failed. The retries go on, and each that fails raises it again.
    Event<> OnLoadFailed;

    /// Builds the sections from a document. The first error aborts and rolls back; it names section, entry
    /// and key.
    void CreateReference(NodePtr document);

    /// A section's raw node; throws when the document lacks it.
    NodePtr GetNode(std::string_view key) const;
    /// The save of a new game. It is a copy, since models write into the nodes they are built from.
    NodePtr EmptySave() const;
    /// The raw sections, each read by the models that are built from it.
    static constexpr std::string_view RawSections[] = {"player",       "characters",       "resources",
                                                       "inventories",  "inventory_stacks", "transaction",
                                                       "loot_objects", "resource_objects", "bush_objects"};

    /// Names for bots.
    std::vector<std::string> Names;

    // For the check of the design data.

    const std::vector<ReferenceSection*>& Sections() const { return _sections; }
    /// Gives GetNode its document without building anything.
    void Open(NodePtr document) { _repositories = std::move(document); }
    /// Builds what the game would build from an entry of a raw section, to surface its errors.
    using Trial = void (*)(const std::string& id, const NodePtr& node);
    void TryWith(std::string_view section, Trial trial) { _trials[section] = trial; }
    const std::map<std::string_view, Trial>& Trials() const { return _trials; }

    // The sections, in the order in which they are built: a description may read those before its own.
    ReferenceView<game::GameSceneViews> SceneViews{_sections, "scene_views"};
    ReferenceView<game::AudioViews> AudioViews{_sections, "audio_views"};
    ReferenceView<game::ContentViews> ContentViews{_sections, "content_view"};
    ReferenceView<game::InventoryStackViews> InventoryStackViews{_sections, "inventory_stack_view"};
    ReferenceView<game::InventoryViews> InventoryViews{_sections, "inventories_view"};
    ReferenceView<game::LootObjectViews> LootObjectViews{_sections, "loot_object_views"};
    ReferenceView<game::ResourceObjectViews> ResourceObjectViews{_sections, "resource_object_views"};
    ReferenceView<game::BushObjectViews> BushObjectViews{_sections, "bush_object_views"};
    ReferenceView<game::WeaponViews> WeaponViews{_sections, "weapon_views"};
    ReferenceView<StructureViews> GradesViews{_sections, "grade_views"};
    ReferenceView<StructureViews> FurnitureViews{_sections, "furniture_views"};
    ReferenceView<game::CollectionViews> CollectionViews{_sections, "collection_views"};
    ReferenceView<game::LocationDecorObjectViews> LocationDecorObjectViews{_sections,
                                                                           "location_decor_object_views"};
    ReferenceTable<LocationDescription> Locations{_sections, "locations"};
    ReferenceTable<WeaponDescription> Weapons{_sections, "weapons"};
    ReferenceTable<ToolDescription> Tools{_sections, "tools"};
    ReferenceTable<ItemDescription> Items{_sections, "items"};
    ReferenceTable<AvatarDescription> Avatars{_sections, "avatars"};
    ReferenceTable<ResearchDescription> Researches{_sections, "researches"};
    ReferenceTable<RecipeDescription> Recipes{_sections, "recipes"};
    ReferenceTable<ActionDescription> Actions{_sections, "actions"};
    ReferenceTable<GlobalMapDescription> GlobalMaps{_sections, "global_maps"};
    ReferenceTable<GradeDescription> Grades{_sections, "builder_grades"};
    ReferenceTable<IGradeableBuildingDescription> BuilderFoundaments{_sections, "builder_foundaments"};
    ReferenceTable<IGradeableBuildingDescription> BuilderWalls{_sections, "builder_walls"};
    ReferenceTable<IFurnitureBuildingDescription> BuilderFurnitures{_sections, "builder_furnitures"};
    ReferenceTable<IWorkbenchSkipTimerDescription> WorkbenchSkipTimers{_sections, "workbench_skip_timers"};
    ReferenceTable<IWorkbenchRecipeDescription> WorkbenchRecipes{_sections, "workbench_recipes"};
    ReferenceTable<IWorkbenchDescription> Workbenches{_sections, "workbenches"};
    ReferenceTable<AmountContainer> Amounts{_sections, "amounts"};
    ReferenceTable<PriceContainer> Prices{_sections, "prices"};
    ReferenceTable<RewardContainer> Rewards{_sections, "rewards"};
    ReferenceTable<RequirementContainer> Requirements{_sections, "requirements"};
    ReferenceTable<IBuildingCollectionDescription> BuilderCollections{_sections, "builder_collections"};
    ReferenceTable<TraderRecipeDescription> TraderRecipes{_sections, "trader_recipes"};
    ReferenceTable<TraderItemDescription> Traders{_sections, "traders"};
    ReferenceTable<IEffectDescription> Effects{_sections, "effects"};
    ReferenceTable<IStateDescription> States{_sections, "states"};
    ReferenceTable<BehaviourContainer> Behaviours{_sections, "behaviours"};
    ReferenceTable<TransportDescription> Transport{_sections, "transport"};
    ReferenceTable<BehaviourTreeNodeDescriptionContainer> BehaviourTreeNodes{_sections,
                                                                             "behaviour_tree_nodes"};
    ReferenceTable<BehaviourNodeConditionDescriptionContainer> BehaviourTreeConditions{
        _sections, "behaviour_tree_conditions"};
    ReferenceTable<ShopGachaDescription> ShopGachasDescriptions{_sections, "shop_gachas"};
    ReferenceTable<game::RandomModelsDescription> RandomModelsDescription{_sections, "randoms"};
    ReferenceView<game::ShopInboxItemsDescription> ShopInboxItemsDescription{_sections, "inbox_items"};
    ReferenceTable<HomeAssaultDescription> HomeAssaultDescriptions{_sections, "home_assaults"};
    ReferenceView<game::DeathAnimationViews> DeathAnimationViews{_sections, "death_animation_views"};
    ReferenceTable<AvatarViewDescription> AvatarsView{_sections, "avatars_view"};
    ReferenceTable<RecipeViewDescription> RecipesView{_sections, "recipes_view"};
    ReferenceTable<ToolViewDescription> ToolsView{_sections, "tools_view"};
    ReferenceTable<LocationViewDescription> LocationsView{_sections, "locations_view"};
    ReferenceTable<GlobalMapViewDescription> GlobalMapsView{_sections, "global_maps_view"};
    ReferenceTable<game::AvatarDeathAnimationViews> AvatarDeathAnimationViews{_sections,
                                                                              "death_animation_associations"};
    ReferenceView<game::TransactionViews> TransactionViews{_sections, "transaction_view"};
    ReferenceTable<ShopViewDescription> ShopViews{_sections, "shop_view"};
    ReferenceView<game::ShopViews> SaleViews{_sections, "sales_view"};
    ReferenceView<game::TransportViews> TransportViews{_sections, "transport_views"};
    ReferenceTable<ResourceViewDescription> ResourceViewDescriptions{_sections, "resources_view"};
    ReferenceTable<ShopGachaViewDescription> ShopGachasViewDescriptions{_sections, "shop_gachas_views"};
    ReferenceTable<ShopInboxItemViewDescription> ShopInboxItemsViewDescriptions{_sections,
                                                                                "inbox_items_view"};
    ReferenceNode Migrations{_sections, "migrations"};
    ReferenceView<AnalyticsDescription> Analytics{_sections, "analytics"};

 private:
    void Download();
    void OnBytes(const std::string& bytes);
    void OnFailed();

    NodePtr _repositories;
    std::map<std::string_view, Trial> _trials;
    IDownloads* _downloads = nullptr;
    std::vector<std::string> _referenceUrls;
    size_t _countRef = 0;  // the URL that is being tried
    int _failures = 0;
};

}  // namespace game
