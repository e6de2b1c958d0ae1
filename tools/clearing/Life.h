#pragma once

#include "Figure.h"
#include "platform/scene/SceneObject.h"

namespace clearing {

/// The one whom the player sends.
class Hero final : public platform::Component {
 public:
    void OnStart() override;
    void OnFrame() override;

    void GoTo(platform::Vector3 point);
    void Attack(Figure& target);

 private:
    void OnClipEvent(const std::string& name);

    platform::Handle<Figure> _target;
    double _nextLook = 0;
};

/// Follows the hero: at a walk as long as he is far, then fast. Each has a place of its own around him; the
/// nearest ones bite.
class Wolf final : public platform::Component {
 public:
    void OnFrame() override;
    platform::Handle<Figure> prey;
    platform::Vector3 place{0, 0, 1};  // seen from the prey

 private:
    double _nextLook = 0;
    double _nextBite = 0;
};

/// Grazes, goes on a little, and flees from whoever comes near.
class Deer final : public platform::Component {
 public:
    void OnFrame() override;
    platform::Random chance{0};

 private:
    double _nextLook = 0;
    double _nextMove = 0;
};

/// Chops all day, with both hands on the axe.
class Woodcutter final : public platform::Component {
 public:
    void OnStart() override;
    void OnFrame() override;
    platform::Handle<platform::SceneObject> axe;

 private:
    void HoldAxe();
};

/// Watches the hero, and aims at wolves that come near.
class Hunter final : public platform::Component {
 public:
    void OnStart() override;
    void OnFrame() override;
    platform::Handle<Figure> friendly;
    platform::Handle<platform::SceneObject> string;  // the bone of the bow

 private:
    void DrawBow();

    platform::Handle<Figure> _aim;
    double _nextLook = 0;
};

/// Looks at the hero from the south-west, at a slant, and goes along.
class Eye final : public platform::Component {
 public:
    static constexpr float Distance = 25;

    void OnLateFrame() override;
    platform::Handle<platform::SceneObject> hero;

 private:
    platform::Vector3 _focus{0, 0.75f, 1};
};

/// Lets people through or not, as it was touched last.
class Gate final : public platform::Component {
 public:
    void Toggle();

 private:
    bool _open = false;
};

}  // namespace clearing
