/*
 * Announces things on the device while the game is in the background. On a pause, OnPauseChanged
 * asks each registered notification whether it is due, translates its texts and passes it to the
 * subclass's Schedule; on return it calls ClearAll. The subclasses differ in where that goes, to
 * the device or to the log, and both use GetCode to turn a text id into a number.
 */
#include "app/services/NotificationsManager.h"

#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Device.h"
#include "platform/services/Localisation.h"
#include "world/player/Player.h"

#include <cctype>
#include <ctime>

namespace game {

bool MapWalkNotification::Check() const {
    const GlobalMapMovement& movement = Player::Current().GlobalMapMovement();
    return movement.IsMoving() && !movement.IsBoosted();
}

// Meaningful during a movement, which is why OnPauseChanged calls Check first. The arrival is an
// absolute time at the map's minimum speed, so subtracting the player's clock leaves seconds.
double MapWalkNotification::GetDelay() const {
    const Player& player = Player::Current();
    const GlobalMapMovement& movement = player.GlobalMapMovement();
    return movement.GetArriveTime(movement.GlobalMapDescription().MinSpeed()) - player.TimeNow();
}

void NotificationsManager::Init() {
    // Forgets the registered notifications too, so AddNotification has to come after Init.
    _notifications.clear();
    ClearAll();
}

void NotificationsManager::AddNotification(std::unique_ptr<Notification> notification) {
    _notifications.push_back(std::move(notification));
}

void NotificationsManager::OnPauseChanged(bool paused) {
    if (!paused) return ClearAll();
    const Localisation& texts = Localisation::Instance();
    // Conditions are read once, at the moment of the pause.
    for (const auto& it : _notifications) {
        if (it->Check())
            Schedule(it->Id, it->GetDelay(), texts.Translate(it->Title), texts.Translate(it->Text));
    }
}

int NotificationsManager::GetCode(std::string_view id) {
    // Unsigned arithmetic wraps, as the hash needs. Letters are read as unsigned char because
    // tolower is undefined for negative values other than EOF.
    uint32_t hash = 2166136261u;
    for (const unsigned char letter : id)
        hash = (hash ^ static_cast<uint32_t>(std::tolower(letter))) * 16777619u;
    // Clears the top bit so that the result fits a non-negative int: an empty id gives 2166136261
    // - 2147483648 = 18652613.
    return static_cast<int>(hash & INT32_MAX);
}

void AndroidNotificationsManager::Schedule(std::string_view id, double delay, std::string_view title,
                                           std::string_view text) {
    _device.Schedule(GetCode(id), delay, title, text);
}

void AndroidNotificationsManager::Unschedule(std::string_view id) { _device.Cancel(GetCode(id)); }

void AndroidNotificationsManager::ClearAll() { _device.CancelAll(); }

void MockNotificationsManager::Schedule(std::string_view id, double delay, std::string_view title,
                                        std::string_view text) {
    // Drops the fraction of the delay, so 19.9 seconds becomes 19.
    const std::time_t due = std::time(nullptr) + TruncateToInt(delay);
    std::tm local{};
    char date[32];
    std::strftime(date, sizeof date, "%F %T", localtime_r(&due, &local));
    Log(FillText("Schedule notification {0} ({1}) on {2} title: {3} message: {4}", id, GetCode(id),
                 std::string_view(date), title, text));
}

void MockNotificationsManager::Unschedule(std::string_view id) {
    Log(FillText("Unschedule notification {0} ({1})", id, GetCode(id)));
}

void MockNotificationsManager::ClearAll() { Log("Clear all scheduled notifications"); }

}  // namespace game
