/*
 * Checks ray queries, collider geometry, trigger callbacks and character movement on small scenes
 * made by hand. The fixtures build on PhysicsTest, which gives each test its own world. Ray tests
 * run no frame between a change and the next cast, so they show that queries catch up by
 * themselves. Trigger tests advance step by step and read what a Listener recorded, while mover
 * tests walk for a while and compare where the character ends up.
 */
#include "platform/physics/CharacterMover.h"
#include "platform/physics/Physics.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/Mesh.h"
#include "platform/scene/World.h"

namespace platform {
namespace {

struct PhysicsTest : testing::Test {
    World world;
    Physics& physics = world.Single<Physics>();

    template <class T>
    T* Make(Vector3 position, int layer = 0) {
        SceneObject* object = world.Make("thing");
        object->SetPosition(position);
        object->SetLayer(layer);
        return object->Add<T>();
    }
    /// Hit distance of a ray along +x from the origin; -1 for a miss.
    float Ahead(LayerMask layers = AllLayers, Triggers triggers = Triggers::Skip) {
        RaycastHit hit;
        return physics.Raycast({{0, 0, 0}, {1, 0, 0}}, 100, hit, layers, triggers) ? hit.distance : -1;
    }
};

Mesh Square(float half) {
    MeshData data;
    data.positions = {{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}};
    data.triangles = {{0, 1, 2, 0, 2, 3}};
    return Mesh(data);
}

TEST_F(PhysicsTest, RaycastHitsEachShape) {
    auto* box = Make<BoxCollider>({0, 0, 0});
    // Scaled to 2 x 2 and turned by 45 degrees, the box points an edge at the ray, at x =
    // -1.41421. The ray runs 0.001 beside it, so it meets one definite face 0.001 later.
    box->Object()->SetEuler({0, 45, 0});
    box->Object()->SetLocalScale({2, 1, 2});
    auto* ball = Make<SphereCollider>({10, 0, 0});
    auto* lying = Make<CapsuleCollider>({20, 0, 0});
    lying->SetCapsule({0, 0, 0}, 0.5f, 4, Axis::Z);
    auto* standing = Make<CapsuleCollider>({30, 0, 0});
    auto* ground = Make<MeshCollider>({40, 1, 0});
    ground->SetMesh(Square(2));
    ground->Object()->SetLocalScale({2, 1, 1});

    // The shapes stand 10 apart so that each ray meets just its own. For the capsule's round, the
    // upper sphere's centre is at y 0.5, so the hit is at 0.5 + sqrt(0.25 - 0.09) = 0.9. The
    // ground ray at x 43.5 hits because the scale stretches the square to 44.
    const struct {
        const char* what;
        Vector3 origin;
        Vector3 direction;
        Collider* meets;
        Vector3 point;
        Vector3 normal;
    } cases[] = {
        {"the edge of a turned box",
         {-5, 0, 0.001f},
         {1, 0, 0},
         box,
         {-1.41321f, 0, 0.001f},
         {-0.7071f, 0, 0.7071f}},
        {"a ball", {10, 0, -5}, {0, 0, 1}, ball, {10, 0, -0.5f}, {0, 0, -1}},
        {"past a ball", {10, 0.51f, -5}, {0, 0, 1}, nullptr, {}, {}},
        {"the side of a capsule", {20, 3, 1.4f}, {0, -1, 0}, lying, {20, 0.5f, 1.4f}, {0, 1, 0}},
        {"the end of a capsule", {20, 0, 5}, {0, 0, -1}, lying, {20, 0, 2}, {0, 0, 1}},
        {"the round of a capsule", {30, 1000, 0.3f}, {0, -1, 0}, standing, {30, 0.9f, 0.3f}, {0, 0.8f, 0.6f}},
        {"ground", {43.5f, 67000, 1}, {0, -1, 0}, ground, {43.5f, 1, 1}, {0, 1, 0}},
        {"ground from below", {43.5f, -5, 1}, {0, 1, 0}, nullptr, {}, {}},
        {"from inside a box", {0, 0, 0}, {0, 1, 0}, nullptr, {}, {}},
        {"away from a box", {-5, 0, 0}, {-1, 0, 0}, nullptr, {}, {}},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.what);
        RaycastHit hit;
        EXPECT_EQ(physics.Raycast({it.origin, it.direction}, 67108864, hit), it.meets != nullptr);
        EXPECT_EQ(hit.collider, it.meets);
        if (!it.meets) continue;
        EXPECT_NEAR(Distance(hit.point, it.point), 0, 1e-3);
        EXPECT_NEAR(Distance(hit.normal, it.normal), 0, 1e-3);
    }
}

TEST_F(PhysicsTest, RaycastSkipsJustDisabledOrDestroyedColliders) {
    auto* first = Make<BoxCollider>({2, 0, 0});
    auto* second = Make<BoxCollider>({4, 0, 0});
    auto* third = Make<BoxCollider>({6, 0, 0});
    // Unit boxes start half a unit before their centres: 1.5, 3.5 and 5.5. No frame runs in
    // between, so each way of switching a collider off must take effect at once.
    EXPECT_FLOAT_EQ(Ahead(), 1.5f);
    first->SetEnabled(false);
    EXPECT_FLOAT_EQ(Ahead(), 3.5f);
    second->Object()->Destroy();
    EXPECT_FLOAT_EQ(Ahead(), 5.5f);
    third->Object()->SetActive(false);
    EXPECT_FLOAT_EQ(Ahead(), -1);
    first->SetEnabled(true);
    EXPECT_FLOAT_EQ(Ahead(), 1.5f);
}

TEST_F(PhysicsTest, RaycastSeesMovesImmediately) {
    SceneObject* parent = world.Make("cart");
    auto* box = Make<BoxCollider>({2, 0, 0});
    box->Object()->SetParent(parent);
    EXPECT_FLOAT_EQ(Ahead(), 1.5f);
    // The box follows its parent from 2 to 7, so its face is at 6.5.
    parent->SetPosition({5, 0, 0});
    EXPECT_FLOAT_EQ(Ahead(), 6.5f);
    parent->SetPosition({5, 9, 0});
    EXPECT_FLOAT_EQ(Ahead(), -1);
    // At height 9, a box 30 high reaches from -6 to 24 and meets the ray again.
    box->SetBox({0, 0, 0}, {1, 30, 1});
    EXPECT_FLOAT_EQ(Ahead(), 6.5f);
}

TEST_F(PhysicsTest, RaycastFiltersByLayerTriggerAndCollider) {
    Make<BoxCollider>({2, 0, 0}, 3);
    Make<BoxCollider>({4, 0, 0})->SetTrigger(true);
    auto* last = Make<BoxCollider>({6, 0, 0}, 31);
    EXPECT_FLOAT_EQ(Ahead(~(1u << 3)), 5.5f);
    EXPECT_FLOAT_EQ(Ahead(~(1u << 3), Triggers::Include), 3.5f);
    EXPECT_FLOAT_EQ(Ahead(1u << 31), 5.5f);

    const Ray ray{{0, 0, 0}, {1, 0, 0}};
    std::vector<float> distances;
    for (const RaycastHit& hit : physics.RaycastAll(ray, 100, AllLayers, Triggers::Include))
        distances.push_back(hit.distance);
    EXPECT_THAT(distances, testing::ElementsAre(1.5f, 3.5f, 5.5f));

    RaycastHit hit;
    // Asks this collider alone: the boxes in front don't matter, and its face at 5.5 lies beyond a
    // range of 5.
    EXPECT_TRUE(last->Raycast(ray, 100, hit));
    EXPECT_FALSE(last->Raycast(ray, 5, hit));
}

TEST_F(PhysicsTest, BoundsAndClosestPointWorkWhileDisabled) {
    auto* capsule = Make<CapsuleCollider>({1, 2, 3});
    capsule->SetCapsule({0, 0, 0}, 0.5f, 3, Axis::X);
    capsule->SetEnabled(false);
    // A disabled collider is no longer in the queue of moved ones, so Refresh can't supply this
    // shape. Length 3 around x = 1 gives -0.5 to 2.5.
    EXPECT_EQ(capsule->Bounds().min, Vector3(-0.5f, 1.5f, 2.5f));
    EXPECT_EQ(capsule->Bounds().max, Vector3(2.5f, 2.5f, 3.5f));
    EXPECT_EQ(capsule->ClosestPoint({9, 2, 3}), Vector3(2.5f, 2, 3));
    EXPECT_EQ(capsule->ClosestPoint({2, 2, 3}), Vector3(2, 2, 3));
    auto* ground = Make<MeshCollider>({0, 0, 0});
    ground->SetMesh(Square(2));
    EXPECT_NEAR(Distance(ground->ClosestPoint({5, 3, 1}), {2, 0, 1}), 0, 1e-4);
}

TEST_F(PhysicsTest, SlantedRaysNeverMissAFlatMesh) {
    Make<MeshCollider>({0, 0, 0})->SetMesh(Square(100));
    // The mesh has no height, so the margin in VolumeOf keeps rounding from missing it. The rays
    // start from 20 to about 47 up and land inside the square, at most some 81 away, so each must
    // hit.
    for (int i = 0; i < 200; ++i) {
        const Ray ray{{0.3f, 20 + 0.137f * float(i), -30}, Normalized(Vector3(0.1f, -1, 0.007f * float(i)))};
        RaycastHit hit;
        ASSERT_TRUE(physics.Raycast(ray, 200, hit)) << i;
    }
}

/// Records its trigger callbacks.
struct Listener : Component {
    std::string met;
    void OnTriggerEnter(Collider& other) override { met += "+" + other.Object()->Name(); }
    void OnTriggerExit(Collider& other) override { met += "-" + other.Object()->Name(); }
    // Clears the record, so each check sees just what came since the last one.
    std::string Met() { return std::exchange(met, ""); }
};

struct TriggerTest : PhysicsTest {
    SphereCollider* zone = Make<SphereCollider>({0, 0, 0});
    BoxCollider* guest = Make<BoxCollider>({5, 0, 0});
    Listener* atZone = zone->Object()->Add<Listener>();
    Listener* atGuest = guest->Object()->Add<Listener>();
    TriggerTest() {
        zone->Object()->SetName("zone");
        guest->Object()->SetName("guest");
        zone->SetTrigger(true);
        zone->SetRadius(1);
    }
    void Step() { world.Frame(World::FixedDelta); }
};

TEST_F(TriggerTest, BothSidesGetEnterAndExitOnce) {
    Step();
    EXPECT_EQ(atZone->Met(), "");
    // The box's near side is then at 0.9, inside the radius of 1. The second step must not repeat
    // the enter.
    guest->Object()->SetPosition({1.4f, 0, 0});
    Step();
    Step();
    EXPECT_EQ(atZone->Met(), "+guest");
    EXPECT_EQ(atGuest->Met(), "+zone");
    zone->Object()->SetPosition({0, 3, 0});
    Step();
    EXPECT_EQ(atZone->Met(), "-guest");
    EXPECT_EQ(atGuest->Met(), "-zone");
}

TEST_F(TriggerTest, OverlappingBoundsAreNoContact) {
    // The box's nearest corner is (0.8, 0.8), about 1.13 from the centre and so outside the radius
    // of 1.
    guest->Object()->SetPosition({1.3f, 1.3f, 0});  // near the corner of the sphere's bounds
    Step();
    EXPECT_EQ(atZone->Met(), "");
}

TEST_F(TriggerTest, EnablingReportsOverlapsAndDisablingNoExit) {
    zone->SetEnabled(false);
    guest->Object()->SetPosition({0, 0, 0});
    Step();
    EXPECT_EQ(atZone->Met(), "");
    // The second round shows that disabling cleared the contact; if it stayed on the list, there
    // would be no new enter.
    for (int i = 0; i < 2; ++i) {
        zone->SetEnabled(true);
        Step();
        EXPECT_EQ(atZone->Met(), "+guest");
        zone->SetEnabled(false);
        Step();
        EXPECT_EQ(atZone->Met(), "");
    }
}

TEST_F(TriggerTest, CollisionMatrixFiltersTriggers) {
    guest->Object()->SetLayer(7);
    physics.SetLayersCollide(0, 7, false);
    guest->Object()->SetPosition({0, 0, 0});
    Step();
    EXPECT_EQ(atZone->Met(), "");
}

TEST_F(TriggerTest, HandlerMayDestroyTheOtherCollider) {
    struct Trap : Component {
        void OnTriggerEnter(Collider& other) override { other.Object()->Destroy(); }
    };
    Make<BoxCollider>({0, 0, 0})->Object()->SetName("second");
    zone->Object()->Add<Trap>();
    guest->Object()->SetPosition({0, 0, 0});
    // Both enters are collected before the first handler runs, so destroying the guest doesn't
    // lose the second callback. The next step is silent because destroying reports no exit.
    Step();
    EXPECT_EQ(atZone->Met(), "+guest+second");
    Step();
    EXPECT_EQ(atZone->Met(), "");
}

TEST_F(TriggerTest, CollidersOfOneCompoundIgnoreEachOther) {
    auto* hand = Make<BoxCollider>({0, 0, 0});
    hand->Object()->SetName("hand");
    SceneObject* character = world.Make("character");
    character->Add<CharacterMover>();
    zone->Object()->SetParent(character);
    hand->Object()->SetParent(character);
    guest->Object()->SetPosition({0, 0, 0});
    Step();
    EXPECT_EQ(atZone->Met(), "+guest");
    // Changes the hand's ancestry, so Refresh attaches it anew and it no longer shares the
    // character as compound root. The guest's contact goes on without a new enter.
    hand->Object()->SetParent(nullptr);
    Step();
    EXPECT_EQ(atZone->Met(), "+hand");
}

struct MoverTest : PhysicsTest {
    CharacterMover* mover = Make<CharacterMover>({0, 0, 0});
    MoverTest() { MakeBox({0, -0.5f, 0}, {100, 1, 100}); }

    BoxCollider* MakeBox(Vector3 center, Vector3 size, Vector3 euler = {0, 0, 0}) {
        auto* box = Make<BoxCollider>(center);
        box->SetBox({0, 0, 0}, size);
        box->Object()->SetEuler(euler);
        return box;
    }
    /// Moves at this velocity and returns the final position.
    Vector3 Walk(Vector3 velocity, float seconds = 1) {
        // Calls Move in every frame, and is destroyed after the walk so that it doesn't steer the
        // mover during the next one.
        struct NavAgent : Component {
            Vector3 velocity;
            void OnFrame() override { Object()->Find<CharacterMover>()->Move(velocity); }
        };
        auto* agent = mover->Object()->Add<NavAgent>();
        agent->velocity = velocity;
        for (int i = 0; i < static_cast<int>(seconds * 30 + 0.5f); ++i) world.Frame(1 / 30.0);
        agent->Destroy();
        return mover->Object()->Position();
    }
};

MATCHER_P(IsNear, place, "") {
    *result_listener << "at " << arg.x << " " << arg.y << " " << arg.z;
    return Distance(arg, place) < 0.02f;
}

TEST_F(MoverTest, SlidesAlongAWall) {
    // The wall's face is at 1.5, so x stops 0.3 short of it while z goes the full 2 * 2.
    MakeBox({2, 1, 0}, {1, 3, 50});
    EXPECT_THAT(Walk({3, 0, 2}, 2), IsNear(Vector3(1.2f, 0, 4)));
}

TEST_F(MoverTest, StopsInCornersAndBetweenMeshWalls) {
    auto* corner = Make<MeshCollider>({0, 0, 0});
    MeshData walls;
    walls.positions = {{-9, 0, 2}, {-9, 5, 2}, {2, 0, 2}, {2, 5, 2}, {2, 0, -9}, {2, 5, -9}};
    walls.triangles = {{0, 2, 1, 1, 2, 3}, {2, 4, 3, 3, 4, 5}};
    corner->SetMesh(Mesh(walls));
    EXPECT_THAT(Walk({3, 0, 3}, 3), IsNear(Vector3(1.7f, 0, 1.7f)));
}

TEST_F(MoverTest, ClimbsUpToTheStepHeight) {
    // A top at 0.2 is climbed, while the later one at 0.5 stops the mover 0.3 before its side at
    // -2, so the step height lies between.
    MakeBox({3, 0.1f, 0}, {2, 0.2f, 9});
    EXPECT_THAT(Walk({3, 0, 0}), IsNear(Vector3(3, 0.2f, 0)));
    mover->Object()->SetPosition({0, 0, 0});
    MakeBox({-3, 0.25f, 0}, {2, 0.5f, 9});
    EXPECT_THAT(Walk({-3, 0, 0}), IsNear(Vector3(-1.7f, 0, 0)));
}

TEST_F(MoverTest, ObeysTheSlopeLimit) {
    // Half of the length 10 at 30 degrees spans 4.33 by 2.5, so the ramp's lower end lies on the
    // floor near x = 1. The 60-degree one below starts near x = -1 and must not be climbed.
    MakeBox({5.33f, 2.5f, 0}, {10, 0.1f, 9}, {0, 0, 30});
    EXPECT_GT(Walk({3, 0, 0}, 2).y, 1.5f);
    mover->Object()->SetPosition({0, 0, 0});
    MakeBox({-3.5f, 4.33f, 0}, {10, 0.1f, 9}, {0, 0, -60});
    EXPECT_LT(Walk({-3, 0, 0}, 2).y, 0.1f);
}

TEST_F(MoverTest, FallsAndDepenetrates) {
    mover->Object()->SetPosition({0, 5, 0});
    EXPECT_THAT(Walk({0, 0, 0}, 2), IsNear(Vector3(0, 0, 0)));
    // The box reaches from -0.2 to 0.8 around the mover. The short way out is towards -x, ending
    // 0.3 from its side.
    MakeBox({0.3f, 1, 0}, {1, 2, 2});
    EXPECT_THAT(Walk({0, 0, 0}, 0.1f), IsNear(Vector3(-0.5f, 0, 0)));
}

}  // namespace
}  // namespace platform
