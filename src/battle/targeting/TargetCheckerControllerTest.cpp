/*
 * Runs a checker, its zone and a ground marker in a small world and checks the chosen targets, the
 * announced changes and the marker. Enter runs a frame after adding a prop, so the order of the
 * calls is the order of entry.
 */
#include "battle/targeting/MarckController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "battle/targeting/TargetController.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/scene/World.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct Prop : Component, IUseTargetController {
    bool CheckUse() const override { return usable; }
    float Radius() const override { return radius; }
    const std::string& ControllerTag() const override { return tag; }
    SceneObject* Transform() const override { return Object(); }
    platform::Collider* Collider() const override { return nullptr; }
    NavMeshObstacle* Obstacle() const override { return nullptr; }

    bool usable = true;
    float radius = 0;
    std::string tag = "chest";
};

struct TargetCheckerTest : testing::Test {
    TargetCheckerTest() {
        zone.Container.Collider = zone.Object()->Add<CapsuleCollider>();
        zone.Container.Collider->SetTrigger(true);
        zone.Container.Collider->SetRadius(5);
        // Set by hand, because the zone forwards no trigger events without it.
        zone.Inited = true;
        ground.Transform = &marker;
        ground.Hide();
        checker.OnVisionChange.Add(&checker,
                                   [this](IUseTargetController* target) { changes.push_back(target); });
    }
    Prop* Enter(float x, float radius) {
        SceneObject* object = world.Make("Prop");
        object->SetPosition({x, 0, 0});
        object->Add<CapsuleCollider>();
        Prop* prop = object->Add<Prop>();
        prop->radius = radius;
        Frame();
        return prop;
    }
    void Frame() {
        // The world goes first: its step delivers the trigger events from which Update then
        // chooses.
        world.Frame(0.1);
        checker.Update();
    }

    // Declared first and so destroyed last, as the members below refer to objects made in it.
    World world;
    MarckController& zone = *world.Make("Zone")->Add<MarckController>();
    TargetController& ground = *world.Make("Ground")->Add<TargetController>();
    SceneObject& marker = *world.Make("Marker");
    TargetCheckerController<IUseTargetController> checker{ground, zone, true};
    std::vector<IUseTargetController*> changes;
};

// The distances are 4 - 1 = 3 for far and 0 for both wide and near. The tie leaves wide in place;
// once it is unusable near wins, and with near moved to 20, far is next.
TEST_F(TargetCheckerTest, NearestUsableTargetWinsAndTheEarlierOneBreaksATie) {
    Prop* far = Enter(4, 1);
    Prop* wide = Enter(3, 3);
    Prop* near = Enter(1, 2);
    EXPECT_EQ(marker.Position(), Vector3(3, 0, 0));
    wide->usable = false;
    Frame();
    near->Object()->SetPosition({20, 0, 0});
    Frame();
    EXPECT_THAT(changes, testing::ElementsAre(far, wide, near, far));
}

// The bench is at 1.3 - 1 = 0.3 and the body at 0. If the height of 1.3 counted, the body would be
// at about 1.53 - 0.9 = 0.63 and lose. Moved to 1.8 it is at 0.9, so the bench wins.
TEST_F(TargetCheckerTest, BodyOnTopOfABenchIsNearerFromItsSide) {
    Prop* bench = Enter(1.3f, 1);
    Prop* body = Enter(0.8f, 0.9f);
    body->Object()->SetPosition({0.8f, 1.3f, 0});
    Frame();
    EXPECT_EQ(checker.CurrentTarget(), body);
    body->Object()->SetPosition({1.8f, 1.3f, 0});
    Frame();
    EXPECT_EQ(checker.CurrentTarget(), bench);
}

TEST_F(TargetCheckerTest, TargetDestroyedWithoutNoticeIsDroppedWithItsMarker) {
    Enter(1, 1)->Object()->Destroy();
    EXPECT_EQ(checker.CurrentTarget(), nullptr);
    Frame();
    // One change for the prop and one for null.
    EXPECT_EQ(changes.size(), 2u);
    EXPECT_FALSE(marker.IsActive());
}

TEST_F(TargetCheckerTest, EnablingFindsTheTargetsAgainWhetherOrNotItWasDisabled) {
    Prop* prop = Enter(1, 1);
    checker.SetEnabled(false);
    Frame();
    EXPECT_FALSE(marker.IsActive());
    for (int i = 0; i < 2; ++i) {
        // The second pass enables a zone that is already on.
        checker.SetEnabled(true);
        Frame();
        EXPECT_EQ(checker.CurrentTarget(), prop);
    }
}

}  // namespace
}  // namespace game
