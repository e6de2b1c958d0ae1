/*
 * Plays character models frame by frame and measures where their bones end up. The fixture holds
 * one world with one character; Make gives it a model and a state machine, world.Frame advances
 * it, and Bone looks up what to measure. The IK tests hook into the animator's IkPass, so that
 * their corrections run in the course of a frame. The feet and ragdoll tests take several models
 * through that same character, clearing its old bones before the next one.
 */
#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/physics/bodies/Ragdoll.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

namespace platform {
namespace {

/// Tests on the shipped character models and clips.
struct RigTest : testing::Test {
    // Gives null for an unknown name, and the tests dereference the result directly, so names must
    // exist in the model under test.
    SceneObject* Bone(const std::string& name) const {
        for (const Handle<SceneObject>& bone : renderer->Bones()) {
            if (bone->Name() == name) return bone.Get();
        }
        return nullptr;
    }
    void Make(const std::string& model, const std::string& states) {
        renderer->SetModel(*Model::Load(model));
        animator->SetStateMachine(StateMachine::Load(states));
    }

    // The order matters: members are initialised from top to bottom, and each of these uses an
    // earlier one.
    World world;
    SceneObject* character = world.Make("Character");
    SkinnedMeshRenderer* renderer = character->Add<SkinnedMeshRenderer>();
    Animator* animator = character->Add<Animator>();
};

TEST_F(RigTest, HandIkReachesItsTarget) {
    Make("people/person", "person");
    character->SetPosition({5, 0, 3});
    character->SetEuler({0, 120, 0});
    const Quaternion turn = FromEuler({-80, 150, 0});
    const struct {
        Vector3 place;
        float weight;
        float farthest;  // allowed distance of the grip from the target
    } cases[] = {
        {{-0.1f, 1.3f, 0.35f}, 1, 0.005f},
        {{-0.5f, 1.5f, 0.1f}, 1, 0.005f},
        {{0.05f, 1.0f, 0.3f}, 1, 0.005f},
        {{-0.2f, 1.45f, 3}, 1, 2.6f},  // out of reach: arm fully extended
    };
    for (const auto& it : cases) {
        const Vector3 goal = character->ToWorld(it.place);
        // The handler refers to locals of this iteration, so it is removed before they go out of
        // scope.
        const int handler =
            animator->IkPass.Add(character, [&] { animator->SetHandIk(Hand::Left, goal, turn, it.weight); });
        world.Frame(0.03);
        EXPECT_LT(Distance(Bone("LeftGrip")->Position(), goal), it.farthest)
            << it.place.x << " " << it.place.y;
        EXPECT_LT(AngleBetween(Bone("LeftHand")->Rotation(), turn), 0.5f);
        animator->IkPass.Remove(handler);
    }
    world.Frame(0.03);
    EXPECT_GT(AngleBetween(Bone("LeftHand")->Rotation(), turn), 10);  // IK lasts one frame
}

TEST_F(RigTest, LookAtIsLimitedToTheNeckRange) {
    Make("people/person", "person");
    Vector3 point;
    animator->IkPass.Add(character, [&] { animator->LookAt(point, 1); });
    const auto look = [&](Vector3 at) {
        point = at;
        // No time passes in this frame; it just evaluates the pose with the new point.
        world.Frame(0);
        return AngleBetween(Bone("Head")->Forward(), point - Bone("Head")->Position());
    };
    EXPECT_LT(look({3, 1.5f, 3}), 0.5f);
    // The point lies about 170 degrees round from +Z. A head facing that way may turn 70 of them,
    // which leaves about 100.
    EXPECT_GT(look({0.5f, 1.5f, -3}), 60);
}

TEST_F(RigTest, FeetNeitherSlideNorSink) {
    const struct {
        const char *model, *states;
        float speed;  // of the fastest gait
        std::vector<const char*> feet;
    } cases[] = {{"people/person", "person", 4.2f, {"LeftFoot", "RightFoot"}},
                 {"people/wight", "wight", 2.1f, {"LeftFoot", "RightFoot"}},
                 {"animals/boar", "boar", 3.6f, {"LeftFoot", "RightFoot", "LeftHand", "RightHand"}},
                 {"animals/deer", "deer", 6.5f, {"LeftFoot", "RightFoot", "LeftHand", "RightHand"}},
                 {"animals/wolf", "wolf", 5.4f, {"LeftFoot", "RightFoot", "LeftHand", "RightHand"}}};
    for (const auto& it : cases) {
        // Iterates over a copy of the list, since destroying a child may change the original.
        for (SceneObject* bone : std::vector(character->Children())) bone->Destroy();
        Make(it.model, it.states);
        const Skeleton& skeleton = Model::Load(it.model)->skeleton;
        for (const float moveSpeed : {0.1f, 0.2f, 1.0f}) {
            animator->SetFloat(AnimatorId("GroundSpeed"), it.speed * moveSpeed);
            world.Frame(0.01);
            for (const char* foot : it.feet) {
                const SceneObject* bone = Bone(foot);
                const platform::Bone& rest = skeleton.bones[size_t(skeleton.Find(foot))];
                // A point under the foot bone, in the bone's space: down by the bone's rest height
                // and along the foot to toe or heel. It follows the foot as the clip tilts it.
                const auto sole = [&](float along) { return bone->ToWorld({0, -rest.position.y, along}); };
                float lowest = 0, stands = 0;
                for (int i = 0; i < 200; ++i) {
                    const Vector3 toe = sole(rest.toe), heel = sole(rest.heel);
                    world.Frame(0.01);
                    // Moves the character by what it would walk in this frame, 0.042 for the
                    // person at full speed. A planted foot must slide back by as much in the clip
                    // to stay in place.
                    character->SetPosition(character->Position() +
                                           Vector3(0, 0, it.speed * moveSpeed * 0.01f));
                    lowest = std::min({lowest, sole(rest.toe).y, sole(rest.heel).y});
                    // The lesser of the two counts, so a foot that rolls over its heel or toe
                    // still stands.
                    const float slip =
                        std::min(Distance(toe, sole(rest.toe)), Distance(heel, sole(rest.heel)));
                    // The limit is a fifth of the frame's travel: 0.0084 out of 0.042. Over the
                    // 200 frames the sum becomes the share of time on the ground, and 0.15 means
                    // 30 frames.
                    if (slip < it.speed * moveSpeed * 0.002f) stands += 1 / 200.0f;
                }
                EXPECT_GT(lowest, -0.05f) << it.model << " " << foot << " at " << moveSpeed;
                EXPECT_GT(stands, 0.15f) << it.model << " " << foot << " at " << moveSpeed;
            }
        }
    }
}

TEST_F(RigTest, RagdollFromMidStrideSettlesOnTheGround) {
    // A height of 2 around y = -1 puts the top at y = 0, the level that the final check measures
    // from.
    world.Make("Floor")->Add<BoxCollider>()->SetBox({0, -1, 0}, {40, 2, 40});
    const std::pair<const char*, const char*> characters[] = {{"people/person", "person"},
                                                              {"animals/deer", "deer"},
                                                              {"animals/wolf", "wolf"},
                                                              {"animals/boar", "boar"},
                                                              {"people/wight", "wight"}};
    for (const auto& [model, states] : characters) {
        SCOPED_TRACE(model);
        for (SceneObject* bone : std::vector(character->Children())) bone->Destroy();
        Make(model, states);
        const std::vector<RigidBody*> bodies = MakeRagdoll(*Model::Load(model), *renderer);
        SetRagdollEnabled(bodies, false);
        // The previous model's round ended with the animator off.
        animator->SetEnabled(true);
        animator->SetFloat(AnimatorId("GroundSpeed"), 4);
        for (int i = 0; i < 10; ++i) world.Frame(0.05);
        const float height = Bone("Hips")->Position().y;

        // From here physics moves the bones; a running animator would keep writing its pose over
        // them.
        animator->SetEnabled(false);
        SetRagdollEnabled(bodies, true);
        for (RigidBody* body : bodies) body->SetKinematic(false);
        bodies[0]->SetVelocity({0, 1, 3});
        // Seven seconds of simulated time to fall and come to rest.
        for (int i = 0; i < 140; ++i) world.Frame(0.05);
        EXPECT_LT(Bone("Hips")->Position().y, height * 0.6f);
        for (const RigidBody* body : bodies) {
            EXPECT_LT(Length(body->Velocity()), 0.1f) << body->Object()->Name();
            EXPECT_GT(body->Object()->Position().y, -0.02f) << body->Object()->Name();
        }
    }
}

}  // namespace
}  // namespace platform
