#include "platform/ui/Canvas.h"
#include "platform/ui/Group.h"
#include "platform/ui/Image.h"
#include "platform/ui/paint/Painting.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

struct CanvasTest : test::UiTest {
    Image* Area(const char* name, Rect rect) { return Make(name, rect)->Object()->Add<Image>(); }
    /// How often the canvas paints because of this.
    int PaintsAfter(const std::function<void()>& change) {
        Frame();
        const int before = canvas->Paints();
        change();
        Frame();
        Frame();
        return canvas->Paints() - before;
    }
};

TEST_F(CanvasTest, OnlyWhatLooksDifferentPaintsAgain) {
    Image* image = Area("a", {0, 0, 100, 100});
    SceneObject* object = image->Object();
    Canvas* other = world.Make("other")->Add<Canvas>();
    const auto nothing = [] {};
    EXPECT_EQ(PaintsAfter(nothing), 0);
    EXPECT_EQ(PaintsAfter([&] { image->SetColor({1, 0, 0, 1}); }), 1);
    EXPECT_EQ(PaintsAfter([&] { image->SetColor({1, 0, 0, 1}); }), 0);
    EXPECT_EQ(PaintsAfter([&] { object->SetLocalEuler({0, 0, 45}); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->SetActive(false); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->SetActive(true); }), 1);
    EXPECT_EQ(PaintsAfter([&] { image->SetEnabled(false); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->Destroy(); }), 1);
    EXPECT_EQ(other->Paints(), 1);
}

TEST_F(CanvasTest, AFollowerThatStandsStillPaintsNothing) {
    SceneObject* object = Area("a", {0, 0, 100, 100})->Object();
    const auto place = [&](Vector3 position) {
        object->SetPosition(position);
        object->SetLocalPosition({object->LocalPosition().x, object->LocalPosition().y, 1000});
    };
    place({100, 100, 3});
    EXPECT_EQ(PaintsAfter([&] { place({100, 100, 3}); }), 0);
    EXPECT_EQ(PaintsAfter([&] { place({101, 100, 3}); }), 1);
}

TEST_F(CanvasTest, FadedAndInactiveElementsAreNotPainted) {
    Area("a", {0, 0, 100, 100});
    auto* group = Area("b", {0, 0, 100, 100})->Object()->Add<Group>();
    Frame();
    EXPECT_EQ(canvas->GetPainting().Quads(), 2);
    group->SetAlpha(0);
    Frame();
    EXPECT_EQ(canvas->GetPainting().Quads(), 1);
    canvas->Object()->FindChild("a")->SetActive(false);
    Frame();
    EXPECT_EQ(canvas->GetPainting().Quads(), 0);
}

TEST_F(CanvasTest, HigherOrdersAreHitFirst) {
    Area("below", {0, 0, 100, 100});
    Canvas* above = world.Make("above")->Add<Canvas>();
    auto* image = world.Make("top", above->Object())->Add<Image>();
    image->GetRect()->SetSpan(0, 0, 100);
    image->GetRect()->SetSpan(1, 0, 100);
    const auto hit = [&] { return world.Single<Pointers>().HitAt({50, 50})->Name(); };
    EXPECT_EQ(hit(), "top");
    canvas->SetOrder(1);
    EXPECT_EQ(hit(), "below");
}

}  // namespace
}  // namespace platform
