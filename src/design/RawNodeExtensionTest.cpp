/*
 * Pins down how the typed reads convert a value, when they fail and when they fall back to the
 * default. The tests parse short JSON texts, read from them and compare the value, the error text
 * or the exception type. They also fix which reads hand out the stored object and which a detached
 * one, since models write into the nodes they get.
 */
#include "design/RawNodeExtension.h"

namespace game {
namespace {

// Returns the text of the JsonError that the read throws, or "none" when it throws nothing.
// Another exception type passes through and fails the test.
template <class Read>
std::string ErrorOf(Read read) {
    try {
        read();
        return "none";
    } catch (const JsonError& error) {
        return error.what();
    }
}

struct RawNodeExtensionTest : testing::Test {
    NodePtr Node(std::string_view text) { return ParseJson(text).AsNode(); }
};

TEST_F(RawNodeExtensionTest, IntegerConvertsFromOtherTypes) {
    // No expected value equals the default 7, so a read that fell back silently would show. Halves
    // go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. The range applies after rounding, so
    // 2147483647.4 still fits.
    const std::pair<const char*, int> cases[] = {
        {"null", 0},    {"12", 12}, {"\" +12 \"", 12},
        {"2.5", 2},     {"3.5", 4}, {"-2.5", -2},
        {"true", 1},    {"5.0", 5}, {"2147483647.4", 2147483647},
        {"\"-7\"", -7},
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(Raw::GetInt(Node("{\"a\":" + std::string(text) + "}"), "a", 7), expected) << text;
    }
    EXPECT_EQ(Raw::GetInt(JsonNode::Make(), "a", 7), 7);
}

TEST_F(RawNodeExtensionTest, ConversionErrorNamesTheKey) {
    // The number -2147483648.6 rounds to -2147483649, one below the smallest int32_t. A text is
    // stricter than a number: "2.5" is refused where 2.5 would round, and an empty text is an
    // error where null reads as 0.
    const std::pair<const char*, const char*> cases[] = {
        {"2147483648", "\"a\": the number 2147483648 is out of range"},
        {"-2147483648.6", "out of range"},
        {"1e300", "out of range"},
        {"\"2.5\"", "\"2.5\" is not a number"},
        {"\"\"", "is not a number"},
        {"\"99999999999\"", "out of range"},
        {"{}", "found a node"},
    };
    for (const auto& [text, part] : cases) {
        const NodePtr node = Node("{\"a\":" + std::string(text) + "}");
        EXPECT_THAT(ErrorOf([&] { Raw::GetInt(node, "a", 7); }), testing::HasSubstr(part)) << text;
    }
    // The largest int64_t is about 9.22e18, so 9.3e18 no longer fits.
    EXPECT_THAT(ErrorOf([&] { Raw::GetLong(Node("{\"a\":9.3e18}"), "a", 0); }),
                testing::HasSubstr("out of range"));
    EXPECT_THAT(ErrorOf([&] { Raw::GetDouble(Node("{\"a\":\"nan\"}"), "a", 0); }),
                testing::HasSubstr("not a number"));
    // A null parent is an error; the default stands in only for a key missing from an existing
    // node.
    EXPECT_THAT(ErrorOf([&] { Raw::GetInt(NodePtr(), "a", 7); }), testing::HasSubstr("a node that is null"));
}

TEST_F(RawNodeExtensionTest, TextsAndBooleans) {
    const NodePtr node = Node(R"({"n":15,"t":true,"d":0.1,"none":null,"yes":"yes","true":"TRUE ","zero":0})");
    EXPECT_EQ(Raw::GetString(node, "absent", "x"), "x");
    EXPECT_EQ(
        Raw::GetString(node, "n", "x") + Raw::GetString(node, "t", "x") + Raw::GetString(node, "d", "x"),
        "15True0.1");
    // Null converts to 0 or false, but a single string read refuses it.
    EXPECT_THAT(ErrorOf([&] { Raw::GetString(node, "none", "x"); }), testing::HasSubstr("\"none\""));
    EXPECT_TRUE(Raw::GetBool(node, "true", false));
    // The default is the opposite of the expected result, which proves that the stored value was
    // used.
    EXPECT_FALSE(Raw::GetBool(node, "zero", true));
    EXPECT_FALSE(Raw::GetBool(node, "none", true));
    EXPECT_THROW(Raw::GetBool(node, "yes", true), JsonError);
}

TEST_F(RawNodeExtensionTest, ChildrenAreTheStoredObjects) {
    const NodePtr node = Node(R"({"p":{},"none":null,"number":1,"list":[{"id":1}]})");
    Raw::GetNode(node, "p")->Set("hp", 1);
    // This write goes to a detached node, so "absent" must not appear in the text compared below,
    // while the writes to "p" and "list" must.
    Raw::TryGetNode(node, "absent")->Set("hp", 1);
    Raw::GetArray(node, "list")->Add(2);
    EXPECT_EQ(WriteJson(node), R"({"p":{"hp":1},"none":null,"number":1,"list":[{"id":1},2]})");
    EXPECT_FALSE(Raw::TryGetNode(node, "none"));
    // A call through the null node raises JsonError, which the callers' error handling can catch.
    EXPECT_THROW(Raw::TryGetNode(node, "none")->Size(), JsonError);
    EXPECT_THROW(Raw::TryGetNode(node, "number"), JsonError);
    EXPECT_THROW(Raw::GetNode(node, "absent"), JsonError);
    EXPECT_FALSE(Raw::GetObjectList(node, "number"));
    EXPECT_EQ(Raw::GetObjectList(node, "absent")->Size(), 0u);
}

TEST_F(RawNodeExtensionTest, TypedListIsReadAsAWhole) {
    const NodePtr node =
        Node(R"({"mixed":[1,null,"b"],"none":null,"text":"b","bytes":[0,255],"nodes":[{},null]})");
    // Inside a list null becomes an empty string, unlike the single read above.
    EXPECT_EQ(Raw::GetStringList(node, "mixed"), (std::vector<std::string>{"1", "", "b"}));
    EXPECT_THROW(Raw::GetIntList(node, "mixed"), JsonError);
    // A key that holds null is present, so it fails and does not count as an empty list.
    EXPECT_THROW(Raw::GetStringList(node, "none"), JsonError);
    EXPECT_THROW(Raw::GetStringList(node, "text"), JsonError);
    EXPECT_EQ(Raw::GetByteList(node, "bytes"), (std::vector<uint8_t>{0, 255}));
    EXPECT_FALSE(Raw::GetNodeList(node, "nodes")[1]);
    EXPECT_TRUE(Raw::GetFloatList(node, "absent").empty());
}

TEST_F(RawNodeExtensionTest, OutOfRangeIndexGivesTheDefault) {
    const ListPtr list = ParseJson(R"([[1,2],{"id":1}])").AsList();
    EXPECT_EQ(Raw::GetInt(list, -1, 9), 9);
    EXPECT_EQ(Raw::GetInt(list, 2, 9), 9);
    EXPECT_EQ(Raw::GetIntList(list, 0), (std::vector<int32_t>{1, 2}));
    EXPECT_TRUE(Raw::GetIntList(list, 2).empty());
    // The list reads differ outside the list: GetIntList is empty past the end but throws for a
    // negative index, and GetStringList throws past the end.
    EXPECT_THROW(Raw::GetIntList(list, -1), JsonError);
    EXPECT_THROW(Raw::GetStringList(list, 2), JsonError);
    EXPECT_EQ(Raw::TryGetNode(list, 1), list->begin()[1].AsNode());
    EXPECT_EQ(Raw::TryGetNode(list, 2)->Size(), 0u);
    // Numbers after the third are ignored; fewer than three are an error.
    EXPECT_EQ(Raw::GetVector3({1, 2, 3, 4}), Vector3(1, 2, 3));
    EXPECT_THROW(Raw::GetVector3({1, 2}), JsonError);
}

}  // namespace
}  // namespace game
