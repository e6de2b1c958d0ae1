#pragma once

#include "design/views/ChestPaintViews.h"

namespace game {

class PaintPatternView {
 public:
    explicit PaintPatternView(const NodePtr& node);

    const PaintList& Paints() const { return _paints; }
    /// Key of the texture that the vehicle shows with this pattern (TextureKey).
    const std::string& TextireKey() const { return _textureKey; }

 private:
    PaintList _paints;
    std::string _textureKey;
};

/// By pattern id.
class PaintPatternViews : public Table<const PaintPatternView> {
 public:
    explicit PaintPatternViews(const NodePtr& node);
};

/// How a vehicle is presented in its dialog and while it is being unlocked.
class TransportView {
 public:
    explicit TransportView(const NodePtr& node);

    const std::string& Name() const { return _name; }
    const std::string& TitleIcon() const { return _titleIcon; }
    const game::PaintPatternViews& PaintPatternViews() const { return _paintPatternViews; }
    const std::string& UnlockSound() const { return _unlockSound; }
    float LootProgressBarScale() const { return _lootProgressBarScale; }
    Vector3 LootProgressBarOffset() const { return _lootProgressBarOffset; }

 private:
    std::string _name, _titleIcon;
    game::PaintPatternViews _paintPatternViews;
    std::string _unlockSound;
    float _lootProgressBarScale;
    Vector3 _lootProgressBarOffset;
};

/// The section "transport_views", by transport id.
class TransportViews : public Table<const TransportView> {
 public:
    explicit TransportViews(const NodePtr& node);
};

}  // namespace game
