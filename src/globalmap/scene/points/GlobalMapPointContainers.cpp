/*
 * Binds the views of map points to the objects of their templates and puts names, countdowns,
 * locks and threat marks on them. Taps are passed on as OnClick, so a controller can work through
 * the interface alone. An event view works out its countdown anew from the clock while it runs,
 * and a location view is found by id in an index that its list's Init must fill first.
 */
#include "globalmap/scene/points/GlobalMapPointContainers.h"

#include "app/GameManager.h"
#include "globalmap/scene/points/ColliderButton.h"
#include "globalmap/scene/ui/MapLabels.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/TextHelper.h"
#include "ui/follow/Followers.h"

namespace game {

void GlobalMapPointContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("button", Button);
    fields.Need("followPoint", FollowPoint);
}

// Not in Init, which runs again each time a pooled container is reused.
void GlobalMapPointContainer::OnCreate() {
    Button->Clicked.Add(this, [this] { OnClick.Raise(); });
}

// The controller's constructor calls this, so the canvas and camera are set before its Attach asks
// for Follow.
void GlobalMapPointContainer::Init(Canvas& mainCanvas, Camera& mapCamera) {
    FollowPoint->Init(mainCanvas, mapCamera);
}

// Hiding also stops the following, and showing does not resume it: whoever shows the point again
// has to call Follow as well.
void GlobalMapPointContainer::SetActive(bool value) {
    Root->SetActive(value);
    if (!value) FollowPoint->Stop();
}

void GlobalMapPointContainer::Follow(Vector3 followPosition) { FollowPoint->Follow(followPosition); }

void GlobalMapEventPointContainer::Read(Fields& fields) {
    GlobalMapPointContainer::Read(fields);
    fields.Need("nameLabel", _nameLabel);
    fields.Need("timerRoot", _timerRoot);
    fields.Need("timerLabel", _timerLabel);
}

void GlobalMapEventPointContainer::SetName(std::string_view term) { _nameLabel->SetTerm(term); }

void GlobalMapEventPointContainer::SetTimer(double ts) {
    _targetTs = ts;
    _isRunning = true;
    // Zero differs from the current clock second, so the next InnerUpdate writes the new time at
    // once instead of waiting for the second to change.
    _shownSecond = 0;
}

// Stops the updates but leaves the last text in the label and the timer's visibility as it was.
void GlobalMapEventPointContainer::ClearTimer() {
    _targetTs = 0;
    _isRunning = false;
}

void GlobalMapEventPointContainer::SetFormatedTime(double seconds) {
    _timerLabel->SetText(TextHelper::ParsTime(seconds));
}

void GlobalMapEventPointContainer::InnerUpdate() {
    if (!_isRunning) return;
    const double now = TsNow();
    const auto second = static_cast<int64_t>(now);
    // Rewrites the label only when the whole clock second changes. With a target of 1010, a frame
    // at 1000.4 writes 9.6 seconds, later frames within second 1000 write nothing, and one at
    // 1001.0 writes 9. Past the target the value is held at 0 until ClearTimer.
    if (std::exchange(_shownSecond, second) != second) SetFormatedTime(std::max(_targetTs - now, 0.0));
}

double GlobalMapEventPointContainer::TsNow() { return GameManager::Instance().TsNow().Now(); }

void GlobalMapLocationPointContainer::Read(Fields& fields) {
    RootGo = fields.Object();
    fields.Get("id", Id);
    fields.Get("landmark", RootTransform);
    fields.Need("marker", Marker);
    fields.Need("follow", _follow);
    fields.Need("label", _label);
    fields.Need("nameLabel", _nameLabel);
    fields.Get("userNameLabel", _userNameLabel);
    fields.Need("lock", _lock);
    fields.Need("lockLabel", _lockLabel);
    fields.Need("difficultyEasy", DifficultyEasy);
    fields.Need("difficultyMedium", DifficultyMedium);
    fields.Need("difficultyHard", DifficultyHard);
    fields.Need("difficultyOnlyMedium1", DifficultyOnlyMedium1);
    fields.Need("difficultyOnlyMedium2", DifficultyOnlyMedium2);
}

void GlobalMapLocationPointContainer::Init(Canvas& mainCanvas, Camera& mapCamera) {
    // One button covers the model, a second one the spot where the plate appears.
    for (ColliderButton* button : RootTransform->FindAllBelow<ColliderButton>()) {
        button->Clicked.Add(this, [this] { OnClick.Raise(); });
    }
    _follow->Init(mainCanvas, mapCamera);
    // The landmark needs a child called "Sign", which is used without a check: the plate follows
    // it, and its "TapArea" goes to the label.
    SceneObject* sign = RootTransform->FindChild("Sign");
    _follow->Follow(sign);
    _label->TapArea = sign->FindChild("TapArea");
    Marker->SetActive(true);
}

void GlobalMapLocationPointContainer::SetName(std::string_view term) { _nameLabel->SetTerm(term); }

void GlobalMapLocationPointContainer::SetUserName(const std::string& name) {
    // A plate may come without this label; the name is then dropped.
    if (!_userNameLabel) return;
    _userNameLabel->Object()->SetActive(true);
    _userNameLabel->SetText(name);
}

// One mark is Easy alone and three are Easy, Medium and Hard, but two marks use a separate pair of
// objects. So 2 turns off all of the first three, and 0 or 4 turns off all five.
void GlobalMapLocationPointContainer::SetDifficulty(size_t threat) {
    DifficultyEasy->SetActive(threat == 1 || threat == 3);
    DifficultyMedium->SetActive(threat == 3);
    DifficultyHard->SetActive(threat == 3);
    DifficultyOnlyMedium1->SetActive(threat == 2);
    DifficultyOnlyMedium2->SetActive(threat == 2);
}

void GlobalMapLocationPointContainer::SetLock(std::string_view term) {
    _lock->SetActive(!term.empty());
    // The plate is refreshed on each player change, so an unchanged term is not set again.
    if (term != _lockLabel->Term()) _lockLabel->SetTerm(term);
}

// Relies on OnCreate having filled _items. If two containers share an id, the later one replaces
// the earlier.
void GlobalMapLocationPointsContainer::Init() {
    for (GlobalMapLocationPointContainer* item : _items) _byId[item->Id] = item;
}

// Does not touch the free list of the base class: the same id gives the same container each time,
// which is why Free has nothing to do.
GlobalMapLocationPointContainer* GlobalMapLocationPointsContainer::Get(std::string_view id) {
    const auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
}

void EventPoint3dController::Read(Fields& fields) {
    fields.Need("colliderButton", ColliderButton);
    fields.Get("pointerIcon", PointerIcon);
}

void EventPoint3dController::Init(GameManager& manager, Vector3 position) {
    InnerInit(manager);
    // Prepare leaves the object inactive, so it is placed before it is shown.
    Object()->SetPosition(position);
    Object()->SetActive(true);
}

void EventPoint3dController::Prepare() {
    PoolItemController::Prepare();
    Object()->SetActive(false);
}

void GlobalMapEnemyPointContainer::Read(Fields& fields) {
    GlobalMapPointContainer::Read(fields);
    fields.Need("icon", Icon);
}

void GlobalMapMockPointContainer::Read(Fields& fields) {
    fields.Need("root", _root);
    fields.Need("timerLabel", _timerLabel);
    fields.Need("nameLabel", _nameLabel);
    fields.Need("button", Button);
}

// Switches the label alone, where the event container switches the timer's whole root object.
void GlobalMapMockPointContainer::SetTimerActive(bool value) { _timerLabel->SetEnabled(value); }

void GlobalMapEventContainer::Read(Fields& fields) {
    fields.Need("id", Id);
    fields.Need("root", RootTransform);
}

void GlobalMapEventPoints::Read(Fields& fields) { fields.Get("events", Events); }

}  // namespace game
