#pragma once

#include "app/hud/NotifyHudType.h"
#include "ui/ControllerBase.h"
#include "ui/follow/Followers.h"

#include <list>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Camera;
class Canvas;
}  // namespace platform

namespace game {

class GameManager;
class SpeechHudController;

/// Speech bubbles over characters, with one queue and one bubble per speaker. Part of a scene's UI root,
/// which initialises and disposes it.
class SpeechController final : public ControllerBase {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder + 1;  // after its bubbles

    struct SpeechItemInfo {
        NotifyHudType Type;
        NotifyHudPriority Priority;
        std::string Text;  ///< a term, translated when it is shown
        float Duration;    ///< seconds
    };

    /// The queue of one speaker.
    class Speech {
     public:
        void Add(NotifyHudType type, NotifyHudPriority priority, std::string text, float duration);
        /// Hands out the first item whose priority is above that of the oldest one, else the oldest. Either
        /// way the oldest becomes CurrentSpeechInfo, against which a new item's priority is compared.
        bool Pop(SpeechItemInfo& info);
        void Dispose();

        Handle<SpeechHudController> Hud;
        std::optional<SpeechItemInfo> CurrentSpeechInfo;

     private:
        std::vector<SpeechItemInfo> _items;
    };

    void Read(Fields& fields) override;
    void Init(GameManager& manager, Canvas& canvas, Camera& cam);
    /// No bubble covers this character from now on.
    void KeepClear(SceneObject& body) { _body = &body; }
    void Dispose() override;
    /// Stacks the bubbles, so that none covers another one or the name of another speaker, and keeps them on
    /// the screen and clear of the HUD and the player.
    void OnLateFrame() override;

    /// Queues a line; a priority above the current one's interrupts that.
    void ShowSpeech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority, std::string text,
                    float duration);
    /// The target's bubble is visible.
    bool IsSpeaking(const SceneObject& target) const;
    /// Pauses the target's queue until its next line. The bubble stays.
    void StopSpeech(const SceneObject& target);
    /// Stops the queue and fades the bubble out.
    void HideSpeech(const SceneObject& target);

 private:
    /// Found by handle, not by address: a new object may reuse the address of a destroyed speaker.
    struct Speaker {
        Handle<SceneObject> target;
        Speech speech;
        RoutineHandle routine;
    };

    Speaker* FindSpeaker(const SceneObject& target);
    Rect BodyRect() const;
    static Routine ShowQueue(Speech* speech);

    std::vector<Handle<SceneObject>> _obstacles;  // the HUD's panels
    Handle<SceneObject> _body;
    Handle<Canvas> _canvas;
    Handle<Camera> _camera;
    GameManager* _manager = nullptr;  // null once disposed
    std::list<Speaker> _speechItems;
};

}  // namespace game
