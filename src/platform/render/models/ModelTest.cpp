/*
 * Parses short model texts from memory and checks the meshes, bones, clips and error messages they
 * produce. Later tests follow a model further: onto a skinned scene object, into a template that
 * refers to one of its bones, and through loading from the resource folder. Most expected values
 * can be worked out from the numbers in the model text beside them. The template test has to
 * register its component types in the shared ComponentTypes::All() before it checks or makes the
 * template.
 */
#include "platform/render/models/Model.h"
#include "platform/render/models/ModelReader.h"
#include "platform/render/scene/RenderComponents.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/TempFolder.h"

#include <filesystem>

#include <glm/geometric.hpp>

namespace platform {
namespace {

Model Read(std::string_view text) { return ModelReader::Read("test.model", text); }

TEST(ModelTest, SyntaxErrorNamesFileAndLine) {
    const struct {
        const char* text;
        const char* problem;
    } cases[] = {
        {"mesh a\n\ncube 1", "test.model:3: \"cube\" is no command"},
        {"mesh a\ntube 5\n  ring 0 0 0 1 1 #ffffff\n  ring 0 1 0 1 x #ffffff",
         "test.model:4: \"x\" is no number"},
        {"mesh a\nbox 0 0 0 1 1 1 grey", "test.model:2: there is no colour \"grey\""},
        {"bone Hips none 0 1 0\nskin Hand", "test.model:2: there is no bone \"Hand\""},
        {"at 0 0 0\nmesh a", "test.model:1: its \"end\" is missing"},
        {"mesh a\nbox 0 0 0 1", "test.model:2: \"box\" needs more words"},
        {"rotate Head 0 0 0 0", "test.model:1: \"rotate\" is only valid in a clip"},
        {"bone Hips none 0 1 0\nclip a 1\nstep Hips 0 1 0 0",
         "test.model:3: \"step\" needs a bone with a sole"},
    };
    for (const auto& it : cases) {
        try {
            Read(it.text);
            // This failure is not fatal, so the remaining cases still run and the message shows
            // which text was accepted.
            ADD_FAILURE() << "was taken: " << it.text;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(error.what(), std::string(it.problem));
        }
    }
}

TEST(ModelTest, MirroringKeepsFrontFacesOutside) {
    const Model model = Read(
        "mesh shapes\n"
        "mirror\n  at 5 0 0 rotate 20 30 40\n    tube 6\n      ring 0 -1 0 0 0 #ffffff\n      ring 0 0 0 1 1 "
        "#ffffff\n"
        "      ring 1 1 0 1 1 #ffffff\n  end\nend");
    const MeshData& mesh = model.meshes.at("shapes")->Data();
    const std::vector<uint32_t>& triangles = mesh.triangles[0];
    ASSERT_GT(triangles.size(), 0u);
    // With this winding the cross product is the outward normal, so its dot product with a vector
    // from an inner point to a corner must be positive. A mirrored copy whose corner order was not
    // swapped would give negative values.
    for (size_t i = 0; i < triangles.size(); i += 3) {
        const Vector3 a = mesh.positions[triangles[i]], b = mesh.positions[triangles[i + 1]],
                      c = mesh.positions[triangles[i + 2]];
        // The two copies lie around x = 5 and x = -5 and reach less than 3 units from there, so
        // the sign of a.x tells which copy a triangle belongs to. The point 0.2 further out lies
        // inside the tube, off its tip.
        const Vector3 inside(a.x > 0 ? 5.2f : -5.2f, 0, 0);
        EXPECT_GT(glm::dot(glm::cross(b - a, c - a), a - inside), 0) << "triangle " << i / 3;
    }
}

TEST(ModelTest, MirrorSwapsBonesAndDelaysKeyframes) {
    const Model model = Read(
        "bone Hips none 0 1 0\nmirror\n  bone LeftLeg Hips -0.2 0.9 0\nend\n"
        "mesh leg\nskin LeftLeg\nbox -0.2 0.5 0 0.1 0.8 0.1 #ffffff\nmesh legs\nmirror\n  instance leg\nend\n"
        "clip Walk 2 loop\nmirror 0.5\n  rotate LeftLeg 0 0 10 0  1.5 0 20 0\n  event 0.2 Step\nend");
    // Hips is bone 0 and LeftLeg bone 1; the second run of the mirror block adds RightLeg as bone
    // 2, with x changed from -0.2 to 0.2.
    const int right = model.skeleton.Find("RightLeg");
    ASSERT_EQ(right, 2);
    EXPECT_NEAR(model.skeleton.bones[2].position.x, 0.2f, 1e-6f);
    // The mirrored instance is appended last, so the last vertex must have had its weight moved
    // from LeftLeg to RightLeg.
    EXPECT_EQ(model.meshes.at("legs")->Data().weights.back().bones[0], right);
    const AnimationClip& clip = model.clips[0];
    Pose pose(model.skeleton.bones.size());
    clip.Sample(0.25f, 1, pose);  // 1.5 + 2 / 2 wraps to 0.5
    // Mirroring in x negates the yaw, so the key of 20 degrees becomes -20, which reads as 340.
    EXPECT_NEAR(ToEuler(pose.rotations[size_t(right)]).y, 340, 0.01f);
    ASSERT_EQ(clip.events.size(), 2u);
    // The event at 0.2 s of a 2 s clip has phase 0.1, and the delay of 0.5 moves its mirrored copy
    // to 0.6.
    EXPECT_FLOAT_EQ(clip.events[1].phase, 0.6f);
}

TEST(ModelTest, InstancedMeshesKeepTheirUvs) {
    const Model model = Read(
        "mesh hat\nbox 0 5 0 2 2 2 #ffffff\nuv front 0.5 0 0.5 1\n"
        "mesh stick\nbox 0 1 0 1 4 1 #ffffff\nmesh character\ninstance stick\ninstance hat");
    EXPECT_EQ(model.mainMesh, "character");
    const MeshData& character = model.meshes.at("character")->Data();
    // Each box has 8 shared vertices. The stick comes first without UVs and is padded with zeros,
    // so the hat's own UVs must start at index 8.
    ASSERT_EQ(character.uvs.size(), 16u);
    EXPECT_EQ(character.uvs[3], Vector2(0, 0));
    for (size_t i = 8; i < 16; ++i) {
        const Vector3 place = character.positions[i];
        // The hat is projected into the right half of the texture, so u runs from 0.5 to 1. It is
        // 1 at negative x because the model faces +z and is seen from the front.
        EXPECT_NEAR(character.uvs[i].x, place.x < 0 ? 1 : 0.5f, 1e-5f);
        EXPECT_NEAR(character.uvs[i].y, place.y < 5 ? 0 : 1, 1e-5f);
    }
}

TEST(ModelTest, SkinnedVerticesFollowTheirBones) {
    const Model model =
        Read("bone Hips none 0 1 0\nbone Head Hips 0 2 0\nmesh body\nskin Head\nbox 0 2.5 0 1 1 1 #ffffff");
    World world;
    SceneObject* character = world.Make("Character");
    auto* renderer = character->Add<SkinnedMeshRenderer>();
    renderer->SetModel(model);
    SceneObject* head = character->FindChild("Hips/Head");
    ASSERT_TRUE(head);
    // Bone positions in the text are in model space: the head is at height 2, not at 1 + 2.
    EXPECT_FLOAT_EQ(head->Position().y, 2);
    EXPECT_TRUE(renderer->WorldBounds().Contains({0.5f, 3, 0.5f}));
    character->SetPosition({100, 0, 0});
    EXPECT_TRUE(renderer->WorldBounds().Contains({100.5f, 3, 0.5f}));
}

struct Holder : Component {
    void Read(Fields& fields) override { fields.Need("hand", hand); }
    Handle<SceneObject> hand;
};

// The template names the bone only as "Hand", and the handle must resolve to the object that was
// made from the model's skeleton below Hips.
TEST(ModelTest, TemplateCanReferenceBones) {
    const test::TempContent content;
    content.Write("models/character.model",
                  "bone Hips none 0 1 0\nbone Hand Hips 1 1 0\nmesh body\nbox 0 1 0 1 1 1 #ffffff");
    content.Write(
        "templates/Character.json",
        R"({"name": "Character", "SkinnedMeshRenderer": {"model": "character"}, "Holder": {"hand": "Hand"}})");
    RegisterRenderComponents(ComponentTypes::All());
    ComponentTypes::All().Add<Holder>();
    EXPECT_THAT(Template::Check("templates/Character.json"), testing::IsEmpty());
    World world;
    const SceneObject* character = Template::Make(world, "Character");
    ASSERT_TRUE(character);
    EXPECT_EQ(character->Find<Holder>()->hand, character->FindChild("Hips/Hand"));
}

TEST(ModelTest, ShippedModelsLoad) {
    const std::filesystem::path root = Resources::Root() / "models";
    int read = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
        if (file.path().extension() != ".model") continue;
        // Model::Load takes a path relative to the models folder and without extension, such as
        // "scenery/cover".
        const std::string path = std::filesystem::relative(file.path(), root).replace_extension().string();
        EXPECT_NO_THROW(EXPECT_TRUE(Model::Load(path))) << path;
        ++read;
    }
    // Without this check an empty folder would pass, since the loop would have nothing to test.
    EXPECT_GT(read, 0);
}

/// Whether a triangle that faces up lies at height 0, where it flickers against the ground.
bool HasFaceInGround(const MeshData& mesh) {
    for (const std::vector<uint32_t>& triangles : mesh.triangles) {
        for (size_t i = 0; i < triangles.size(); i += 3) {
            const Vector3 a = mesh.positions[triangles[i]], b = mesh.positions[triangles[i + 1]],
                          c = mesh.positions[triangles[i + 2]];
            const float highest = std::max({std::abs(a.y), std::abs(b.y), std::abs(c.y)});
            // The y of the cross product is twice the triangle's area seen from above, positive
            // when it faces up. The threshold leaves out downward faces, walls and slivers: a flat
            // right triangle with legs of 0.01 gives just 0.0001.
            if (highest < 0.003f && glm::cross(b - a, c - a).y > 1e-4f) return true;
        }
    }
    return false;
}

TEST(ModelTest, SceneryDoesNotFlickerAgainstGround) {
    for (const char* path : {"scenery/cover", "scenery/border"}) {
        for (const auto& [name, mesh] : Model::Load(path)->meshes)
            EXPECT_FALSE(HasFaceInGround(mesh->Data())) << path << ':' << name;
    }
}

}  // namespace
}  // namespace platform
