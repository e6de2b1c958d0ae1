/*
 * Times three kinds of work: casting short rays through a still scene, moving characters among
 * triggers, and simulating ragdolls. The first two share Place, whose area grows with its object
 * count, so their larger runs show what more objects cost at the same density. Place draws its
 * positions from a fixed seed, which makes runs comparable. Worlds are built before the timed
 * loops.
 */
#include "platform/physics/CharacterMover.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/Ragdoll.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/Mesh.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

#include <cmath>

namespace platform {
namespace {

/// `count` times a 64 x 64 location with a mesh ground, 1,000 trees and chests with triggers, and walking
/// characters.
struct Place {
    World world;
    Physics& physics = world.Single<Physics>();
    std::vector<CharacterMover*> movers;
    uint32_t seed = 1;
    float half;

    // The root keeps the density constant: ten locations have ten times the area, so half grows
    // from 32 to about 101, not to 320.
    explicit Place(int count) : half(32 * std::sqrt(static_cast<float>(count))) {
        MakeGround();
        for (int i = 0; i < 1000 * count; ++i) {
            SceneObject* object = MakeObject();
            if (i % 2) object->Add<BoxCollider>();
            if (i % 2 == 0) object->Add<CapsuleCollider>()->SetRadius(0.3f);
            SceneObject* near = world.Make("near", object);
            near->Add<SphereCollider>()->SetRadius(1.5f);
            near->Find<SphereCollider>()->SetTrigger(true);
        }
        for (int i = 0; i < 20 * count; ++i) movers.push_back(MakeObject()->Add<CharacterMover>());
    }
    void MakeGround() {
        const int size = static_cast<int>(half * 2);
        MeshData data;
        std::vector<uint32_t>& corners = data.triangles.emplace_back();
        for (int z = 0; z <= size; ++z) {
            for (int x = 0; x <= size; ++x) {
                data.positions.push_back({x - half, 0, z - half});
                // The last row and column have points but no cell of their own: a size of 64 makes
                // 65 x 65 points and 8,192 triangles.
                if (x == size || z == size) continue;
                const uint32_t at = z * (size + 1) + x;
                const uint32_t above = at + size + 1;
                // Clockwise from above, so the ground faces up. With size 64 the first cell
                // becomes 0, 65, 1 and 1, 65, 66.
                corners.insert(corners.end(), {at, above, at + 1, at + 1, above, above + 1});
            }
        }
        world.Make("ground")->Add<MeshCollider>()->SetMesh(Mesh(std::move(data)));
    }
    // A linear congruential generator that wraps at 32 bits. Its low bits are the weakest, so it
    // keeps the upper 24, which a float holds exactly; the result is at least 0 and below 1.
    float Random() { return static_cast<float>((seed = seed * 1664525 + 1013904223) >> 8) / (1 << 24); }
    Vector3 Somewhere() {
        const float x = Random();
        return {(x * 2 - 1) * half, 0, (Random() * 2 - 1) * half};
    }
    SceneObject* MakeObject() {
        SceneObject* object = world.Make("thing");
        object->SetPosition(Somewhere());
        return object;
    }
};

void RayOfTenUnits(benchmark::State& state) {
    Place place(static_cast<int>(state.range(0)));
    std::vector<Ray> rays;
    for (int i = 0; i < 1000; ++i) {
        const float angle = place.Random() * 6.28f;
        rays.push_back({place.Somewhere() + Vector3(0, 0.6f, 0), {std::cos(angle), 0, std::sin(angle)}});
    }
    size_t next = 0;
    for (auto _ : state) {
        RaycastHit hit;
        // Uses the 1,000 rays in turn; DoNotOptimize keeps the compiler from dropping the casts.
        benchmark::DoNotOptimize(place.physics.Raycast(rays[next++ % rays.size()], 10, hit));
    }
    bench::Target::Time(state, 2);
}
BENCHMARK(RayOfTenUnits)->Arg(1)->Arg(10)->Unit(benchmark::kMicrosecond);

/// One frame of twenty characters moving among a thousand triggers.
void MovingCharacters(benchmark::State& state) {
    Place place(static_cast<int>(state.range(0)));
    // Untimed, so that work left over from building the place isn't measured.
    place.world.Frame(0.02);
    for (auto _ : state) {
        for (CharacterMover* mover : place.movers) mover->Move({1, 0, 1.5f});
        place.world.Frame(0.02);
    }
    bench::Target::Time(state, static_cast<double>(state.range(0)));
}
BENCHMARK(MovingCharacters)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

/// One fixed step of eleven-limb ragdolls falling over each other.
void FallingRagdolls(benchmark::State& state) {
    World world;
    world.Make("ground")->Add<BoxCollider>()->SetBox({0, -1, 0}, {200, 2, 200});
    std::vector<RigidBody*> pelvises;
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject* character = world.Make("character");
        // Rows of five, 1.5 apart: number 7 stands at x 3, z 1.5.
        character->SetPosition({(i % 5) * 1.5f, 1, (i / 5) * 1.5f});
        std::vector<RagdollBone> bones;
        // The limbs form a binary tree: limb n hangs from (n - 1) / 2, so 1 and 2 from 0, and 9
        // and 10 from 4. Parents must come first, as a limb looks its parent up in `bones`.
        for (int limb = 0; limb < 11; ++limb) {
            SceneObject* bone = world.Make("bone", limb ? bones[(limb - 1) / 2].bone : character);
            bone->SetLocalPosition(limb ? Vector3(limb % 2 ? 0.2f : -0.2f, 0.3f, 0) : Vector3(0, 0, 0));
            bones.push_back({bone, limb ? (limb - 1) / 2 : -1});
        }
        for (RigidBody* body : MakeRagdoll(bones)) body->SetKinematic(false);
        pelvises.push_back(bones[0].bone->Find<RigidBody>());
    }
    for (auto _ : state) {
        for (RigidBody* pelvis : pelvises) pelvis->SetVelocity({0, 0.5f, 0});  // keep them awake
        world.Frame(0.02);
    }
    bench::Target::Time(state, static_cast<double>(state.range(0)) / 5);
}
BENCHMARK(FallingRagdolls)->Arg(5)->Arg(50)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
