#include "platform/physics/CharacterMover.h"
#include "platform/physics/Physics.h"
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

/// A place of 64 x 64 units and `count` times as many, with ground of triangles, 1,000 trees and chests in
/// each, every one with a trigger around it, and figures that walk among them.
struct Place {
    World world;
    Physics& physics = world.Single<Physics>();
    std::vector<CharacterMover*> movers;
    uint32_t seed = 1;
    float half;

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
                if (x == size || z == size) continue;
                const uint32_t at = z * (size + 1) + x;
                const uint32_t above = at + size + 1;
                corners.insert(corners.end(), {at, above, at + 1, at + 1, above, above + 1});
            }
        }
        world.Make("ground")->Add<MeshCollider>()->SetMesh(Mesh(std::move(data)));
    }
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
        RayHit hit;
        benchmark::DoNotOptimize(place.physics.Hit(rays[next++ % rays.size()], 10, hit));
    }
    bench::Target::Time(state, 2);
}
BENCHMARK(RayOfTenUnits)->Arg(1)->Arg(10)->Unit(benchmark::kMicrosecond);

/// Twenty figures walk for one frame, and the triggers among a thousand hear of it.
void WalkingFigures(benchmark::State& state) {
    Place place(static_cast<int>(state.range(0)));
    place.world.Frame(0.02);
    for (auto _ : state) {
        for (CharacterMover* mover : place.movers) mover->Move({1, 0, 1.5f});
        place.world.Frame(0.02);
    }
    bench::Target::Time(state, static_cast<double>(state.range(0)));
}
BENCHMARK(WalkingFigures)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
