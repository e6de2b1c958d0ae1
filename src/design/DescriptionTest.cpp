/*
 * Checks how tables of descriptions are built through the factory, what their errors say, and how
 * contexts nest. The fixture fills the process-wide factory anew before each test, with rows for
 * the two families Item and Place. Build and ErrorOf then turn JSON text into a table, or into the
 * message of the error that stopped it.
 */
#include "design/Description.h"
#include "design/GameContext.h"

namespace game {
namespace {

struct Item : TypedDescription {
    using Creation = std::unique_ptr<Item>(const std::string& id, const NodePtr& node);
    // The factory calls this constructor with the arguments that Creation lists, so the two
    // signatures have to agree.
    Item(const std::string& id, const NodePtr& node)
        : TypedDescription(id, node), price(RawNodeExtension::GetInt(node, "price", 1)) {}
    int price;
};
struct Weapon : Item {
    using Item::Item;
};
// A second family, whose Creation takes no arguments; it shows that keys are kept per family and
// that a node is not required.
struct Place : ITyped {
    using Creation = std::unique_ptr<Place>();
    const std::string& Type() const override { return type; }
    std::string type = "place";
};

struct DescriptionTest : testing::Test {
    DescriptionTest() {
        FactoryManager::Init([](FactoryBuilder& factory) {
            factory.AddVariant<Item, Item>("simple");
            // "weapon" is registered twice on purpose. The later row wins; otherwise
            // Get<Weapon>("b") in the first test would find a plain Item and throw.
            factory.AddVariant<Item, Item>("weapon");
            factory.AddVariant<Item, Weapon>("weapon");
            factory.AddVariant<Place, Place>("home");
        });
    }
    Descriptions<Item> Build(std::string_view text) {
        return Description::BuildTypedDictionaryDescription<Item>(ParseJson(text).AsNode());
    }
    // Returns "none" when the table builds, so that an error which fails to appear shows up as a
    // mismatch of texts.
    std::string ErrorOf(std::string_view text) {
        try {
            Build(text);
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }
};

TEST_F(DescriptionTest, TableKeepsDocumentOrderAndBuildsByType) {
    // "b" stands before "a", so a table sorted by id would fail the check of the order.
    const Descriptions<Item> items = Build(R"({"b":{"type":"weapon","price":5},"a":{"type":"simple"}})");
    std::string order;
    for (const auto& [id, item] : items) order += id + item->Id() + item->Type() + " ";
    // Key, id and type are joined for each entry: "b" + "b" + "weapon".
    EXPECT_EQ(order, "bbweapon aasimple ");
    EXPECT_EQ(items.Get<Weapon>("b").price, 5);
    EXPECT_EQ(items["a"].price, 1);
    EXPECT_EQ(items.Find("c"), nullptr);
    // An entry of the wrong class and an unknown id are told apart by the type of the exception,
    // while Find reports an unknown id as null.
    EXPECT_THROW(items.Get<Weapon>("a"), std::invalid_argument);
    EXPECT_THROW(items["c"], std::out_of_range);
}

TEST_F(DescriptionTest, ErrorCarriesItsPath) {
    EXPECT_EQ(ErrorOf(R"({"a":{}})"), "a: no class of Item has the type \"\"");
    // "home" is a registered key, but of the family Place, so Item must not find it.
    EXPECT_EQ(ErrorOf(R"({"a":{"type":"home"}})"), "a: no class of Item has the type \"home\"");
    EXPECT_EQ(ErrorOf(R"({"a":{"type":"simple","price":"x"}})"), "a: \"price\": \"x\" is not a number");
    EXPECT_EQ(ErrorOf(R"({"a":1})"), "a: expected a node, found an integer");
}

TEST_F(DescriptionTest, FactoryBuildsANewObjectEachTime) {
    // Both temporaries live until the comparison is done, so a reused address cannot make them
    // look equal.
    EXPECT_NE(FactoryManager::Factory().Build<Place>("home"), FactoryManager::Factory().Build<Place>("home"));
}

TEST_F(DescriptionTest, ContextRestoresThePreviousOne) {
    // This has to run before `outer` exists, while there is no current context.
    EXPECT_THROW(GameContext::Current(), std::logic_error);
    GameContext outer;
    {
        GameContext inner;
        EXPECT_EQ(&GameContext::Current(), &inner);
    }
    EXPECT_EQ(&GameContext::Current(), &outer);
    EXPECT_THROW(outer.TsNow(), std::logic_error);
}

}  // namespace
}  // namespace game
