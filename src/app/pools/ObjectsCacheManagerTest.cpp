/*
 * Tests the way of pooled objects out and back: the order of reuse, a double return, a pool that
 * leaves its objects where they are, and an object that outlives its pool. The fixture builds two
 * pools from a template it writes itself and registers them as CacheType::Object.
 */
#include "app/RegisterApp.h"
#include "app/pools/ObjectsCacheManager.h"
#include "platform/scene/Template.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/RootTest.h"

namespace game {
namespace {

struct TestArrow : PoolItemController {
    using PoolItemController::InnerInit;
};

struct PoolsTest : test::RootTest {
    PoolsTest() {
        RegisterApp(ComponentTypes::All());
        ComponentTypes::All().Add<TestArrow>();
        content.Write("templates/TestArrow.json", R"({ "name": "Arrow", "TestArrow": {} })");
        content.Write("templates/Pools.json", R"({ "name": "Pools", "ObjectsCacheItem": { "cache": [
            { "key": "arrow", "template": "TestArrow" },
            { "key": "marker", "objects": ["Marker"], "isLocalPool": true, "offset": [0, -9, 0] } ] },
            "children": [ { "name": "Marker", "TestArrow": {} } ] })");
        // PoolItemController::Dispose reaches the pools through the root's CacheManager, so this
        // is set before any object is disposed.
        root->CacheManager = cache;
        pools = Template::Make(world, "Pools")->Find<ObjectsCacheItem>();
        pools->FillScreenPool();
        cache->Add(CacheType::Object, *pools);
    }
    TestArrow* Take(std::string_view key = "arrow") {
        auto* item = cache->Take<TestArrow>(CacheType::Object, key);
        // Without InnerInit, Dispose would return at once and the object would not get back to its
        // pool.
        if (item) item->InnerInit(*root);
        return item;
    }

    test::TempContent content;
    ObjectsCacheManager* cache = Make<ObjectsCacheManager>();
    ObjectsCacheItem* pools;
    SceneObject* hand = world.Make("Hand");
};

TEST_F(PoolsTest, ObjectsAreReusedInTheOrderOfTheirReturn) {
    TestArrow *a = Take(), *b = Take();
    a->Object()->SetParent(hand);
    b->Dispose();
    a->Dispose();
    EXPECT_EQ(a->Object()->Parent(), pools->Object());
    EXPECT_EQ(Take(), b);
    EXPECT_EQ(Take(), a);
}

TEST_F(PoolsTest, ReleaseFollowedByDisposeQueuesOnce) {
    TestArrow* arrow = Take();
    // A direct Release leaves the object initialised, so the Dispose below releases it again.
    // Queued twice, it would come out of both Take calls.
    cache->Release(*arrow);
    arrow->Dispose();
    EXPECT_EQ(Take(), arrow);
    EXPECT_NE(Take(), arrow);
}

TEST_F(PoolsTest, LocalPoolKeepsTheParentAndSkipsDestroyedObjects) {
    TestArrow* marker = Take("marker");
    marker->Object()->SetParent(hand);
    marker->Dispose();
    EXPECT_EQ(marker->Object()->Parent(), hand);
    EXPECT_EQ(marker->Object()->LocalPosition().y, -9);
    // The marker hangs on the hand and goes with it, and its pool has no template to make another
    // from.
    hand->Destroy();
    test::ExpectError("nothing for the key \"marker\"");
    EXPECT_EQ(Take("marker"), nullptr);
}

TEST_F(PoolsTest, ObjectWhosePoolIsGoneIsDestroyed) {
    // A handle, because it turns false once the object is destroyed; a plain pointer could not
    // tell.
    const Handle<TestArrow> arrow = Take();
    cache->Remove(CacheType::Object);
    test::ExpectError("Pool Object not found");
    arrow->Dispose();
    EXPECT_FALSE(arrow);
    test::ExpectError("nothing for the key \"arrow\"");
    EXPECT_EQ(Take(), nullptr);
}

}  // namespace
}  // namespace game
