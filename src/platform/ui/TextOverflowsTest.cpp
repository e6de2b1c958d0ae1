/*
 * Lays out the same two words in boxes of different size, overflow mode and wrapping, and compares
 * the message found with the expected ending. The labels share one panel with an image, which
 * serves as the background that text can stick out of.
 */
#include "platform/ui/TextOverflows.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "tests/support/UiTest.h"

#include <gmock/gmock.h>

namespace platform {
namespace {

using TextOverflowsTest = test::UiTest;

TEST_F(TextOverflowsTest, ReportsEachWayInWhichTextDoesNotFit) {
    struct Case {
        Overflow overflow;
        bool wrap;
        Rect box;
        std::string fault;
    };
    RectTransform* panel = Make("Panel", {0, 0, 400, 400});
    panel->Object()->Add<Image>();
    for (const Case& it : std::vector<Case>{
             {Overflow::Show, true, {0, 0, 400, 40}, ""},
             {Overflow::Shrink, true, {0, 0, 120, 200}, ""},
             {Overflow::Shrink, false, {0, 0, 60, 40}, "is truncated"},
             {Overflow::Clip, false, {0, 0, 60, 40}, "is clipped"},
             {Overflow::Show, true, {0, 0, 120, 200}, "is broken inside a word"},
             {Overflow::Show, true, {0, 0, 200, 40}, "overflows its rectangle"},
             {Overflow::Show, false, {0, 0, 200, 40}, "overflows its rectangle"},
             {Overflow::Show, true, {200, 0, 400, 40}, "sticks out of Panel"},
         }) {
        auto* label = Make("Label", it.box, panel->Object())->Object()->Add<Label>();
        label->SetStyle({.overflow = it.overflow, .wrap = it.wrap});
        label->SetText("Heavy sledgehammer");
        // The search reads finished layouts, so a frame has to pass after the style and text are
        // set.
        Frame();
        if (it.fault.empty()) {
            EXPECT_THAT(FindTextOverflows(world), testing::IsEmpty());
        } else {
            EXPECT_THAT(FindTextOverflows(world), testing::ElementsAre(testing::EndsWith(it.fault)));
        }
        // Both matchers judge the whole list of messages, so a label left active would add its own
        // fault to the next case.
        label->Object()->SetActive(false);
    }
}

}  // namespace
}  // namespace platform
