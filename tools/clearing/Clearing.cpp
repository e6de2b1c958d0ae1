#include "Clearing.h"

#include "SunShadow.h"
#include "platform/base/Noise.h"
#include "platform/base/Space.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/render/scene/Renderer.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <cmath>

namespace clearing {

using namespace platform;

namespace {

constexpr int Chunks = 4;  // each way
constexpr float ChunkSize = 16;
constexpr float Border = Chunks * ChunkSize / 2;

Color Mix(Color from, Color to, float factor) { return Lerp(from, to, factor); }

float Noise(Vector3 place, float size, float shift) {
    return PerlinNoise(place.x / size + shift, place.z / size + shift * 1.7f);
}

}  // namespace

Clearing::Clearing(World& world, Light light, int figures)
    : _world(world),
      _surface(std::make_shared<Material>("Vornk/Surface")),
      _foliage(std::make_shared<Material>("Vornk/Foliage")) {
    SetGlobalKeyword("FOG", true);
    GlobalValues().SetVector("_Wind", {0.85f, 0.075f, 0.4f, 0.5f});
    GlobalValues().SetFloat("_WaveSize", 0.05f);
    MakeGround();
    MakeWood();
    MakeGrass();
    MakeCamp(light);
    MakeFigures(figures);
    MakeLight(light);
}

float Clearing::Openness(Vector3 place) {
    const float wobble = (Noise(place, 9, 3.3f) - 0.5f) * 7;
    return (std::hypot(place.x, place.z) + wobble) / 12;
}

SceneObject* Clearing::Put(const std::string& model, Vector3 place, float turn, float scale) {
    SceneObject* object = _world.Make(model);
    object->SetPosition(place);
    object->SetEuler({0, turn, 0});
    object->SetLocalScale({scale, scale, scale});
    auto* renderer = object->Add<MeshRenderer>();
    renderer->SetMesh(Model::LoadMesh(model));
    renderer->SetSharedMaterial(_surface);
    return object;
}

void Clearing::MakeGround() {
    const Color moss{0.36f, 0.40f, 0.22f, 1}, straw{0.62f, 0.57f, 0.36f, 1}, mud{0.36f, 0.29f, 0.22f, 1},
        litter{0.50f, 0.33f, 0.19f, 1};
    constexpr int Cells = 12;  // a chunk each way
    for (int chunk = 0; chunk < Chunks * Chunks; ++chunk) {
        const Vector3 corner(float(chunk % Chunks) * ChunkSize - Border, 0,
                             float(chunk / Chunks) * ChunkSize - Border);
        MeshData mesh;
        for (int i = 0; i < (Cells + 1) * (Cells + 1); ++i) {
            const Vector3 even =
                corner + Vector3(float(i % (Cells + 1)), 0, float(i / (Cells + 1))) * (ChunkSize / Cells);
            // Moved a little, always alike at the same place, so that no grid is seen and chunks still meet.
            Vector3 place =
                even + Vector3(Noise(even, 0.37f, 1) - 0.5f, 0, Noise(even, 0.41f, 5) - 0.5f) * 1.3f;
            place.y = (Noise(even, 0.53f, 9) - 0.5f) * 0.22f - 0.02f;
            Color color = Mix(moss, straw, Clamp01(Noise(place, 7, 2) * 3 - 1));
            color = Mix(color, litter, Clamp01(Openness(place) * 2 - 1.5f) * Noise(place, 2, 6) * 1.6f);
            color = Mix(color, mud, Clamp01(1.5f - std::hypot(place.x - 1, place.z - 1) / 3.2f));
            const float shade = 0.9f + Noise(place, 1.1f, 8) * 0.2f;
            mesh.positions.push_back(place);
            mesh.colors.push_back({color.r * shade, color.g * shade, color.b * shade, 1});
        }
        auto& triangles = mesh.triangles.emplace_back();
        for (uint32_t cell = 0; cell < Cells * Cells; ++cell) {
            const uint32_t at = cell / Cells * (Cells + 1) + cell % Cells;
            const uint32_t above = at + Cells + 1;
            for (const uint32_t vertex : {at, above, at + 1, above, above + 1, at + 1})
                triangles.push_back(vertex);
        }
        auto* renderer = _world.Make("Ground")->Add<MeshRenderer>();
        renderer->SetSortingOrder(1);
        renderer->SetMesh(std::make_shared<Mesh>(std::move(mesh)));
        renderer->SetSharedMaterial(_surface);
    }
}

void Clearing::MakeWood() {
    for (float x = -Border; x < Border; x += 3.1f) {
        for (float z = -Border; z < Border; z += 3.1f) {
            const Vector3 place(x + _random.Float(0, 2.4f), 0, z + _random.Float(0, 2.4f));
            const float openness = Openness(place);
            const float chance = _random.Float(0, 1);
            const float turn = _random.Float(0, 360);
            const float size = _random.Float(0.8f, 1.2f);
            if (openness > 1 && chance < 0.62f) {
                const bool birch = Noise(place, 11, 4) > 0.53f;
                _obstacles.push_back(Put(birch ? "nature/birch" : "nature/spruce", place, turn, size));
            } else if (openness > 0.55f && chance > 0.84f) {
                _obstacles.push_back(Put("nature/rock", place, turn, size * _random.Float(0.5f, 1.2f)));
            } else if (openness > 0.7f && chance > 0.72f) {
                Put("nature/bush", place, turn, size);
            }
        }
    }
}

void Clearing::MakeGrass() {
    const MeshPtr tuft = Model::LoadMesh("nature/grass");
    const MeshPtr leaves = Model::LoadMesh("nature/leaves");
    for (int chunk = 0; chunk < Chunks * Chunks; ++chunk) {
        const Vector3 corner(float(chunk % Chunks) * ChunkSize - Border, 0,
                             float(chunk / Chunks) * ChunkSize - Border);
        std::vector<PlacedMesh> pieces;
        for (int i = 0; i < 700; ++i) {
            const Vector3 place =
                corner + Vector3(_random.Float(0, ChunkSize), 0, _random.Float(0, ChunkSize));
            const float size = _random.Float(0.55f, 1.15f);
            const Matrix placement =
                Placement(place, AngleAxis(_random.Float(0, 360), {0, 1, 0}), Vector3(size));
            const float chance = _random.Float(0, 1);
            if (std::hypot(place.x - 1, place.z - 1) < 3) continue;
            if (chance < (Noise(place, 7, 2) - 0.42f) * 3) {
                pieces.push_back({&tuft->Data(), placement});
            } else if (chance < 0.4f && Openness(place) > 0.8f && Noise(place, 11, 4) > 0.5f) {
                pieces.push_back({&leaves->Data(), placement});
            }
        }
        auto* renderer = _world.Make("Grass")->Add<MeshRenderer>();
        renderer->SetMesh(std::make_shared<Mesh>(Merge(pieces)));
        renderer->SetSharedMaterial(_foliage);
    }
}

void Clearing::MakeCamp(Light light) {
    for (int piece = 0; piece < 7; ++piece) {
        const bool gate = piece == 4;
        _obstacles.push_back(Put(gate ? "things/gate" : "things/fence", {float(piece) * 2 - 7.0f, 0, 6.0f},
                                 gate ? 0 : 180.0f * float(piece % 2)));
    }
    for (int piece = 0; piece < 3; ++piece) {
        _obstacles.push_back(Put("things/fence", {-8, 0, 5 - float(piece) * 2}, 90));
    }
    _obstacles.push_back(Put("things/chest", {-2.6f, 0, 4.2f}, 160));
    _obstacles.push_back(Put("things/lantern", {2.6f, 0, 5.2f}, 200));
    _obstacles.push_back(Put("nature/log", {0.4f, 0, 3.1f}, 15));
    _obstacles.push_back(Put("nature/log", {3.3f, 0, 1.9f}, 70, 0.8f));
    _obstacles.push_back(Put("nature/stump", {-3.4f, 0, -1.6f}, 0));
    _obstacles.push_back(Put("things/campfire", {1, 0, 1}, 0));

    auto glowing = std::make_shared<Material>(*_surface);
    glowing->SetFloat("_EmitValue", light == Light::Dusk ? 1.6f : 0.9f);
    for (SceneObject* object : {_obstacles.end()[-1], _obstacles.end()[-2]}) {
        object->Find<MeshRenderer>()->SetSharedMaterial(glowing);
    }
    const auto lamp = [&](Vector3 place, Color color, float range, float intensity) {
        auto* shining = _world.Make("Lamp")->Add<platform::Light>();
        shining->kind = platform::Light::Kind::Point;
        shining->color = color;
        shining->range = range;
        shining->intensity = intensity;
        shining->Object()->SetPosition(place);
    };
    const float strength = light == Light::Dusk ? 1.7f : 0.5f;
    lamp({1, 0.9f, 1}, {1, 0.52f, 0.2f, 1}, 7.5f, strength * 1.1f);
    lamp({2.43f, 1.65f, 4.79f}, {1, 0.72f, 0.36f, 1}, 6, strength);

    SceneObject* fire = _world.Make("Fire");
    fire->SetPosition({1, 0.15f, 1});
    fire->SetEuler({-90, 0, 0});
    const auto particles = [&](SceneObject* object, float lit) {
        auto* system = object->Add<ParticleSystem>();
        auto material = std::make_shared<Material>("Vornk/Particle");
        material->SetFloat("_Lit", lit);
        system->SetSharedMaterial(std::move(material));
        return system;
    };
    ParticleSettings& flames = particles(fire, 0)->settings;
    flames.rate = 34;
    flames.life = {0.4f, 0.9f};
    flames.speed = {0.8f, 1.7f};
    flames.radius = 0.17f;
    flames.size = {0.3f, 0.55f};
    flames.growth = 0.2f;
    flames.colors.colors = {{1, 0.85f, 0.45f, 0.9f}, {1, 0.5f, 0.15f, 0.8f}, {0.7f, 0.2f, 0.08f, 0}};
    SceneObject* smoke = _world.Make("Smoke", fire);
    smoke->SetPosition({1, 0.9f, 1});
    ParticleSettings& puffs = particles(smoke, 1)->settings;
    puffs.rate = 5;
    puffs.life = {2.5f, 4};
    puffs.speed = {0.6f, 0.9f};
    puffs.size = {0.3f, 0.5f};
    puffs.growth = 4;
    puffs.gravity = -0.12f;
    puffs.colors.colors = {{0.5f, 0.5f, 0.5f, 0}, {0.55f, 0.55f, 0.55f, 0.22f}, {0.6f, 0.6f, 0.6f, 0}};
}

SceneObject* Clearing::PutFigure(const std::string& model, Vector3 place, float turn) {
    SceneObject* object = _world.Make(model);
    object->SetPosition(place);
    object->SetEuler({0, turn, 0});
    auto* renderer = object->Add<SkinnedMeshRenderer>();
    renderer->SetModel(*Model::Load(model));
    renderer->SetSharedMaterial(_surface);
    _figures.push_back(object);
    return object;
}

void Clearing::MakeFigures(int count) {
    const auto bend = [](SceneObject* figure, const char* bone, Vector3 degrees) {
        for (SkinnedMeshRenderer* it : {figure->Find<SkinnedMeshRenderer>()}) {
            for (const Handle<SceneObject>& object : it->Bones()) {
                if (object->Name() == bone) object->SetLocalEuler(degrees);
            }
        }
    };
    const auto hold = [&](SceneObject* figure, const char* hand, const char* tool, Vector3 turn) {
        for (const Handle<SceneObject>& bone : figure->Find<SkinnedMeshRenderer>()->Bones()) {
            if (bone->Name() != hand) continue;
            SceneObject* held = Put(tool, {0, 0, 0}, 0);
            held->SetParent(bone.Get(), Keep::LocalValues);
            held->SetLocalEuler(turn);
        }
    };

    SceneObject* woodcutter = PutFigure("people/person", {-1.6f, 0, 0.2f}, 75);
    bend(woodcutter, "RightArm", {-28, 0, 12});
    bend(woodcutter, "RightForearm", {-48, 0, 0});
    bend(woodcutter, "LeftArm", {-8, 0, -6});
    bend(woodcutter, "Head", {6, 12, 0});
    hold(woodcutter, "RightGrip", "tools/axe", {60, 0, 0});
    SceneObject* hunter = PutFigure("people/person", {3.4f, 0, -0.6f}, -50);
    bend(hunter, "LeftArm", {-35, 0, -8});
    bend(hunter, "LeftForearm", {-30, 0, 0});
    bend(hunter, "RightArm", {10, 0, 8});
    bend(hunter, "Head", {8, -10, 0});
    hold(hunter, "LeftGrip", "tools/bow", {60, 0, 0});

    SceneObject* deer = PutFigure("animals/deer", {-9.5f, 0, 9.5f}, 200);
    bend(deer, "Neck", {62, 0, 0});
    bend(deer, "Head", {10, 0, 0});
    PutFigure("animals/deer", {-12, 0, 7.2f}, 130);
    SceneObject* wolf = PutFigure("animals/wolf", {10.4f, 0, 3}, 250);
    bend(wolf, "Neck", {14, 0, 0});
    bend(wolf, "Head", {-6, 0, 0});
    PutFigure("animals/wolf", {11.8f, 0, 0.8f}, 270);

    const char* kinds[] = {"people/person", "animals/wolf", "animals/deer"};
    while (int(_figures.size()) < count) {
        const Vector2 place = _random.InDisc() * 11.0f;
        PutFigure(kinds[_figures.size() % 3], {place.x, 0, place.y}, _random.Float(0, 360));
    }
}

void Clearing::MakeLight(Light light) {
    const bool dusk = light == Light::Dusk;
    SceneObject* sun = _world.Make("Sun");
    sun->SetEuler(dusk ? Vector3(24, -62, 0) : Vector3(42, -38, 0));
    auto* shining = sun->Add<platform::Light>();
    shining->color = dusk ? Color{0.42f, 0.36f, 0.45f, 1} : Color{0.98f, 0.86f, 0.66f, 1};
    _world.Single<Renderer>().ambient = dusk ? Color{0.27f, 0.31f, 0.42f, 1} : Color{0.42f, 0.47f, 0.55f, 1};
    sun->Add<SunShadow>();
}

}  // namespace clearing
