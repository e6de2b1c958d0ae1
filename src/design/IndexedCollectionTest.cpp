/*
 * Checks the indexed collection through a small tree model: its save format, its lookups, its
 * events and its error for a broken save. The fixture serves as the clock and gathers the events
 * in `log`, so one string comparison covers both their order and their content. Saves are compared
 * as exact text, so the order of keys matters too.
 */
#include "design/GameContext.h"
#include "design/IndexedCollection.h"
#include "design/IndexedItem.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Tree : IModel, ILiveModel {
    // `amount` writes into `node`, so `node` has to be declared before it. A save without an
    // amount starts at 3.
    Tree(std::string id, const NodePtr& save)
        : id(std::move(id)), amount(node, "amount", RawNodeExtension::GetInt(save, "amount", 3)) {}
    const LiveNode& Node() const override { return node; }
    void Chop() {
        amount = amount - 1;
        Changed.Raise();
    }

    std::string id;
    LiveNode node;
    Saved<int32_t> amount;
    Event<> Changed;
};

struct NoContext {};

class Trees : public IndexedCollection<Tree, NoContext> {
 public:
    Trees(const ITsNow& tsNow, const NodePtr& save) : IndexedCollection(tsNow, {}) { Load(save); }

 private:
    Owned<Tree> BuildItem(const std::string& id, const NodePtr& save) override {
        return MakeOwned<Tree>(id, save);
    }
    const std::string& GetDescriptionId(const Tree& tree) const override { return tree.id; }
    const std::string& GetItemId(const Tree& tree) const override { return tree.id; }
    void AttachItem(Tree& tree) override { tree.Changed.Add<&Trees::CallChanged>(this); }
    void DetachItem(Tree& tree) override { tree.Changed.Remove<&Trees::CallChanged>(this); }
};

struct IndexedCollectionTest : testing::Test, ITsNow, Tracked {
    double Now() const override { return 0; }

    // The collection cannot be copied; it is returned as a temporary that is built directly in the
    // caller's variable.
    Trees Load(std::string_view save) { return Trees(*this, ParseJson(save).AsNode()); }
    void Record(Trees& trees) {
        trees.Added.Add(this, [&](auto& all, Tree& tree) { log += "+" + all.GetIndex(tree); });
        // The removed tree has no index any more, so its id is logged, with the count that is
        // left.
        trees.Removed.Add(this,
                          [&](auto& all, Tree& tree) { log += "-" + tree.id + std::to_string(all.Count()); });
        trees.Changed.Add(this, [&](auto&) { log += "c "; });
    }

    std::string log;
};

TEST_F(IndexedCollectionTest, IndexIsNeverReusedAndTheSaveNodeStaysCurrent) {
    Trees trees(*this, JsonNode::Make());
    EXPECT_EQ(WriteJson(trees.Serialize()), R"({"index":0,"items":{}})");
    // The trees get the indexes 0, 1 and 2. Removing "1" leaves a gap, "ash" gets 3, and the saved
    // next index is 4.
    for (const char* id : {"oak", "fir", "oak"}) trees.AddItem(id);
    trees.RemoveItem("1");
    EXPECT_EQ(trees.AddItem(MakeOwned<Tree>("ash", JsonNode::Make())), "3");
    trees.GetItem("2")->Chop();
    constexpr auto saved =
        R"({"index":4,"items":{"0":{"description_id":"oak","item":{"amount":3}},)"
        R"("2":{"description_id":"oak","item":{"amount":2}},"3":{"description_id":"ash","item":{"amount":3}}}})";
    EXPECT_EQ(WriteJson(trees.Serialize()), saved);
    // Loading and saving again must give the same text, including the gap at "1".
    EXPECT_EQ(WriteJson(Load(saved).Serialize()), saved);
}

TEST_F(IndexedCollectionTest, ItemsAreFoundByIndexAndById) {
    Trees trees = Load(R"({"index":5,"items":{"2":{"description_id":"oak","item":{}}}})");
    // The save's next index is 5, so this oak becomes "5" although only "2" is in use.
    trees.AddItem("oak");
    EXPECT_EQ(trees["oak"], std::vector({trees.GetItem("2"), trees.GetItem("5")}));
    EXPECT_EQ(trees["fir"].size(), 0);
    EXPECT_TRUE(trees.ContainsKey("oak"));
    EXPECT_FALSE(trees.ContainsKey("2"));
    EXPECT_EQ(trees.GetItem("oak"), nullptr);
    EXPECT_THROW(trees.RemoveItem("0"), std::out_of_range);
    // Items are told apart by address, so another tree with the same id is not a member.
    EXPECT_THROW(trees.GetIndex(Tree("oak", JsonNode::Make())), std::invalid_argument);
}

TEST_F(IndexedCollectionTest, EventsAreOrderedAndOnlyFromMembers) {
    Trees trees = Load(R"({"index":1,"items":{"0":{"description_id":"oak","item":{}}}})");
    Record(trees);
    trees.AddItem("fir");
    const auto oak = trees.GetItem("0");
    oak->Chop();
    trees.RemoveItem("0");
    oak->Chop();
    // Adding "fir" gives "+1c ", chopping the oak "c ", and removing it "-oak1c ": Changed follows
    // each of the others, and the count is already down to 1 when Removed is raised.
    EXPECT_EQ(log, "+1c c -oak1c ");
}

TEST_F(IndexedCollectionTest, MissingItemNodeThrowsWithItsIndex) {
    try {
        Load(R"({"items":{"7":{"description_id":"oak"}}})");
        FAIL();
    } catch (const std::exception& error) {
        // The message has to name both the entry's index and the missing key.
        EXPECT_THAT(error.what(), testing::AllOf(testing::HasSubstr("7"), testing::HasSubstr("item")));
    }
}

TEST_F(IndexedCollectionTest, ReferenceToAnItemIsSaved) {
    const IndexedItem item("oak", "2");
    EXPECT_EQ(WriteJson(item.Serialize()), R"({"id":"oak","index":"2"})");
    EXPECT_EQ(IndexedItem(item.Serialize()), item);
}

}  // namespace
}  // namespace game
