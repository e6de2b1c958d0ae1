#include "platform/ui/TextOverflows.h"

#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

#include <algorithm>

namespace platform {
namespace {

/// A line is taller than its glyphs, so it may exceed a box by this part of the font size, above and below.
constexpr float LeadingTolerance = 0.2f;
constexpr float SideTolerance = 1;

bool IsVisible(const RectTransform& element) {
    for (const RectTransform* it = &element; it; it = it->ParentRect()) {
        const Group* group = it->Components().group;
        if (group && group->IsRunning() && group->Alpha() <= 0) return false;
    }
    return element.GetCanvas() && element.GetCanvas()->IsOnScreen();
}

/// The text's rectangle in the local space of `other`, without the tolerances.
Rect InkIn(const Label& label, const RectTransform& other) {
    const Rect bounds = label.GetLayout().Bounds(), box = label.GetRect()->LocalRect();
    const Vector2 inset(SideTolerance, LeadingTolerance * label.GetLayout().Size());
    const Vector2 corner(box.x + bounds.x, box.y + bounds.y);
    const auto convert = [&](Vector2 point) {
        return Vector2(other.Object()->ToLocal(label.Object()->ToWorld({point, 0})));
    };
    const Vector2 low = convert(corner + inset);
    const Vector2 high = convert(corner + Vector2(bounds.width, bounds.height) - inset);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Exceeds(const Rect& inner, const Rect& outer) {
    return inner.x < outer.x || inner.y < outer.y || inner.x + inner.width > outer.x + outer.width ||
           inner.y + inner.height > outer.y + outer.height;
}

/// The nearest parent with an image, if the middle of the text lies on it: a caption beside an icon has no
/// background. Neither has what scrolls under a mask.
const RectTransform* FindBackground(const Label& label) {
    for (const RectTransform* it = label.GetRect()->ParentRect(); it; it = it->ParentRect()) {
        if (it->Components().mask) return nullptr;
        if (it->Object()->Find<Image>())
            return it->LocalRect().Contains(InkIn(label, *it).Center()) ? it : nullptr;
    }
    return nullptr;
}

/// Empty when the text fits.
std::string DescribeOverflow(const Label& label) {
    const TextLayout& layout = label.GetLayout();
    const RectTransform& own = *label.GetRect();
    if (std::ranges::any_of(layout.Lines(), &TextLayout::Line::hasEllipsis)) return "is truncated";
    if (layout.IsClipped()) return "is clipped";
    if (std::ranges::any_of(layout.Lines(), &TextLayout::Line::splitsWord)) return "is broken inside a word";
    if (Exceeds(InkIn(label, own), own.LocalRect())) return "overflows its rectangle";
    const RectTransform* background = FindBackground(label);
    if (background && Exceeds(InkIn(label, *background), background->LocalRect()))
        return "sticks out of " + background->Object()->Name();
    return {};
}

}  // namespace

std::vector<std::string> FindTextOverflows(World& world) {
    std::vector<std::string> messages;
    for (const Label* label : world.All<Label>()) {
        if (!label->IsRunning() || label->Text().empty() || !label->Style().markup) continue;
        if (!IsVisible(*label->GetRect())) continue;
        if (const std::string fault = DescribeOverflow(*label); !fault.empty())
            messages.push_back("the text \"" + label->VisibleText() + "\" of " + label->Object()->Path() +
                               " " + fault);
    }
    return messages;
}

}  // namespace platform
