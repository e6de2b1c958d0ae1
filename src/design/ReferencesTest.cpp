/*
 * Drives the loading of design data from both ends: some tests pass a parsed document straight to
 * CreateReference, others call Load and play the server through Downloads. The fixture counts
 * OnLoad and OnLoadFailed, so a test can tell a build that was announced from one that was
 * rejected. Downloads keeps the requests in order and replies to the newest one, which is why
 * consecutive replies follow the chain of retries.
 */
#include "design/Codecs.h"
#include "design/GameContext.h"
#include "design/IDownloads.h"
#include "design/References.h"
#include "design/RegisterDesign.h"
#include "design/Settings.h"
#include "design/views/ContentViews.h"
#include "platform/base/Log.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

/// Records the requests and answers on the test's cue.
struct Downloads : IDownloads {
    struct Request {
        float time;
        std::string url;
        std::function<void(const std::string*)> callback;
        std::function<void(const std::string&)> callbackError;
        bool isQueue;
    };

    void SendGetDownloadBytesRequest(float time, const std::string& url,
                                     std::function<void(const std::string*)> callback,
                                     std::function<void(const std::string&)> callbackError,
                                     bool isQueue) override {
        requests.push_back({time, url, std::move(callback), std::move(callbackError), isQueue});
    }
    void Answer(const std::string& bytes) {
        // A copy, because the callbacks may send the next request, and growing the vector would
        // leave a reference dangling.
        const Request request = requests.back();
        request.callback(&bytes);
        // A reply runs both callbacks: bytes and an empty error here, null and an error text in
        // Fail.
        request.callbackError("");
    }
    void Fail() {
        const Request request = requests.back();
        request.callback(nullptr);
        request.callbackError("lost_connection");
    }

    std::vector<Request> requests;
};

struct ReferencesTest : testing::Test {
    ReferencesTest() {
        FactoryManager::Init(RegisterDesign);
        context.SetDesign(&references);
        references.OnLoad.Add(&references, [this] { ++loaded; });
        references.OnLoadFailed.Add(&references, [this] { ++failed; });
    }
    /// All sections, empty but for the one given.
    std::string Document(std::string_view key = "", std::string_view section = "{}") {
        const NodePtr document = JsonNode::Make();
        for (const ReferenceSection* it : references.Sections()) document->Set(it->Key(), JsonNode::Make());
        if (!key.empty()) document->Set(key, ParseJson(section));
        return WriteJson(document);
    }
    // Gives "none" when the build succeeds, so a case that should fail but does not shows up as a
    // text mismatch.
    std::string ErrorOf(const std::string& document) {
        try {
            references.CreateReference(ParseJson(document).AsNode());
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }
    static std::string Pack(std::string_view text) {
        return Codecs::CryptSourceReferences(text, Settings::DesignScrambler());
    }

    // Declared before the references it points to, so it is still alive while they are destroyed.
    GameContext context;
    References references{RegisterDesign};
    Downloads downloads;
    int loaded = 0;
    int failed = 0;
};

TEST_F(ReferencesTest, AllSectionsAreBuiltAndAnnouncedOnce) {
    EXPECT_EQ(references.Sections().size(), 62u);
    references.CreateReference(
        ParseJson(
            Document("content_view", R"({"smile":{"sprite":"UI/smile"},"wave":{"alpha":0.5,"params":null}})"))
            .AsNode());
    const ContentViews& views = References::Instance().ContentViews();
    // Joining the two texts checks both at once: the sprite is as given and the absent sound is
    // empty.
    EXPECT_EQ(views["smile"].Sprite() + views["smile"].Sound(), "UI/smile");
    EXPECT_EQ(views["smile"].Alpha(), 1);
    // Absent and null differ: without "params" the view gets an empty node, with "params":null it
    // gets none.
    EXPECT_EQ(views["smile"].ParamsNode()->Size(), 0u);
    EXPECT_EQ(views["wave"].Alpha(), 0.5f);
    EXPECT_FALSE(views["wave"].ParamsNode());
    EXPECT_EQ(references.GetNode("migrations"), references.Migrations());
    EXPECT_EQ(loaded, 1);
}

TEST_F(ReferencesTest, BuildErrorCarriesItsPathAndRollsBack) {
    const std::string whole = Document();
    // The first two errors lie inside an entry and carry section and id; the last two concern a
    // section as a whole. The final case renames the key in the text, 7 being the length of
    // "tools" with its quotes.
    const std::pair<std::string, std::string> cases[] = {
        {Document("content_view", R"({"smile":{"alpha":"x"}})"),
         "content_view: smile: \"alpha\": \"x\" is not a number"},
        {Document("content_view", R"({"smile":1})"),
         "content_view: smile: expected a node, found an integer"},
        {Document("tools", "[]"), "\"tools\": expected a node, found a list"},
        {std::string(whole).replace(whole.find("\"tools\""), 7, "\"other\""), "\"tools\" is missing"},
    };
    for (const auto& [document, error] : cases) {
        EXPECT_EQ(ErrorOf(document), error);
        // After a failed build neither the typed table nor the raw node can be read, and the same
        // object goes on to the next case.
        EXPECT_THROW(references.ContentViews(), std::logic_error);
        EXPECT_THROW(references.GetNode("weapons"), JsonError);
    }
    EXPECT_EQ(loaded, 0);
}

TEST_F(ReferencesTest, DeadIdIsLoggedWithItsPathAndDoesNotFailTheLoad) {
    std::string log;
    const int sink = AddLogSink([&](LogLevel, std::string_view line) { log += line; });
    references.CreateReference(
        ParseJson(Document("content_view", R"({"smile":{"sound":"gone","sprite":"UI/any"}})")).AsNode());
    RemoveLogSink(sink);
    // Equality with the whole log also proves that the sprite "UI/any" causes no line.
    EXPECT_EQ(log, R"(design data: content_view: smile: "sound": "gone" is not in audio_views)");
    EXPECT_EQ(loaded, 1);
}

TEST_F(ReferencesTest, EveryLineOfTheNamesFileIsAName) {
    references.Load(downloads, {"only"});
    // Read from the ordinary content, before TempContent takes its place. A line break at the end
    // of that file would already count as an empty name.
    EXPECT_EQ(std::ranges::count(references.Names, ""), 0) << "an opponent would have no name";
    const test::TempContent content;
    content.Write("names.txt", "Birk\n\nTove\n");
    references.Load(downloads, {"only"});
    // Three line breaks make four names, the last one empty.
    EXPECT_EQ(references.Names, (std::vector<std::string>{"Birk", "", "Tove", ""}));
}

TEST_F(ReferencesTest, FailedUrlFallsBackToTheNextWithBackoff) {
    references.Load(downloads, {"0", "1", "2", "3"});
    // Three ways to fail: no bytes, bytes that do not decode to a document, and a document without
    // its sections. The fourth reply is complete.
    downloads.Fail();
    downloads.Answer("no design data");
    downloads.Answer(Pack("{}"));
    downloads.Answer(Pack(Document()));
    ASSERT_EQ(downloads.requests.size(), 4u);
    // The starting address is not fixed, so it is taken from the first request and the rest are
    // expected in turn, wrapping round: a start at 2 gives 2, 3, 0, 1.
    const int first = std::stoi(downloads.requests[0].url);
    const float pauses[] = {0, 1, 2, 4};
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(downloads.requests[i].url, std::to_string((first + i) % 4));
        EXPECT_EQ(downloads.requests[i].time, pauses[i]);
        EXPECT_TRUE(downloads.requests[i].isQueue);
    }
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(failed, 0);
}

TEST_F(ReferencesTest, RaisesLoadFailedAfterTheLastAddressAndGoesOn) {
    references.Load(downloads, {"only"});
    // One address gets three attempts before the event is raised; after that each further failure
    // raises it again, 1 + 9 = 10.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(failed, 0);
        downloads.Fail();
    }
    EXPECT_EQ(failed, 1);
    for (int i = 0; i < 9; ++i) downloads.Fail();
    EXPECT_EQ(failed, 10);
    // The pause doubles from 1 up to a limit of 8. Without the limit the thirteenth request would
    // wait 2048.
    EXPECT_EQ(downloads.requests.back().time, 8);
    // With no address to try, Load itself raises the failure.
    references.Load(downloads, {});
    EXPECT_EQ(failed, 11);
}

TEST_F(ReferencesTest, ReplyAfterDestructionIsIgnored) {
    // The object dies at the end of this statement while its callbacks live on in the request.
    // Neither reply may touch it or send another request.
    std::make_unique<References>()->Load(downloads, {"only"});
    downloads.Answer(Pack(Document()));
    downloads.Fail();
    EXPECT_EQ(downloads.requests.size(), 1u);
}

}  // namespace
}  // namespace game
