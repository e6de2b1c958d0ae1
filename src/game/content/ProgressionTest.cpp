/*
 * Works out by repeated passes over the raw design document what can be reached without the shop,
 * and lists the ids that are left over. The constructor does the whole search. It starts from the
 * global maps and the locations, where Visit and Collect call each other to follow whatever a
 * value gives. CraftAndTrade and Build then add what the items owned so far can pay for, until a
 * pass finds nothing new. Unreached only compares a section with the result, so a design has to be
 * changed before a Progression is made from it.
 */
#include "design/RawNodeExtension.h"
#include "design/content/DesignFiles.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

using Kind = JsonValue::Kind;
using Ids = std::set<std::string, std::less<>>;

/// What a player can come to own without the shop: all that the locations hold, and all that can be made of
/// it.
class Progression {
 public:
    explicit Progression(NodePtr design) : _design(std::move(design)) {
        Collect(Section("global_maps"));
        for (const JsonEntry& location : Section("locations")) Collect(location.Value());
        // Both sets only grow, so an unchanged sum means that the last pass found nothing. One
        // pass is not enough: a recipe late in the order may yield the item that pays for an
        // earlier one.
        for (size_t before = 0; before != _items.size() + _visited.size();) {
            before = _items.size() + _visited.size();
            CraftAndTrade();
            Build();
        }
    }

    /// The ids of a section that were never reached.
    std::vector<std::string> Unreached(const std::string& section) const {
        std::vector<std::string> ids;
        for (const JsonEntry& entry : Section(section)) {
            const std::string id(entry.Key());
            if (!_visited.contains(section + "/" + id)) ids.push_back(id);
        }
        return ids;
    }

 private:
    NodePtr Section(std::string_view key) const { return Raw::GetNode(_design, key); }

    // The pair is recorded before its entry is followed, so entries that refer to each other in a
    // circle end here. Stacks also go into `_items`, the set that decides what can be paid.
    void Visit(const std::string& section, std::string_view id) {
        if (!_visited.insert(section + "/" + std::string(id)).second) return;
        if (section == "inventory_stacks") _items.emplace(id);
        Collect(Raw::GetNode(Section(section), id));
    }

    /// Follows everything in the value that gives an item or puts something into a location.
    void Collect(const JsonValue& value) {
        // A list is walked element by element and then leaves at the next check, as plain values
        // do. A bare text is followed only where its key or the type of its node gives it a
        // meaning.
        if (value.GetKind() == Kind::List)
            std::ranges::for_each(*value.AsList(), [&](auto& v) { Collect(v); });
        if (value.GetKind() != Kind::Node) return;
        const NodePtr node = value.AsNode();
        const JsonValue* typeValue = node->Find("type");
        const std::string_view type =
            typeValue && typeValue->GetKind() == Kind::Text ? typeValue->AsText() : "";
        const auto text = [&](const char* key) { return Raw::GetString(node, key, ""); };

        if (type.ends_with("inventory_stack")) Visit("inventory_stacks", text("stack"));
        if (type == "new_item") Visit("inventory_stacks", text("item"));
        if (type == "spawn_avatar") Visit("avatars", text("avatar"));
        // An id that the rewards section lacks is passed over.
        if (type == "external" && Section("rewards")->Contains(text("id"))) Visit("rewards", text("id"));
        for (const JsonEntry& entry : node) CollectField(std::string(entry.Key()), entry.Value());
    }

    void CollectField(const std::string& key, const JsonValue& value) {
        // What a requirement or a price names is asked for, not given, so it must not count as
        // reached. The same goes for set_price_reward, which CraftAndTrade reads as the price of
        // an offer.
        if (key.ends_with("requirement") || key.ends_with("price") || key == "set_price_reward") return;
        if (key == "stack_id") Visit("inventory_stacks", value.AsText());
        // The keys of such a node are ids, and the field's own key is also the name of their
        // section. The exception is unique_avatars, whose ids belong to avatars.
        const bool spawns = key == "resource_objects" || key == "loot_objects" || key.ends_with("avatars");
        if (spawns && value.GetKind() == Kind::Node) {
            for (const JsonEntry& entry : value.AsNode())
                Visit(key == "unique_avatars" ? "avatars" : key, entry.Key());
        }
        // Each item is itself a list with the stack's id in front.
        if (key == "equip_items" || key == "inventory_items") {
            for (const JsonValue& item : value.AsList())
                Visit("inventory_stacks", (*item.AsList())[0].AsText());
        }
        if (key == "furnitures") {
            for (const JsonValue& piece : value.AsList()) {
                const std::string id = Raw::GetString(piece.AsNode(), "id", "");
                // Only a piece that cannot be picked up counts by standing in a location. Any
                // other has to be reached in another way, such as by its build price.
                if (Raw::GetBool(Raw::GetNode(Section("builder_furnitures"), id), "not_pickable", false)) {
                    Visit("builder_furnitures", id);
                }
            }
        }
        if (key == "replace_furniture_id") Visit("builder_furnitures", value.AsText());
        Collect(value);
    }

    // Amounts are ignored: an item that can be had once is taken to be available in any number. An
    // empty node passes.
    bool HasAll(const NodePtr& amounts) const {
        return std::ranges::all_of(*amounts,
                                   [&](const JsonEntry& entry) { return _items.contains(entry.Key()); });
    }
    // A price of any type other than inventory_stacks counts as one that cannot be paid.
    bool CanPay(const NodePtr& owner, std::string_view key) const {
        const NodePtr price = Raw::GetNode(owner, key);
        return Raw::GetString(price, "type", "") == "inventory_stacks" &&
               HasAll(Raw::GetNode(price, "stacks"));
    }

    void CraftAndTrade() {
        for (const JsonEntry& recipe : Section("recipes")) {
            if (CanPay(recipe.Value().AsNode(), "price")) Visit("recipes", recipe.Key());
        }
        for (const JsonEntry& offer : Section("trader_recipes")) {
            const NodePtr price =
                Raw::GetNode(Raw::GetNode(offer.Value().AsNode(), "set_price_reward"), "stack");
            if (_items.contains(Raw::GetString(price, "stack_id", ""))) Visit("trader_recipes", offer.Key());
        }
    }

    void Build() {
        for (const JsonEntry& entry : Section("builder_furnitures")) {
            const NodePtr piece = entry.Value().AsNode();
            if (CanPay(piece, "build_price")) Visit("builder_furnitures", entry.Key());
            // The piece may have been reached in an earlier pass or in a location, not just by the
            // price above. Its workbench and collection are of use only from then on.
            if (!_visited.contains("builder_furnitures/" + std::string(entry.Key()))) continue;
            if (piece->Contains("workbench")) Produce(Raw::GetString(piece, "workbench", ""));
            if (piece->Contains("collection")) {
                const std::string id = Raw::GetString(piece, "collection", "");
                const NodePtr collection = Raw::GetNode(Section("builder_collections"), id);
                if (HasAll(Raw::GetNode(collection, "collections"))) Visit("builder_collections", id);
            }
        }
    }

    void Produce(const std::string& workbench) {
        for (const JsonEntry& entry :
             Raw::GetNode(Raw::GetNode(Section("workbenches"), workbench), "recipes")) {
            const NodePtr recipe = Raw::GetNode(Section("workbench_recipes"), entry.Key());
            // Only the id at the front of the price is looked at, not the amount.
            if (!_items.contains(Raw::GetString(Raw::GetArray(recipe, "price"), 0, ""))) continue;
            Visit("workbench_recipes", entry.Key());
            // The reward is a plain list, which Collect would walk without recognising the id in
            // it, so the item is visited here.
            Visit("inventory_stacks", Raw::GetString(Raw::GetArray(recipe, "reward_stack"), 0, ""));
        }
    }

    NodePtr _design;
    Ids _items;
    Ids _visited;  // "section/id"
};

TEST(ProgressionTest, EverythingCanBeFoundMadeOrBuilt) {
    const Progression progression(DesignFiles().Document());
    for (const char* section : {"recipes", "workbench_recipes", "trader_recipes", "builder_furnitures",
                                "builder_collections", "resource_objects", "loot_objects"}) {
        EXPECT_THAT(progression.Unreached(section), testing::IsEmpty()) << section;
    }
    // The well is an item only for its name and picture: it is built in place.
    EXPECT_THAT(progression.Unreached("inventory_stacks"), testing::ElementsAre("well"));
}

TEST(ProgressionTest, WithoutTheReeveTheWirelessCannotBeFinished) {
    const NodePtr design = DesignFiles().Document();
    // The empty entry keeps the id in its section but gives nothing, so whatever comes from the
    // reeve alone drops out of reach.
    Raw::GetNode(design, "avatars")->Set("reeve", JsonNode::Make());
    EXPECT_THAT(Progression(design).Unreached("builder_collections"),
                testing::ElementsAre("buildingsite_radiotable"));
}

}  // namespace
}  // namespace game
