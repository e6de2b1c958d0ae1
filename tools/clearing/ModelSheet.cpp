/*
 * Lays out pictures for judging models and movements by eye. ShowModel sets one mesh in eight
 * turns on a grid, and ShowClip sets a figure in nine moments of a clip, once from the side and
 * once at a slant. Both scale what they show to fit its cell, throw if the model or the clip is
 * not found, and end with AddLight, which adds the sun and the camera.
 */
#include "ModelSheet.h"

#include "platform/animation/Rig.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/models/Model.h"
#include "platform/render/models/ModelReader.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <stdexcept>

namespace clearing {

using namespace platform;

namespace {

void AddLight(World& world) {
    SceneObject* sun = world.Make("Sun");
    sun->SetEuler({45, -35, 0});
    sun->Add<Light>()->color = {0.85f, 0.8f, 0.7f, 1};
    world.Single<Renderer>().ambient = {0.45f, 0.48f, 0.52f, 1};

    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->Object()->SetPosition({0, 0, -10});
    // Without perspective, copies in the middle and at the edge are seen from the same angle and
    // can be compared.
    camera->orthographic = true;
    camera->size = 1.2f;
    camera->background = {0.34f, 0.36f, 0.33f, 1};
}

}  // namespace

void ShowModel(World& world, const std::string& path) {
    const MeshPtr mesh = Model::LoadMesh(path);
    if (!mesh) throw std::runtime_error("there is no model " + path);
    const Box box = mesh->Bounds();
    // The longest side becomes 1.15 units, or 0.2 for the small copy, whatever size the model has.
    const float size = std::max({box.Size().x, box.Size().y, box.Size().z});
    const auto material = std::make_shared<Material>("Vornk/Surface");

    // Turned to show front, half front, side, half back, back, and from the slant of the game; the last one
    // is small.
    constexpr int Count = 8;
    const float turns[Count] = {180, 140, 90, 40, 0, 150, 60, 150};
    for (int i = 0; i < Count; ++i) {
        SceneObject* object = world.Make("Model");
        auto* renderer = object->Add<MeshRenderer>();
        renderer->SetMesh(mesh);
        renderer->SetSharedMaterial(material);
        const bool slanted = i >= 5;
        const float scale = i == 7 ? 0.2f : 1.15f;
        // Four columns and two rows around the middle: copy 5 stands in column 1 of the lower row,
        // at (-0.575, -0.58).
        const Vector3 place((float(i % 4) - 1.5f) * 1.15f, i < 4 ? 0.58f : -0.58f, 0);
        // The right-hand turn comes first: the model turns about its own upright axis and is then
        // tilted towards the viewer.
        object->SetRotation(AngleAxis(slanted ? -55.0f : -8.0f, {1, 0, 0}) * AngleAxis(turns[i], {0, 1, 0}));
        object->SetLocalScale(Vector3(scale / size));
        // Takes off the turned and scaled centre of the box, so that the middle of the model lands
        // on its place, wherever its origin lies.
        object->SetPosition(place - object->Rotation() * (box.Center() * (scale / size)));
    }
    AddLight(world);
}

void ShowClip(World& world, const Strip& strip) {
    const size_t colon = strip.clip.find(':');
    const ModelPtr moves = Model::Load(strip.clip.substr(0, colon));
    // The name reads model:clip. Without a colon there is no clip to look for, and the error below
    // is thrown.
    const AnimationClip* clip =
        moves && colon != strip.clip.npos ? moves->FindClip(strip.clip.substr(colon + 1)) : nullptr;
    if (!clip) throw std::runtime_error("there is no clip " + strip.clip);
    const auto material = std::make_shared<Material>("Vornk/Surface");
    const auto draw = [&](auto* renderer) { renderer->SetSharedMaterial(material); };

    // Moment 4 is at 4/9 of a clip that loops, and at 4/8 of one that does not, which so shows its
    // very end.
    constexpr int Moments = 9;
    const Box box = Model::LoadMesh(strip.figure)->Bounds();
    // Seen from the side, depth becomes width. A figure 1.8 high and 0.9 deep gets 0.489 from its
    // height and 0.556 from its depth; the smaller one fits both.
    const float scale = std::min(0.88f / box.Size().y, 0.5f / box.Size().z);
    for (int i = 0; i < Moments * 2; ++i) {
        SceneObject* object = world.Make("Figure");
        auto* figure = object->Add<SkinnedMeshRenderer>();
        figure->SetModel(*Model::Load(strip.figure));
        draw(figure);
        // The clip may come from another model than the figure, so its pose goes through a rig
        // made from the skeleton of the one and the bones of the other.
        const Rig bones(moves->skeleton, *figure);
        Pose pose(moves->skeleton.bones.size());
        // The last moment of a clip that goes round is its first one.
        clip->Sample(float(i % Moments) / float(clip->loops ? Moments : Moments - 1), 1, pose);
        bones.Apply(pose);
        for (const Handle<SceneObject>& bone : figure->Bones()) {
            // The empty string makes the whole choice a temporary copy, which the reference keeps
            // alive to the end of this pass.
            const std::string& tool = bone->Name() == "RightGrip"  ? strip.right
                                      : bone->Name() == "LeftGrip" ? strip.left
                                                                   : std::string();
            if (tool.empty()) continue;
            // As a child of the grip bone the tool goes along with the hand and takes on the
            // figure's scale.
            auto* held = world.Make("Held", bone.Get())->Add<MeshRenderer>();
            held->SetMesh(Model::LoadMesh(tool));
            draw(held);
            held->Object()->SetLocalEuler({75, 0, 0});
        }
        const bool slanted = i >= Moments;
        object->SetRotation(slanted ? AngleAxis(-40, {1, 0, 0}) * AngleAxis(140, {0, 1, 0})
                                    : AngleAxis(90, {0, 1, 0}));
        object->SetLocalScale(Vector3(scale));
        object->SetPosition({(float(i % Moments) - (Moments - 1) / 2.0f) * 0.47f, slanted ? -1.0f : 0.1f, 0});
    }
    SceneObject* ground = world.Make("Ground");
    auto* line = ground->Add<MeshRenderer>();
    // A thin bar just under 0.1, the height at which the upper row is placed, shows whether feet
    // sink in or float.
    line->SetMesh(
        ModelReader::Read("ground", "mesh line\nbox 0 0.095 0.5  6 0.008 0.008 #2b2f2b").meshes.at("line"));
    draw(line);
    AddLight(world);
}

}  // namespace clearing
