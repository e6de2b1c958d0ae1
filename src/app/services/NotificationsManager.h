#pragma once

#include "design/Namespace.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Notifications;
}

namespace game {

/// Something that the device may announce while the game is in the background.
class Notification {
 public:
    /// `title` and `text` are terms.
    Notification(std::string id, std::string title, std::string text)
        : Id(std::move(id)), Title(std::move(title)), Text(std::move(text)) {}
    virtual ~Notification() = default;

    /// It is due to be scheduled now.
    virtual bool Check() const = 0;
    /// Seconds from now.
    virtual double GetDelay() const = 0;

    const std::string Id, Title, Text;
};

/// The arrival of a player who is walking on the map.
class MapWalkNotification final : public Notification {
 public:
    MapWalkNotification()
        : Notification("map_walk", "notification_map_walk_title", "notification_map_walk_text") {}

    bool Check() const override;
    double GetDelay() const override;
};

/// Schedules the due notifications when the game goes to the background, and cancels all when it returns.
/// Owned by the root.
class NotificationsManager {
 public:
    virtual ~NotificationsManager() = default;

    /// Also cancels what an earlier run has left.
    void Init();
    void AddNotification(std::unique_ptr<Notification> notification);
    void OnPauseChanged(bool paused);

    virtual void Schedule(std::string_view id, double delay, std::string_view title,
                          std::string_view text) = 0;
    virtual void Unschedule(std::string_view id) = 0;
    virtual void ClearAll() = 0;

    /// The device's number for an id: a non-negative FNV-1a hash that ignores case.
    static int GetCode(std::string_view id);

 private:
    std::vector<std::unique_ptr<Notification>> _notifications;
};

/// Uses the device's notifications.
class AndroidNotificationsManager final : public NotificationsManager {
 public:
    explicit AndroidNotificationsManager(Notifications& device) : _device(device) {}

    void Schedule(std::string_view id, double delay, std::string_view title, std::string_view text) override;
    void Unschedule(std::string_view id) override;
    void ClearAll() override;

 private:
    Notifications& _device;
};

/// Only logs, for platforms without notifications.
class MockNotificationsManager final : public NotificationsManager {
 public:
    void Schedule(std::string_view id, double delay, std::string_view title, std::string_view text) override;
    void Unschedule(std::string_view id) override;
    void ClearAll() override;
};

}  // namespace game
