/*
 * Pins down how JSON values are parsed, changed, written and copied. Many tests compare the
 * written text, since that shows the order of keys and the kind of each number at once. `ErrorOf`
 * turns a parse failure into a string for the tests of error messages. The snapshot tests compare
 * a restored tree with the text or tree it was taken from.
 */
#include "platform/base/Log.h"
#include "platform/json/Json.h"
#include "platform/json/JsonSnapshot.h"

#include <cmath>
#include <limits>

namespace platform {
namespace {

using Kind = JsonValue::Kind;

// Returns "none" for a text that parses, so a wrongly accepted one fails the comparison with a
// clear message.
std::string ErrorOf(std::string_view text) {
    try {
        ParseJson(text);
        return "none";
    } catch (const JsonError& error) {
        return error.what();
    }
}

TEST(JsonTest, DocumentRoundTrips) {
    // 9007199254740993 is 2^53 + 1, which a double cannot hold, so it would change if integers
    // passed through one. `1.0` must keep its point, and `b` before `a` shows that keys are not
    // sorted.
    const std::string text =
        R"({"b":1,"a":1.0,"long":9007199254740993,"least":-9223372036854775808,"tiny":1e-300,"none":null,)"
        R"("flags":[true,false,[],{}],"text":"a \"quoted\"\\ line\n\u0001 and жук","":"a text that stands outside"})";
    EXPECT_EQ(WriteJson(ParseJson(text)), text);
    EXPECT_EQ(WriteJson(ParseJson(WriteJson(ParseJson(text), JsonStyle::Readable))), text);
    EXPECT_EQ(WriteJson(ParseJson(R"({"a":[1,{"b":[]}]})"), JsonStyle::Readable),
              "{\n  \"a\": [\n    1,\n    {\n      \"b\": []\n    }\n  ]\n}");
}

TEST(JsonTest, KindsStayApartAndFloatsAreWrittenShort) {
    NodePtr node = JsonNode::Make();
    node->Set("double", 1.0);
    // Widened to a double, 0.1f would print as 0.10000000149011612. The short form shows that the
    // value remembers being single.
    node->Set("float", 0.1f);
    node->Set("integer", 1);
    node->Set("flag", true);
    node->Set("nothing", NodePtr());
    EXPECT_EQ(WriteJson(node), R"({"double":1.0,"float":0.1,"integer":1,"flag":true,"nothing":null})");
    EXPECT_EQ(node->Find("integer")->AsDouble(), 1.0);
    // The conversion goes one way: an integer reads as a double, but a double does not read as an
    // integer, even if it is whole.
    EXPECT_THROW(node->Find("double")->AsInteger(), JsonError);
    EXPECT_EQ(static_cast<float>(node->Find("float")->AsDouble()), 0.1f);
}

TEST(JsonTest, DuplicateKeyKeepsFirstPositionAndLastValue) {
    EXPECT_EQ(WriteJson(ParseJson(R"({"a":1,"b":2,"a":3})")), R"({"a":3,"b":2})");
}

TEST(JsonTest, AChildIsSharedAndACopyIsNot) {
    const NodePtr parent = JsonNode::Make(), child = JsonNode::Make();
    parent->Set("child", child);
    // Copied before the child changes, so `hp` may show up under the parent only.
    const JsonValue copy = JsonValue(parent).Copy();
    child->Set("hp", 5);
    EXPECT_EQ(WriteJson(parent), R"({"child":{"hp":5}})");
    EXPECT_EQ(WriteJson(copy), R"({"child":{}})");
}

TEST(JsonTest, ALargeNodeFindsItsKeysThroughEveryChange) {
    const NodePtr node = JsonNode::Make();
    // Asked for before the key has a value. The check of `begin()[0]` below expects `time` in
    // front, so the slot claims its position at once.
    const JsonSlot slot = node->SlotOf("time");
    for (int i = 0; i < 3000; ++i) node->Set("id_" + std::to_string(i), i);
    const JsonSlot moved = node->SlotOf("id_2999");
    node->SetSlot(slot, 1.5);
    // Removes 1000 of 3001 entries. `id_2999` moves from index 3000 to 2000, and the slot taken
    // before must still reach it.
    for (int i = 0; i < 3000; i += 3) node->Remove("id_" + std::to_string(i));
    node->SetSlot(moved, 2998);
    node->Set("id_1", "rewritten");
    // A removed key comes back at the end: 2001 entries remain, so it gets index 2001 and the size
    // becomes 2002.
    node->Set("id_0", 0);
    ASSERT_EQ(node->Size(), 2002u);
    EXPECT_FALSE(node->Contains("id_3"));
    EXPECT_EQ(node->Find("id_2999")->AsInteger(), 2998);
    EXPECT_EQ(node->begin()[0].Value().AsDouble(), 1.5);
    EXPECT_EQ(node->begin()[1].Value().AsText(), "rewritten");
    EXPECT_EQ(node->begin()[2001].Key(), "id_0");
}

TEST(JsonTest, AListChangesInTheMiddle) {
    const ListPtr list = ParseJson(R"([1,"a text that stands outside",3])").AsList();
    list->Insert(1, 2.5);
    list->RemoveAt(2);
    // Index 3 equals the size here, so this insertion appends. The copy is made before `Set`
    // below, which is why the inner list still starts with 1.
    list->Insert(3, ListPtr(list->Copy()));
    list->Set(0, "one");
    EXPECT_EQ(WriteJson(list), R"(["one",2.5,3,[1,2.5,3]])");
    // The list has four items, so index 4 is the first one out of range.
    EXPECT_THROW((*list)[4], JsonError);
}

TEST(JsonTest, SyntaxErrorNamesLineAndColumn) {
    const std::pair<std::string, std::string> cases[] = {
        {"", "a value at line 1, column 1"},
        {"{\"a\":1,\n  b:2}", "a key in quotes at line 2, column 3"},
        {"{\"a\" 1}", "':' at line 1, column 6"},
        {"[1,2\n", "',' or ']' at line 2, column 1"},
        {"[1,]", "a value at line 1, column 4"},
        {"[01]", "no zero before a number at line 1, column 2"},
        {"[1.]", "a digit at line 1, column 4"},
        {"{\"a\":\"open}", "a text that ends at line 1, column 6"},
        {"[\"\\x\"]", "an escape sequence at line 1, column 3"},
        {"[\"\\u00e9\\u00e\"]", "an escape sequence at line 1, column 9"},
        {"{} {}", "the end of the text at line 1, column 4"},
        {std::string(5000, '['), "less nesting at line 1"},
        {"[1e999]", "a number that is not so large at line 1, column 2"},
        {"[99999999999999999999999]", "a number that is not so large at line 1, column 2"},
        {"[\"\uFFFD\xff\"]", "UTF-8 at line 1, column 6"},
    };
    // A substring is enough, so the table can omit the fixed start of the message, and the column
    // for the 5000 brackets.
    for (const auto& [text, part] : cases) EXPECT_THAT(ErrorOf(text), testing::HasSubstr(part)) << text;
}

TEST(JsonTest, OutputAlwaysParsesAgain) {
    std::vector<std::string> warnings;
    const int sink = AddLogSink([&](LogLevel, std::string_view text) { warnings.emplace_back(text); });
    const NodePtr node = JsonNode::Make();
    node->Set("speed", std::numeric_limits<double>::quiet_NaN());
    node->Set("range", std::numeric_limits<float>::infinity());
    // The first 0xD0 lacks its second byte, the next pair is a valid letter, and 0xFF occurs
    // nowhere in UTF-8. So two bytes are replaced, but the text gives one warning.
    node->Set("name", "cut \xD0 \xD0\xB6 \xFF");
    const std::string text = WriteJson(node);
    // The sink refers to a local vector, so it must go before the assertions, one of which can
    // leave the test early.
    RemoveLogSink(sink);
    EXPECT_EQ(text, "{\"speed\":null,\"range\":null,\"name\":\"cut \uFFFD ж \uFFFD\"}");
    EXPECT_EQ(WriteJson(ParseJson(text)), text);
    ASSERT_EQ(warnings.size(), 3u);
    EXPECT_THAT(warnings[0], testing::HasSubstr("\"speed\""));
}

TEST(JsonSnapshotTest, RestoresTheTreeAsItWasWhenTaken) {
    const std::string text =
        R"({"a":[1,2.0,{"b":null},[]],"c":{},"d":"a text too long to be stored inline","e":true})";
    const NodePtr tree = ParseJson(text).AsNode();
    JsonSnapshot snapshot(tree);
    // The original has to change between taking and restoring, or data shared with the snapshot
    // would go unnoticed.
    tree->Find("a")->AsList()->Clear();
    tree->Set("d", 1);
    EXPECT_EQ(WriteJson(snapshot.Restore()), text);
}

TEST(JsonSnapshotTest, SharedNodeIsRestoredInEveryPlace) {
    const JsonValue shared = ParseJson(R"({"a":{"b":"a text too long to be stored inline"}})");
    const ListPtr tree = JsonList::Make();
    // The same node appears four times, with a number and an empty list in between, so that a
    // mix-up of the snapshot's indices would show in the output.
    for (const JsonValue& value : {shared, shared, JsonValue(1), shared, ParseJson("[]"), shared})
        tree->Add(value);
    EXPECT_EQ(WriteJson(JsonSnapshot(tree).Restore()), WriteJson(tree));
}

}  // namespace
}  // namespace platform
