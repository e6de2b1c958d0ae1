/*
 * Builds a forest clearing with a camp, people and animals, and turns touches into orders for the
 * hero. The constructor runs the steps in a fixed order, because later ones use what earlier ones
 * leave in the members or in the world. What grows where comes from position noise shared between
 * ground, wood and grass, while single pieces are scattered by draws from one random stream.
 * Adding or moving a draw therefore changes what is placed after it.
 */
#include "Clearing.h"

#include "Daylight.h"
#include "Life.h"
#include "SunShadow.h"
#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/base/random/Noise.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/Physics.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/CapsuleCollider.h"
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
// Four chunks of 16 make 64, so Border is 32 and the ground runs from -32 to 32 both ways.
constexpr float ChunkSize = 16;
constexpr float Border = Chunks * ChunkSize / 2;

Color Mix(Color from, Color to, float factor) { return Lerp(from, to, factor); }

// Height does not count. The same size and shift give the same pattern wherever they are used: 7
// and 2 steer both straw and grass, 11 and 4 both birches and fallen leaves. Callers treat 0.5 as
// the middle value.
float Noise(Vector3 place, float size, float shift) {
    return PerlinNoise(place.x / size + shift, place.z / size + shift * 1.7f);
}

}  // namespace

// MakeLight creates the daylight that MakeCamp and MakeEye use. MakePaths follows the wood and the
// camp, whose obstacles it plans around, and MakeFigures sets the hero that MakeEye follows.
Clearing::Clearing(World& world, int figures, float hour)
    : _world(world),
      _surface(std::make_shared<Material>("Vornk/Surface")),
      _foliage(std::make_shared<Material>("Vornk/Foliage")) {
    SetGlobalKeyword("FOG", true);
    GlobalUniforms().SetVector("_Wind", {0.85f, 0.075f, 0.4f, 0.5f});
    GlobalUniforms().SetFloat("_WaveSize", 0.05f);
    MakeGround();
    MakeWood();
    MakeGrass();
    MakeLight(hour);
    MakeCamp();
    MakePaths();
    MakeFigures(figures);
    MakeEye();
}

// Grows with the distance from the middle, so higher means deeper in the wood. The value 1 lies
// about 12 away, and the noise moves that edge by up to 3.5 either way, between 8.5 and 15.5.
// Close to the middle it can fall slightly below 0.
float Clearing::Openness(Vector3 place) {
    const float wobble = (Noise(place, 9, 3.3f) - 0.5f) * 7;
    return (std::hypot(place.x, place.z) + wobble) / 12;
}

// Gives the object no collider or obstacle; BlockTrunk and BlockBox add those. The material is
// shared, so a change to it shows on everything placed here.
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

// Centred at 1.5 and 3 high, so it stands on the ground. The collider is for rays and the obstacle
// for the path finder; keep the two alike, or paths and touches disagree about where the trunk is.
void Clearing::BlockTrunk(SceneObject& object, float radius) {
    object.Add<CapsuleCollider>()->SetCapsule({0, 1.5f, 0}, radius, 3);
    object.Add<NavMeshObstacle>()->SetCylinder({0, 1.5f, 0}, radius, 3);
}

void Clearing::BlockBox(SceneObject& object, const Box& bounds) {
    object.Add<BoxCollider>()->SetBox(bounds.Center(), bounds.Size());
    object.Add<NavMeshObstacle>()->SetBox(bounds.Center(), bounds.Size());
}

void Clearing::MakeGround() {
    const Color moss{0.36f, 0.40f, 0.22f, 1}, straw{0.62f, 0.57f, 0.36f, 1}, mud{0.36f, 0.29f, 0.22f, 1},
        litter{0.50f, 0.33f, 0.19f, 1};
    constexpr int Cells = 12;  // a chunk each way
    for (int chunk = 0; chunk < Chunks * Chunks; ++chunk) {
        // Chunk 6 is column 2, row 1, so its corner is at x 0, z -16.
        const Vector3 corner(float(chunk % Chunks) * ChunkSize - Border, 0,
                             float(chunk / Chunks) * ChunkSize - Border);
        MeshData mesh;
        // 12 cells need 13 points each way. Neighbouring chunks each have their own copy of the
        // points on their common edge.
        for (int i = 0; i < (Cells + 1) * (Cells + 1); ++i) {
            const Vector3 even =
                corner + Vector3(float(i % (Cells + 1)), 0, float(i / (Cells + 1))) * (ChunkSize / Cells);
            // Moved a little, always alike at the same place, so that no grid is seen and chunks still meet.
            Vector3 place =
                even + Vector3(Noise(even, 0.37f, 1) - 0.5f, 0, Noise(even, 0.41f, 5) - 0.5f) * 1.3f;
            // Taken from the unmoved point like the shift above, so the edges of chunks also meet
            // in height. It stays between about -0.08 and 0.02.
            place.y = (Noise(even, 0.53f, 9) - 0.5f) * 0.1f - 0.03f;
            // Pure moss up to a noise of 1/3, pure straw from 2/3.
            Color color = Mix(moss, straw, Clamp01(Noise(place, 7, 2) * 3 - 1));
            // Litter starts at an openness of 0.75 and reaches its full share at 1.25, just around
            // the edge of the wood.
            color = Mix(color, litter, Clamp01(Openness(place) * 2 - 1.5f) * Noise(place, 2, 6) * 1.6f);
            // Mud surrounds the campfire at 1, 1: full within 1.6 of it and gone at 4.8.
            color = Mix(color, mud, Clamp01(1.5f - std::hypot(place.x - 1, place.z - 1) / 3.2f));
            const float shade = 0.9f + Noise(place, 1.1f, 8) * 0.2f;
            mesh.positions.push_back(place);
            mesh.colors.push_back({color.r * shade, color.g * shade, color.b * shade, 1});
        }
        auto& triangles = mesh.triangles.emplace_back();
        for (uint32_t cell = 0; cell < Cells * Cells; ++cell) {
            // Rows have one point more than cells. Cell 13 is row 1, column 1, so its first point
            // is 14 and the one above it 27.
            const uint32_t at = cell / Cells * (Cells + 1) + cell % Cells;
            const uint32_t above = at + Cells + 1;
            // Both triangles wind the same way, so they face the same side.
            for (const uint32_t vertex : {at, above, at + 1, above, above + 1, at + 1})
                triangles.push_back(vertex);
        }
        auto* renderer = _world.Make("Ground")->Add<MeshRenderer>();
        renderer->SetSortingOrder(1);
        renderer->SetMesh(std::make_shared<Mesh>(std::move(mesh)));
        renderer->SetSharedMaterial(_surface);
    }
}

// One try in each square of 3.1. The shift stays below 2.4, so pieces of neighbouring squares keep
// about 0.7 apart.
void Clearing::MakeWood() {
    for (float x = -Border; x < Border; x += 3.1f) {
        for (float z = -Border; z < Border; z += 3.1f) {
            const Vector3 place(x + _random.Float(0, 2.4f), 0, z + _random.Float(0, 2.4f));
            const float openness = Openness(place);
            const float chance = _random.Float(0, 1);
            const float turn = _random.Float(0, 360);
            const float size = _random.Float(0.8f, 1.2f);
            // One draw decides among all kinds. Beyond openness 1, a draw below 0.62 gives a tree,
            // 0.72 to 0.84 a bush, above 0.84 a rock, and the gap between tree and bush stays
            // empty. Nearer the middle trees drop out first, then bushes below 0.7 and rocks below
            // 0.55.
            if (openness > 1 && chance < 0.62f) {
                const bool birch = Noise(place, 11, 4) > 0.53f;
                BlockTrunk(*Put(birch ? "nature/birch" : "nature/spruce", place, turn, size), 0.28f);
            } else if (openness > 0.55f && chance > 0.84f) {
                PutThing("nature/rock", place, turn, size * _random.Float(0.5f, 1.2f));
            } else if (openness > 0.7f && chance > 0.72f) {
                // Only put, not blocked: figures walk through bushes and touches pass them.
                Put("nature/bush", place, turn, size);
            }
        }
    }
}

// Merges the pieces of a chunk into one mesh, so up to 11200 tufts and leaves need only 16
// renderers.
void Clearing::MakeGrass() {
    const MeshPtr tuft = Model::LoadMesh("nature/grass");
    const MeshPtr leaves = Model::LoadMesh("nature/leaves");
    for (int chunk = 0; chunk < Chunks * Chunks; ++chunk) {
        const Vector3 corner(float(chunk % Chunks) * ChunkSize - Border, 0,
                             float(chunk / Chunks) * ChunkSize - Border);
        std::vector<MeshInstance> pieces;
        for (int i = 0; i < 700; ++i) {
            const Vector3 place =
                corner + Vector3(_random.Float(0, ChunkSize), 0, _random.Float(0, ChunkSize));
            const float size = _random.Float(0.55f, 1.15f);
            const Matrix transform =
                TransformMatrix(place, AngleAxis(_random.Float(0, 360), {0, 1, 0}), Vector3(size));
            // Drawn before anything is skipped, so each try uses up the same number of draws
            // whatever becomes of it.
            const float chance = _random.Float(0, 1);
            // Keeps a circle around the campfire bare.
            if (std::hypot(place.x - 1, place.z - 1) < 3) continue;
            // The noise sets the density: none at 0.42 or less, about a quarter of the tries at
            // 0.5, all from about 0.76.
            if (chance < (Noise(place, 7, 2) - 0.42f) * 3) {
                pieces.push_back({&tuft->Data(), transform});
            } else if (chance < 0.4f && Openness(place) > 0.8f && Noise(place, 11, 4) > 0.5f) {
                pieces.push_back({&leaves->Data(), transform});
            }
        }
        auto* renderer = _world.Make("Grass")->Add<MeshRenderer>();
        renderer->SetMesh(std::make_shared<Mesh>(Merge(pieces)));
        renderer->SetSharedMaterial(_foliage);
    }
}

SceneObject* Clearing::PutThing(const std::string& model, Vector3 place, float turn, float scale) {
    SceneObject* object = Put(model, place, turn, scale);
    BlockBox(*object, Model::LoadMesh(model)->Bounds());
    return object;
}

void Clearing::MakeGate(Vector3 place) {
    SceneObject* gate = _world.Make("Gate");
    gate->SetPosition(place);
    auto* renderer = gate->Add<SkinnedMeshRenderer>();
    renderer->SetModel(*Model::Load("things/gate"));
    renderer->SetSharedMaterial(_surface);
    gate->Add<Animator>()->SetStateMachine(StateMachine::Load("gate"));
    // Fixed numbers instead of mesh bounds, as for other things, because the gate is a skinned
    // model.
    BlockBox(*gate, Box::Around({0, 0.7f, 0}, {1.7f, 1.4f, 0.2f}));
    gate->Add<Gate>();
    // What a finger meets, whether it is open or not.
    auto* touched = _world.Make("Touched", gate)->Add<BoxCollider>();
    // Wider and deeper than the gate's own box. It is a child of the gate, so Touch finds the Gate
    // by looking upwards from it, and as a trigger it is met only by rays that include triggers.
    touched->SetBox({0, 0.7f, 0}, {1.9f, 1.4f, 0.5f});
    touched->SetTrigger(true);
}

void Clearing::MakeCamp() {
    // Pieces stand every 2 from x -7 to 5, and the fifth, at x 1, is the gate. Every second fence
    // is turned round.
    for (int piece = 0; piece < 7; ++piece) {
        const Vector3 place(float(piece) * 2 - 7.0f, 0, 6.0f);
        if (piece == 4) {
            MakeGate(place);
        } else {
            PutThing("things/fence", place, 180.0f * float(piece % 2));
        }
    }
    for (int piece = 0; piece < 3; ++piece) PutThing("things/fence", {-8, 0, 5 - float(piece) * 2}, 90);
    PutThing("things/chest", {-2.6f, 0, 4.2f}, 160);
    PutThing("nature/log", {0.4f, 0, 3.1f}, 15);
    PutThing("nature/log", {3.3f, 0, 1.9f}, 70, 0.8f);
    PutThing("nature/stump", {-3.4f, 0, -1.6f}, 0);

    // A copy, so that changes to the glowing material leave everything else that wears the surface
    // material alone.
    _daylight->glowing = std::make_shared<Material>(*_surface);
    for (SceneObject* object :
         {PutThing("things/lantern", {2.6f, 0, 5.2f}, 200), PutThing("things/campfire", {1, 0, 1}, 0)}) {
        object->Find<MeshRenderer>()->SetSharedMaterial(_daylight->glowing);
    }
    // The lamps stand at the campfire and by the lantern. Their places are written out, so moving
    // either thing means moving its lamp, and for the campfire also the fire and smoke below.
    _daylight->AddLamp({1, 0.9f, 1}, {1, 0.52f, 0.2f, 1}, 7.5f, 1.9f);
    _daylight->AddLamp({2.43f, 1.65f, 4.79f}, {1, 0.72f, 0.36f, 1}, 6, 1.7f);

    SceneObject* fire = _world.Make("Fire");
    fire->SetPosition({1, 0.15f, 1});
    fire->SetEuler({-90, 0, 0});
    // Each system gets its own material, because _Lit differs: 0 for the flames, 1 for the smoke.
    const auto particles = [&](SceneObject* object, float lit) {
        auto* system = object->Add<ParticleSystem>();
        auto material = std::make_shared<Material>("Vornk/Particle");
        material->SetFloat("_Lit", lit);
        system->SetSharedMaterial(std::move(material));
        return system;
    };
    ParticleSettings& flames = particles(fire, 0)->settings;
    flames.rate = 34;
    flames.lifetime = {0.4f, 0.9f};
    flames.speed = {0.8f, 1.7f};
    flames.radius = 0.17f;
    flames.size = {0.3f, 0.55f};
    flames.growth = 0.2f;
    flames.colors.colors = {{1, 0.85f, 0.45f, 0.9f}, {1, 0.5f, 0.15f, 0.8f}, {0.7f, 0.2f, 0.08f, 0}};
    SceneObject* smoke = _world.Make("Smoke", fire);
    smoke->SetPosition({1, 0.9f, 1});
    ParticleSettings& puffs = particles(smoke, 1)->settings;
    puffs.rate = 5;
    puffs.lifetime = {2.5f, 4};
    puffs.speed = {0.6f, 0.9f};
    puffs.size = {0.3f, 0.5f};
    puffs.growth = 4;
    puffs.gravity = -0.12f;
    // Alpha is 0 at both ends and 0.22 between them, so puffs fade in as well as out.
    puffs.colors.colors = {{0.5f, 0.5f, 0.5f, 0}, {0.55f, 0.55f, 0.55f, 0.22f}, {0.6f, 0.6f, 0.6f, 0}};
}

void Clearing::MakePaths() {
    // The ground meshes have no colliders, so this box is what a touch on open ground meets. Its
    // top is at height 0 and it reaches twice as far as the ground.
    _world.Make("Floor")->Add<BoxCollider>()->SetBox({0, -1, 0}, {Border * 4, 2, Border * 4});
    NavMeshSource plan;
    plan.area = {{-Border, -0.5f, -Border}, {Border, 3, Border}};
    plan.layers = 1;
    _world.Single<Pathfinder>().Build(plan);
}

// Counts the figure at once; MakeFigures relies on that count for its loop and for choosing the
// kind.
Figure* Clearing::PutFigure(const Figure::Kind& kind, Vector3 place, float turn) {
    SceneObject* object = _world.Make(kind.model);
    object->SetPosition(place);
    object->SetEuler({0, turn, 0});
    auto* figure = object->Add<Figure>();
    figure->Become(kind, _surface);
    ++_figures;
    return figure;
}

SceneObject* Clearing::Hold(const Figure& figure, const char* grip, const char* tool) {
    SceneObject* held = Put(tool, {0, 0, 0}, 0);
    // The tool was put at the origin, and keeping its local transform turns that into the origin
    // of the grip. Keeping the world transform would leave it in the middle of the clearing.
    held->SetParent(figure.Bone(grip), Keep::LocalTransform);
    held->SetLocalEuler({75, 0, 0});
    return held;
}

// The count includes the three people, who are made even if it is smaller. A count of 9 adds two
// wolves and four deer.
void Clearing::MakeFigures(int count) {
    Figure* hero = PutFigure(Figure::Person, {0.2f, 0, -2.2f}, 30);
    _hero = hero->Object()->Add<Hero>();
    Hold(*hero, "RightGrip", "tools/axe");

    const Figure* woodcutter = PutFigure(Figure::Person, {-4.1f, 0, -0.9f}, 135);
    woodcutter->Object()->Add<Woodcutter>()->axe = Hold(*woodcutter, "RightGrip", "tools/axe");

    const Figure* hunter = PutFigure(Figure::Person, {3.6f, 0, -0.4f}, -50);
    SceneObject* bow = _world.Make("Bow", hunter->Bone("LeftGrip"));
    bow->SetLocalEuler({75, 0, 0});
    auto* renderer = bow->Add<SkinnedMeshRenderer>();
    renderer->SetModel(*Model::Load("tools/bow"));
    renderer->SetSharedMaterial(_surface);
    auto* aim = hunter->Object()->Add<Hunter>();
    aim->friendly = hero;
    aim->string = bow->FindChild("Bow/String");

    // One wolf to two deer, all around the camp.
    while (_figures < count) {
        const Vector2 way = Normalized(_random.InsideUnitCircle());
        const bool wolf = _figures % 3 == 0;
        const float distance = wolf ? _random.Float(14, 22) : _random.Float(9, 20);
        const Vector3 place(way.x * distance, 0, way.y * distance);
        Figure* figure = PutFigure(wolf ? Figure::Wolf : Figure::Deer, place, _random.Float(0, 360));
        if (wolf) {
            auto* follower = figure->Object()->Add<Wolf>();
            follower->prey = hero;
            // PutFigure has already raised the count, so wolves made at 3, 6 and 9 see 4, 7 and 10
            // here and take turns between a place 3 to 5 away and one at 1.2.
            follower->place = Vector3(way.x, 0, way.y) * (_figures % 2 ? 1.2f : _random.Float(3, 5));
        } else {
            // Each deer has its own stream, so its draws do not depend on what other figures do.
            figure->Object()->Add<Deer>()->chance = Random(_random.Bits());
        }
    }
}

void Clearing::MakeLight(float hour) {
    SceneObject* sun = _world.Make("Sun");
    sun->Add<platform::Light>();
    sun->Add<SunShadow>();
    _daylight = sun->Add<Daylight>();
    _daylight->hour = hour;
}

void Clearing::MakeEye() {
    _camera = _world.Make("Camera")->Add<Camera>();
    _camera->fieldOfView = 40;
    _camera->far = 80;
    _camera->Object()->SetEuler({48, 45, 0});
    _camera->Object()->Add<Eye>()->hero = _hero->Object();
    _daylight->camera = _camera;
    // The two values form a line over distance: times the first plus the second gives 1 at `near`,
    // 0.5 halfway and 0 at 52. Eye::Distance must stay below 52, and the camera's far plane of 80
    // lies behind the end of the fog.
    const float near = Eye::Distance, far = 52;
    GlobalUniforms().SetFloat("_FogParamZ", -1 / (far - near));
    GlobalUniforms().SetFloat("_FogParamW", far / (far - near));
}

// Gates come first, then figures, then the way to the point. A touch that meets nothing within 100
// is ignored.
void Clearing::Touch(Vector2 point) {
    RaycastHit hit;
    if (!_world.Single<Physics>().Raycast(_camera->ScreenRay(point), 100, hit, AllLayers, Triggers::Include))
        return;
    if (auto* gate = hit.collider->Object()->FindAbove<Gate>()) {
        gate->Toggle();
    } else if (auto* figure = hit.collider->Object()->FindAbove<Figure>();
               figure && figure->Object() != _hero->Object() && !figure->HasFallen()) {
        // The hero himself and fallen figures do not get here; touching them sends him to the
        // touched point, as does touching a tree or a fence.
        _hero->Attack(*figure);
    } else {
        _hero->GoTo(hit.point);
    }
}

}  // namespace clearing
