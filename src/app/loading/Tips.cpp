/*
 * Shows tips from a document, one at random or one after another. SetTips has to come before the
 * first tip is shown. The carousel does both at its start, and then a single clock decides when
 * the next tip comes and how opaque the group is.
 */
#include "app/loading/Tips.h"

#include "app/GameManager.h"
#include "design/RawNodeExtension.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/sprites/Sprite.h"

namespace game {
namespace {

constexpr float TipSeconds = 7;
constexpr float FadeSeconds = 0.4f;

}  // namespace

void TipView::Read(Fields& fields) {
    fields.Need("caption", TipCaptionLocalize);
    fields.Need("text", TipTextLocalize);
    fields.Need("image", TipImage);
}

void TipView::SetTips(const NodePtr& tipsDocument) {
    _tips = RawNodeExtension::GetNodeList(tipsDocument, "tips");
}

void TipView::ShowRandom() { Show(static_cast<size_t>(_random.Int(0, static_cast<int>(_tips.size())))); }

void TipView::Show(size_t index) {
    // Wraps around, which ShowNext relies on: with 5 tips, index 5 shows the first again. The
    // check for an empty list avoids a modulo by zero.
    _index = _tips.empty() ? 0 : index % _tips.size();
    // An empty node makes the lookups below fall back to "".
    const NodePtr tip = _tips.empty() ? JsonNode::Make() : _tips[_index];
    TipCaptionLocalize->SetTerm(RawNodeExtension::GetString(tip, "caption", ""));
    TipTextLocalize->SetTerm(RawNodeExtension::GetString(tip, "text", ""));
    const std::string image = RawNodeExtension::GetString(tip, "image", "");
    TipImage->Object()->SetActive(!image.empty());
    // Not through LoadManager: the first tips show before it has loaded its atlases.
    const Sprite* sprite = Sprite::Get(image);
    TipImage->SetSprite(sprite);
    if (sprite) TipImage->GetRect()->SetSize(sprite->NativeSize());
}

void TipCarousel::Read(Fields& fields) {
    fields.Need("tip", _tip);
    fields.Need("group", _group);
}

void TipCarousel::OnStart() {
    _tip.SetTips(GameManager::Instance().TipsRawData());
    _tip.ShowRandom();
}

void TipCarousel::OnFrame() {
    _time += static_cast<float>(Time().delta);
    if (_time >= TipSeconds) {
        _time = 0;
        _tip.ShowNext();
    }
    // Opaque except near both ends: 0.2 s gives 0.5, 3 s is clamped to 1 and 6.8 s gives 0.5
    // again, so the texts change while invisible.
    _group->SetAlpha(Clamp01(std::min(_time, TipSeconds - _time) / FadeSeconds));
}

}  // namespace game
