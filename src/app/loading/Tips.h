#pragma once

#include "design/Namespace.h"
#include "platform/base/random/Random.h"
#include "platform/json/Json.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/LocalizedLabel.h"

#include <vector>

namespace game {

/// Shows one entry of the tips document on a loading screen.
class TipView {
 public:
    void Read(Fields& fields);
    void SetTips(const NodePtr& tipsDocument);

    /// Without any tips the texts are empty.
    void ShowRandom();
    void ShowNext() { Show(_index + 1); }

 private:
    void Show(size_t index);

    Handle<LocalizedLabel> TipCaptionLocalize;
    Handle<LocalizedLabel> TipTextLocalize;
    Handle<Image> TipImage;
    std::vector<NodePtr> _tips;
    size_t _index = 0;
    Random _random;
};

/// Cross-fades through the tips for as long as its object is active.
class TipCarousel final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override;
    void OnFrame() override;

 private:
    TipView _tip;
    Handle<Group> _group;
    float _time = 0;  // seconds that the current tip has been up
};

}  // namespace game
