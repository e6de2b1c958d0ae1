/*
 * Lays out models and posed characters on a flat sheet in the world, for a camera that looks at it
 * straight on. The three Show functions choose views, columns and rows, and return the sheet's
 * size in the same units. They load meshes through LoadMerged, build objects with MakeObject or
 * MakePosed, and then hand them to Place, which sets rotation, scale and position. A missing mesh
 * or clip throws.
 */
#include "ModelSheet.h"

#include "platform/animation/Rig.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace modelviewer {

using namespace platform;

namespace {

constexpr float GameSlant = 50;  // degrees

// Splits the text at each "+", so "a+b" loads "a" and "b" and merges them into one new mesh.
MeshPtr LoadMerged(const std::string& paths) {
    // Keeps the loaded meshes alive until Merge has run, since the parts hold only pointers to
    // their data.
    std::vector<MeshPtr> meshes;
    std::vector<MeshInstance> parts;
    std::istringstream list(paths);
    for (std::string path; std::getline(list, path, '+');) {
        if (!meshes.emplace_back(Model::LoadMesh(path)))
            throw std::runtime_error("there is no model " + path);
        parts.push_back({&meshes.back()->Data()});
    }
    return std::make_shared<Mesh>(Merge(parts));
}

SceneObject* MakeObject(World& world, const MeshPtr& mesh, SceneObject* parent = nullptr) {
    auto* renderer = world.Make("Model", parent)->Add<MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetSharedMaterial(Material::Load("surface"));
    return renderer->Object();
}

float LargestSide(const Box& box) { return std::max({box.Size().x, box.Size().y, box.Size().z}); }

/// Puts `pivot` of the object at a point of the sheet, whose y runs down from the top left corner.
void Place(SceneObject& object, Vector3 pivot, Vector2 point, float slant, float yaw, float scale) {
    // The yaw turns the model about its own upright axis first, and the slant then tips the
    // result.
    object.SetRotation(AngleAxis(-slant, {1, 0, 0}) * AngleAxis(yaw, {0, 1, 0}));
    object.SetLocalScale(Vector3(scale));
    // Subtracts the pivot as it lies after scaling and turning, so that it lands exactly on the
    // point. This reads the rotation back, so the rotation must be set first. A point (0.5, 0.52)
    // becomes (0.5, -0.52, 0) in the world.
    object.SetPosition(Vector3(point.x, -point.y, 0) - object.Rotation() * (pivot * scale));
}

SceneObject* MakePosed(World& world, const MeshPtr& mesh, const Strip& strip, int frame, int frames) {
    // "people/moves:walk" gives the model "people/moves" and the clip "walk". Without a colon, the
    // whole text serves as both names, because npos + 1 wraps to 0.
    const size_t colon = strip.clip.find(':');
    const ModelPtr source = Model::Load(strip.clip.substr(0, colon));
    const AnimationClip* clip = source ? source->FindClip(strip.clip.substr(colon + 1)) : nullptr;
    if (!clip) throw std::runtime_error("there is no clip " + strip.clip);

    auto* renderer = world.Make("Character")->Add<SkinnedMeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetBones(MakeBones(source->skeleton, *renderer->Object()));
    renderer->SetSharedMaterial(Material::Load("surface"));
    const Rig rig(source->skeleton, *renderer);
    Pose pose(source->skeleton.bones.size());
    // With 8 frames, a loop is sampled at 0, 1/8 up to 7/8, which avoids showing the same pose
    // twice. Other clips use 0, 1/7 up to 1, so that their final pose appears. This needs at least
    // two frames.
    clip->Sample(float(frame) / float(clip->loops ? frames : frames - 1), 1,
                 pose);  // a loop ends as it starts
    rig.Apply(pose);

    for (const Handle<SceneObject>& bone : renderer->Bones()) {
        const bool right = bone->Name() == "RightGrip";
        // Bones other than the right grip get the left item here, and the next line drops all of
        // those but the left grip.
        const std::string& item = right ? strip.right : strip.left;
        if (item.empty() || (!right && bone->Name() != "LeftGrip")) continue;
        SceneObject* held = MakeObject(world, LoadMerged(item), bone.Get());
        held->SetLocalEuler({90, 0, 0});
        // The grip point is in the item's space, so the left hand can be solved only once the item
        // hangs in the posed right hand. Without a right item, secondHand has no effect.
        if (right && strip.secondHand)
            rig.SolveHandIk(Hand::Left, held->ToWorld(*strip.secondHand), bone->Rotation(), 1);
    }
    return renderer->Object();
}

}  // namespace

Vector2 ShowModel(World& world, const std::string& model) {
    const MeshPtr mesh = LoadMerged(model);
    const float yaws[] = {180, 140, 90, 40, 0, 150, 60, 150};
    for (int i = 0; i < 8; ++i) {
        // The last view is tiny; the others nearly fill their cell of one unit.
        const float size = i == 7 ? 0.17f : 0.92f;
        // The integer division gives the row: view 5 has its centre at (1.5, 1.5).
        Place(*MakeObject(world, mesh), mesh->Bounds().Center(), Vector2(i % 4, i / 4) + 0.5f,
              i < 5 ? 8 : GameSlant, yaws[i], size / LargestSide(mesh->Bounds()));
    }
    return {4, 2};
}

Vector2 ShowLineUp(World& world, const std::vector<std::string>& models) {
    std::vector<MeshPtr> meshes;
    float largest = 0;
    for (const std::string& model : models)
        largest = std::max(largest, LargestSide(meshes.emplace_back(LoadMerged(model))->Bounds()));
    constexpr float Column = 0.66f;
    for (size_t i = 0; i < meshes.size(); ++i) {
        const float x = (float(i) + 0.5f) * Column;
        const Vector3 center = meshes[i]->Bounds().Center();
        // Dividing by the largest side of all the models, not of this one, keeps their relative
        // sizes.
        Place(*MakeObject(world, meshes[i]), center, {x, 0.52f}, 8, 150, 0.95f / largest);
        Place(*MakeObject(world, meshes[i]), center, {x, 1.4f}, GameSlant, 40, 0.8f / largest);
        Place(*MakeObject(world, meshes[i]), center, {x, 2}, GameSlant, 150, 0.28f / largest);
    }
    return {float(meshes.size()) * Column, 2.2f};
}

Vector2 ShowClips(World& world, const std::string& model, const std::vector<Strip>& strips) {
    constexpr int Frames = 8;
    constexpr float Column = 0.62f;
    const MeshPtr mesh = LoadMerged(model);
    const Vector3 size = mesh->Bounds().Size();
    // Seen from the side, the model's z runs across the sheet, so its depth must fit the column as
    // its height must fit the row. One of 1.8 by 0.5 gets min(0.43, 1.24) = 0.43.
    const float scale = std::min(0.78f / size.y, Column / size.z);
    for (size_t row = 0; row < strips.size(); ++row) {
        for (int i = 0; i < Frames * 2; ++i) {
            const bool slanted = i >= Frames;
            // The pivot is the model's origin rather than the centre of its bounds, so all poses
            // of a row share one base line. Columns 0 to 7 show the side view, and 8 to 15 repeat
            // the same frames slanted.
            Place(*MakePosed(world, mesh, strips[row], i % Frames, Frames), Vector3(0),
                  {(float(i) + 0.5f) * Column, float(row) + (slanted ? 0.8f : 0.96f)},
                  slanted ? GameSlant : 0, slanted ? 150 : 90, scale);
        }
    }
    return {Frames * 2 * Column + 0.1f, float(strips.size())};
}

}  // namespace modelviewer
