/*
 * Checks baking end to end in a scene: lights adding up, a moved light, and the cleanup of global
 * state. The fixture places floors and lamps before Start, because the baker collects them only
 * once. The expected values follow from the falloff formula with range 5 and intensity 1.
 */
#include "location/scene/rendering/RenderingTest.h"
#include "location/scene/rendering/baking/BakeVertexLight.h"

#include <thread>

namespace game {
namespace {

struct BakeVertexLightTest : test::RenderingTest {
    BakeVertexLightTest() : RenderingTest("rendering/Underground") {}

    /// A triangle facing up, with its first vertex at `position`.
    MeshRenderer* AddFloor(Vector3 position, int room = 0) {
        MeshRenderer* floor = AddBox(position, "1 1 1");
        MeshData data;
        // No normals are given, so the baker computes them; this winding makes them point along
        // +y.
        data.positions = {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}};
        data.triangles = {{0, 1, 2}};
        floor->SetMesh(std::make_shared<Mesh>(data));
        auto* marker = floor->Object()->Add<VertexBakeObject>();
        marker->MeshFilter = floor;
        marker->RoomIndex = room;
        return floor;
    }
    CustomPointLight* AddLamp(Vector3 position) {
        SceneObject* lamp = Template::Make(world, "rendering/BakedLamp");
        lamp->SetPosition(position);
        lamp->Find<Light>()->range = 5;
        lamp->Find<Light>()->intensity = 1;
        return lamp->Find<CustomPointLight>();
    }
    // Objects added later would not be collected. The frame lets UndergroundLighting notice the
    // initialised system and run the first bake.
    void Start() {
        sun->Init(*root);
        Frame();
    }
    static float Baked(const MeshRenderer* floor) { return floor->GetMesh()->Data().light.at(0).r; }
};

TEST_F(BakeVertexLightTest, LightsOfTheSameRoomAddUp) {
    const MeshRenderer *floor = AddFloor({0, 0, 0}), *otherRoom = AddFloor({0, 0, 0}, 1);
    // The heights 1 and 5 give 1 / (1 + 1) and 1 / (25 + 1). A lamp below faces the back of the
    // floor, one on the vertex has no direction to it, and 5.1 lies beyond the range.
    for (const float height : {1.0f, 5.0f, -1.0f, 0.0f, 5.1f})
        AddLamp({0, height, 0});  // the last three add nothing
    AddLamp({0, 1, 0})->Object()->Find<Light>()->SetEnabled(false);
    Start();
    EXPECT_FLOAT_EQ(Baked(floor), 1 / 2.0f + 1 / 26.0f);
    EXPECT_EQ(Baked(otherRoom), 0);
}

TEST_F(BakeVertexLightTest, MovedLightIsRebakedWhereItWasAndWhereItIs) {
    const MeshRenderer *first = AddFloor({0, 0, 0}), *offScreen = AddFloor({200, 0, 0});
    CustomPointLight* lamp = AddLamp({0, 1, 0});
    Start();
    lamp->Object()->SetPosition({200, 1, 0});
    lamp->IsDirty = true;
    // The bake runs on another thread, so frames alternate with short real pauses until the result
    // arrives, with a bound that keeps a failure from hanging.
    for (int i = 0; i < 2000 && Baked(offScreen) == 0; ++i) {
        Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FLOAT_EQ(Baked(offScreen), 0.5f);
    // Both floors became dirty in the same cycle and are uploaded together, so no further wait is
    // needed.
    EXPECT_EQ(Baked(first), 0);
}

TEST_F(BakeVertexLightTest, DungeonIgnoresTheHourAndLeavesNothingBehind) {
    MeshRenderer* floor = AddFloor({0, 0, 0});
    CustomPointLight* lamp = AddLamp({0, 1, 0});
    // An animated lamp keeps the floor in need of baking, so cycles go on starting jobs while
    // objects are destroyed below.
    lamp->Animated = true;
    sun->UpdateLightColor(0);
    // Confirms that the hour had an effect, which gives the later check for 1 its meaning.
    EXPECT_LT(world.Single<Renderer>().saturation, 1);
    Start();
    SetHour(12);
    Frame();
    EXPECT_EQ(world.Single<Renderer>().saturation, 1);
    EXPECT_EQ(world.Single<Renderer>().ambient, DungeonAmbient);
    EXPECT_FALSE(shadow->SunLight->IsEnabled());
    EXPECT_FLOAT_EQ(GlobalUniforms().GetFloat("_DirectLightIntensity"), 0.3f);
    EXPECT_GT(GlobalUniforms().GetVector("_TorchColor").x, 0);

    // A frame after each step lets the baker run with dead handles to the lamp and then the floor
    // before the view goes as well.
    for (SceneObject* object : {lamp->Object(), floor->Object(), view}) {  // while jobs are running
        object->Destroy();
        Frame();
    }
    EXPECT_EQ(GlobalUniforms().GetFloat("_DirectLightIntensity"), 0);
    EXPECT_EQ(GlobalUniforms().GetVector("_TorchColor").x, 0);
}

}  // namespace

}  // namespace game
