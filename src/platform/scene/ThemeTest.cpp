/*
 * Loads templates that use "$" names against a small theme, with the real UI components, and
 * checks the values that arrive in the label and its rectangle.
 */
#include "platform/scene/Template.h"
#include "platform/scene/Theme.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/Label.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

TEST(ThemeTest, TemplateFieldsResolveNamesAndReportUnknownOnes) {
    RegisterUiComponents(ComponentTypes::All());
    test::TempContent content;
    content.Write("theme.json", R"({ "ink": "#ff0000", "huge": 70 })");
    // The label's "text" is plain text, so its "$huge" stays as written.
    content.Write("templates/Good.json", R"({ "RectTransform": { "size": [10, "$huge"] },
        "Label": { "color": "$ink/0.5", "size": "$huge", "text": "$huge" } })");
    content.Write("templates/Bad.json",
                  R"({ "Label": { "color": "$huge", "size": "$ink", "outline": "$ink/x" } })");
    World world;
    const auto* label = Template::Make(world, "Good")->Find<Label>();
    EXPECT_EQ(label->GetColor(), (Color{1, 0, 0, 0.5f}));
    EXPECT_EQ(label->Style().size, 70);
    EXPECT_EQ(label->GetRect()->Size(), Vector2(10, 70));
    EXPECT_EQ(label->Text(), "$huge");
    // One problem each for a size used as a colour, a colour used as a size, and an alpha that is
    // no number.
    EXPECT_EQ(Template::Check("templates/Bad.json").size(), 3u);
    EXPECT_THROW(Theme::GetColor("huge"), std::invalid_argument);
}

}  // namespace
}  // namespace platform
