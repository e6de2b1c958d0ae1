/*
 * Trigger events of the marker's zone fill _visibleObjects, from which Update chooses the usable
 * target with the smallest TargetDistance. CallChangeTarget compares that choice with _current and
 * _currentTag; a difference is announced through OnVisionChange and then shown on the ground
 * marker. _inited gates events and updates alike: it is off for anyone but the player and after
 * Dispose.
 */
#include "battle/targeting/TargetCheckerController.h"

#include "battle/targeting/MarckController.h"
#include "battle/targeting/TargetController.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/physics/colliders/CapsuleCollider.h"

#include <algorithm>
#include <limits>

namespace game {

float TargetDistance(const ITargetController& target, Vector3 from) {
    // A target 4 away with radius 1 counts as 3. One that is 1 away with radius 2 would give -1
    // and is raised to 0, so targets whose circles cover the point tie.
    const Vector3 offset = Flattened(target.Transform()->Position() - from);
    return std::max(Length(offset) - target.Radius(), 0.0f);
}

template <class T>
TargetCheckerController<T>::TargetCheckerController(TargetController& targetController,
                                                    MarckController& marckController, bool isPlayer)
    : _inited(isPlayer), _targetController(&targetController), _marckController(&marckController) {
    marckController.TriggerEnter.Add<&TargetCheckerController::OnEnter>(this);
    marckController.TriggerExit.Add<&TargetCheckerController::OnExit>(this);
}

template <class T>
TargetCheckerController<T>::~TargetCheckerController() = default;

template <class T>
void TargetCheckerController<T>::OnEnter(Collider& other) {
    T* target = _inited ? other.Object()->Find<T>() : nullptr;
    if (!target) return;
    _visibleObjects.push_back(target);
    target->OnDestroyObject.template Add<&TargetCheckerController::Forget>(this);
}

template <class T>
void TargetCheckerController<T>::OnExit(Collider& other) {
    if (T* target = _inited ? other.Object()->Find<T>() : nullptr) Forget(*target);
}

template <class T>
void TargetCheckerController<T>::Forget(ITargetController& target) {
    // Removes one entry per call: a target with two colliders in the zone has two entries and
    // stays a candidate until both have left.
    const auto place = std::ranges::find(_visibleObjects, &target, &Entry::target);
    if (place == _visibleObjects.end()) return;
    _visibleObjects.erase(place);
    target.OnDestroyObject.Remove<&TargetCheckerController::Forget>(this);
}

template <class T>
void TargetCheckerController<T>::ForgetAll() {
    for (const Entry& entry : _visibleObjects) {
        // Get gives null for a destroyed target, whose stored address must not be touched.
        if (T* target = entry.Get())
            target->OnDestroyObject.template Remove<&TargetCheckerController::Forget>(this);
    }
    _visibleObjects.clear();
}

template <class T>
void TargetCheckerController<T>::DestroyObject(ITargetController& target) {
    Forget(target);
    Update();
}

template <class T>
void TargetCheckerController<T>::Update() {
    if (!_inited) return;
    // Goes before the loop, which dereferences the stored pointers without a check.
    std::erase_if(_visibleObjects, [](const Entry& entry) { return !entry.component; });

    const Vector3 center = _marckController->Object()->Position();
    Entry best;
    float bestValue = std::numeric_limits<float>::max();
    for (const Entry& entry : _visibleObjects) {
        const T& target = *entry.target;
        if (!target.CheckUse()) continue;
        const float value = TargetDistance(target, center);
        // The strict comparison keeps the earlier entry at equal distance. If nothing is usable,
        // best stays empty, which CallChangeTarget treats as no target.
        if (value < bestValue) {
            best = entry;
            bestValue = value;
        }
    }
    CallChangeTarget(best);
}

template <class T>
void TargetCheckerController<T>::CallChangeTarget(const Entry& entry) {
    const T* found = entry.Get();
    const std::string_view tag = found ? std::string_view(found->ControllerTag()) : "";
    // A destroyed target still differs from none: its marker has to go.
    if (entry.target == _current.target && entry.component == _current.component && tag == _currentTag)
        return;
    // Stored before the event, so that a listener that asks for CurrentTarget gets the new one.
    _current = entry;
    _currentTag = tag;
    OnVisionChange.Raise(entry.target);
    if (!_isVisible) return;

    const T* target = CurrentTarget();
    if (!target) return _targetController->Hide();
    const Vector3 scale(target->Radius());
    _targetController->SetFriend(tag == "friend");
    // The marker follows targets with these tags. Others, such as a vehicle's "transport", get it
    // at a fixed point, which is not updated while the target stays the same.
    constexpr std::string_view Moving[] = {"enemy", "friend", "character", "player", "trader"};
    if (std::ranges::count(Moving, tag)) {
        _targetController->Show(*target->MarkerTransform(), scale);
    } else {
        _targetController->Show(target->MarkerTransform()->Position(), scale);
    }
}

template <class T>
void TargetCheckerController<T>::SetEnabled(bool state) {
    if (CapsuleCollider* zone = _marckController->Container.Collider.Get()) {
        zone->SetEnabled(false);  // so that a zone that was already on reports its targets again
        zone->SetEnabled(state);
    }
    // With the list empty, targets return only through new enter events.
    ForgetAll();
    CallChangeTarget({});
}

template <class T>
void TargetCheckerController<T>::Dispose() {
    if (!std::exchange(_inited, false)) return;
    if (_marckController) {
        _marckController->TriggerEnter.Remove<&TargetCheckerController::OnEnter>(this);
        _marckController->TriggerExit.Remove<&TargetCheckerController::OnExit>(this);
    }
    OnVisionChange.Clear();
    ForgetAll();
    _current = {};
}

// The template bodies are in this file, so a further target interface needs an instantiation here
// and an extern declaration in the header.
template class TargetCheckerController<IUseTargetController>;
template class TargetCheckerController<IEnemyTargetController>;

}  // namespace game
