/*
 * Drops, pushes and joins bodies in a small world and checks where they end up after some
 * simulated time. The fixture supplies a ground slab, boxes and a clock that runs whole frames. A
 * second fixture builds a figure of eleven limbs on top of it, first driven as kinematic bodies
 * and then let go.
 */
#include "platform/base/Math.h"
#include "platform/navigation/RegisterNavigation.h"
#include "platform/physics/Physics.h"
#include "platform/physics/RaycastHit.h"
#include "platform/physics/RegisterPhysics.h"
#include "platform/physics/bodies/Joint.h"
#include "platform/physics/bodies/Ragdoll.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

struct RigidBodyTest : testing::Test {
    World world;
    // Centred half a unit below zero and one unit thick, so the top face lies at y = 0. It must
    // stay below `world`, which its initializer uses.
    BoxCollider* ground = MakeBox({0, -0.5f, 0}, {40, 1, 40});

    BoxCollider* MakeBox(Vector3 position, Vector3 size) {
        SceneObject* object = world.Make("box");
        object->SetPosition(position);
        auto* box = object->Add<BoxCollider>();
        box->SetBox({0, 0, 0}, size);
        return box;
    }
    void Wait(double seconds) {
        // Rounds up to whole frames: 0.1 seconds run three, 0.03 run one.
        for (int i = 0; i < seconds * 30; ++i) world.Frame(1 / 30.0);
    }
};

TEST_F(RigidBodyTest, SleepingBodyWakesWhenItsSupportIsRemoved) {
    BoxCollider* table = MakeBox({0, 1, 0}, {2, 2, 2});
    auto* body = MakeBox({0, 4, 0}, {1, 1, 1})->Object()->Add<RigidBody>();
    Wait(4);
    // The table's top is at y = 2 and the box is one unit high, so its centre rests at 2.5.
    EXPECT_NEAR(body->Object()->Position().y, 2.5f, 0.02f);
    EXPECT_TRUE(body->IsSleeping());
    table->Object()->Destroy();
    Wait(4);
    // Bullet leaves a sleeping body hanging when a static object goes, so this fails unless
    // `Simulation` wakes what lay on the table. On the ground the centre is at 0.5.
    EXPECT_NEAR(body->Object()->Position().y, 0.5f, 0.02f);
}

TEST_F(RigidBodyTest, BodyMovesEvenlyAlthoughFramesHoldOneStepOrTwo) {
    SceneObject* object = MakeBox({0, 4, 0}, {1, 1, 1})->Object();
    auto* body = object->Add<RigidBody>();
    body->SetGravity(false);
    body->SetVelocity({3, 0, 0});
    Wait(0.1);
    for (int frame = 0; frame < 6; ++frame) {
        const float before = object->Position().x;
        world.Frame(1 / 30.0);
        // A speed of 3 covers 0.1 in a thirtieth of a second. The default drag takes about 1.5
        // percent off that by the last frame, which the tolerance covers.
        EXPECT_NEAR(object->Position().x - before, 0.1f, 0.003f);
    }

    // `ReadTransform` sets both ends of the interpolation to the new place; otherwise the object
    // would appear somewhere between the old x and -9.
    object->SetPosition({-9, 4, 0});
    world.Frame(0.001);
    EXPECT_NEAR(object->Position().x, -9, 0.01f);  // a teleport is not interpolated
}

TEST_F(RigidBodyTest, DetachedColliderOutlivesItsBody) {
    auto* body = MakeBox({0, 4, 0}, {1, 1, 1})->Object()->Add<RigidBody>();
    BoxCollider* carried = MakeBox({3, 4, 0}, {1, 1, 1});
    carried->Object()->SetParent(body->Object());
    Wait(0.1);
    // The collider leaves the body just before the body is destroyed, so the body's `OnDisable`
    // has to bring the ownership up to date first.
    carried->Object()->SetParent(nullptr);
    carried->Object()->SetPosition({3, 4, 0});
    body->Object()->Destroy();
    world.Frame(0);
    RaycastHit hit;
    // The ray starts at y = 9 and meets the top of the carried box at 4.5, well before the ground.
    // The destroyed body stood at x = 0, out of its way.
    EXPECT_TRUE(world.Single<Physics>().Raycast({{3, 9, 0}, {0, -1, 0}}, 9, hit));
    EXPECT_EQ(hit.collider, carried);
}

TEST_F(RigidBodyTest, KinematicBodyFollowsItsObject) {
    auto* body = MakeBox({0, 4, 0}, {1, 1, 1})->Object()->Add<RigidBody>();
    body->SetKinematic(true);
    Wait(1);
    body->Object()->SetPosition({3, 5, 0});
    Wait(1);
    // Exact equality holds because `WriteTransforms` skips kinematic bodies and never rounds their
    // position through Bullet.
    EXPECT_EQ(body->Object()->Position(), Vector3(3, 5, 0));
    body->SetKinematic(false);
    body->SetGravity(false);
    // Has to come after `SetKinematic(false)`: a kinematic body ignores a velocity, and the switch
    // clears any saved one.
    body->SetVelocity({0, 0, 2});
    Wait(1);
    EXPECT_NEAR(body->Object()->Position().z, 2, 0.1f);
    // The new dynamic body must start where the object was put, at y = 5, not where the kinematic
    // one began.
    EXPECT_NEAR(body->Object()->Position().y, 5, 0.001f);
}

TEST_F(RigidBodyTest, ImpulseScalesWithMassAndCanTopple) {
    auto* body = MakeBox({0, 1.5f, 0}, {0.4f, 3, 0.4f})->Object()->Add<RigidBody>();
    body->SetMass(2);
    body->AddImpulse({3, 0, 0});
    // 3 / 2 = 1.5, readable without a frame because the impulse creates the Bullet body at once.
    EXPECT_EQ(body->Velocity(), Vector3(1.5f, 0, 0));
    body->SetVelocity({0, 0, 0});
    // The inertia about z is 2 / 12 * (0.4² + 3²), about 1.53, so this gives some 2.6 radians per
    // second, enough to tip the box over its edge.
    body->AddAngularImpulse({0, 0, 4});
    Wait(3);
    // Upright the centre is at 1.5; lying on its side it is at 0.2.
    EXPECT_LT(body->Object()->Position().y, 0.3f);
}

TEST_F(RigidBodyTest, JointObeysItsLimits) {
    auto* post = MakeBox({0, 5, 0}, {0.2f, 0.2f, 0.2f})->Object()->Add<RigidBody>();
    post->SetKinematic(true);
    SceneObject* arm = world.Make("arm");
    // The capsule overlaps the post's box from the start. That does no harm while the joint holds,
    // since linked bodies don't collide.
    arm->SetPosition({0, 5, 0});
    arm->Add<CapsuleCollider>()->SetCapsule({0, 0.5f, 0}, 0.1f, 1);
    auto* body = arm->Add<RigidBody>();
    auto* joint = arm->Add<Joint>();
    joint->SetConnected(post);
    joint->SetLimits({-20, 0, 0}, {60, 0, 0});
    body->SetGravity(false);
    // Pushes towards the upper limit first and then back to the lower one, for sixty frames each.
    for (const auto& [push, angle] : {std::pair(0.5f, 60.0f), std::pair(-0.5f, -20.0f)}) {
        for (int i = 0; i < 60; ++i) {
            body->AddAngularImpulse({push, 0, 0});
            Wait(0.03);
        }
        // Brings the angle into -180 to 180, so that 340 compares as -20.
        EXPECT_NEAR(std::remainder(arm->Euler().x, 360.0f), angle, 2);
        EXPECT_NEAR(Distance(arm->Position(), {0, 5, 0}), 0, 0.01f);
    }
    joint->SetConnected(body);  // disconnects
    body->SetGravity(true);
    Wait(3);
    // Held by the joint, the arm would still be at y = 5.
    EXPECT_LT(arm->Position().y, 1.1f);
}

TEST_F(RigidBodyTest, TemplateConnectsAJoint) {
    test::TempContent content;
    content.Write("templates/Post.json", R"({
        "name": "Post", "position": [0, 3, 0],
        "RigidBody": {"kinematic": true},
        "CapsuleCollider": {"radius": 0.1, "height": 3, "axis": "y"},
        "NavMeshObstacle": {"shape": "cylinder", "size": [0.2, 3, 0.2]},
        "children": [{
            "name": "Lamp", "position": [0.5, 0, 0],
            "RigidBody": {"mass": 2},
            "SphereCollider": {"radius": 0.2, "center": [0, -0.5, 0]},
            "Joint": {"connected": "Post", "minAngles": [-90, 0, -90], "maxAngles": [90, 0, 90]}}]})");
    // Both sets of types must be registered before the template is checked, as it also names a
    // navigation component.
    RegisterPhysicsComponents(ComponentTypes::All());
    RegisterNavigationComponents(ComponentTypes::All());
    EXPECT_THAT(Template::Check("templates/Post.json"), testing::IsEmpty());
    const SceneObject* lamp = Template::Make(world, "Post")->FindChild("Lamp");
    Wait(3);
    // The sphere hangs half a unit below the joint and may swing, but the lamp's own origin is the
    // anchor and stays at 0 + 0.5, 3.
    EXPECT_NEAR(Distance(lamp->Position(), {0.5f, 3, 0}), 0, 0.01f);
}

struct RagdollTest : RigidBodyTest {
    SceneObject* character = world.Make("character");
    std::vector<RagdollBone> bones;
    std::vector<RigidBody*> bodies;

    // Returns the index that later bones pass as `parent`, so a parent is added before its
    // children. Positions are in world space, although the bone hangs below its parent.
    int AddBone(int parent, Vector3 position, Vector3 end, float radius, Vector3 minAngles,
                Vector3 maxAngles) {
        SceneObject* bone = world.Make("bone", parent < 0 ? character : bones[parent].bone);
        bone->SetPosition(position);
        bones.push_back({bone, parent, end, radius, 4, minAngles, maxAngles});
        return static_cast<int>(bones.size()) - 1;
    }
    RagdollTest() {
        const int pelvis = AddBone(-1, {0, 1, 0}, {0, 0.2f, 0}, 0.12f, {}, {});
        const int spine = AddBone(pelvis, {0, 1.15f, 0}, {0, 0.4f, 0}, 0.13f, {-20, -20, -20}, {40, 20, 20});
        AddBone(spine, {0, 1.55f, 0}, {0, 0.25f, 0}, 0.1f, {-30, -40, -20}, {30, 40, 20});
        for (const float side : {-1.0f, 1.0f}) {
            const int arm = AddBone(spine, {side * 0.2f, 1.5f, 0}, {side * 0.3f, 0, 0}, 0.05f,
                                    {-40, -60, -80}, {40, 60, 80});
            // The y limits are mirrored because the arms point opposite ways along x: -80 on the
            // right and 80 on the left both swing the end towards positive z.
            AddBone(arm, {side * 0.5f, 1.5f, 0}, {side * 0.3f, 0, 0}, 0.05f, {0, side > 0 ? -80.0f : 0, 0},
                    {0, side > 0 ? 0 : 80.0f, 0});
            const int thigh = AddBone(pelvis, {side * 0.1f, 0.95f, 0}, {0, -0.45f, 0}, 0.07f, {-80, -20, -30},
                                      {20, 20, 30});
            AddBone(thigh, {side * 0.1f, 0.5f, 0}, {0, -0.45f, 0}, 0.06f, {0, 0, 0}, {110, 0, 0});
        }
        bodies = MakeRagdoll(bones);
    }
};

TEST_F(RagdollTest, RagdollFallsAndSleeps) {
    character->SetEuler({0, 30, 0});
    Wait(1);
    // The bones still follow the character here, and a turn about y leaves their height alone.
    EXPECT_NEAR(bones[2].bone->Position().y, 1.55f, 1e-4);
    std::vector<Vector3> rest;
    for (const RagdollBone& it : bones) rest.push_back(it.bone->LocalPosition());

    // All are released before the push, since a kinematic body would ignore the velocity.
    for (RigidBody* body : bodies) body->SetKinematic(false);
    bodies[1]->SetVelocity({0, 1, 4});
    Wait(7);
    for (size_t i = 0; i < bones.size(); ++i) {
        SCOPED_TRACE(i);
        EXPECT_TRUE(bodies[i]->IsSleeping())
            << Length(bodies[i]->Velocity()) << " " << Length(bodies[i]->AngularVelocity());
        const Box bounds = bones[i].bone->Find<CapsuleCollider>()->Bounds();
        EXPECT_GT(bounds.min.y, -0.02f);
        EXPECT_LT(bounds.max.y, 0.9f);
        // A bone is a child of the one it is jointed to, so its local position changes only as far
        // as the joint gives way. The first bone has no joint and is left out.
        if (i > 0) EXPECT_NEAR(Distance(bones[i].bone->LocalPosition(), rest[i]), 0, 0.03f);
    }
}

}  // namespace
}  // namespace platform
