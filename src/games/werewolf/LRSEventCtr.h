// LRSEventCtr: hears each step of the game from the server, remembers it for the story, and passes it on to who deals with
// it. Night and day come here, and whoever goes out.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSEvent.h"
#include "net/Begun.h"

namespace Protos {
struct WEventPush;
}

class LRSEventCtr final : public CSingletion<LRSEventCtr> {
    DESCRIBED(LRSEventCtr)
    LRSEventCtr();

    List<Shared<LRSEvent>> lRSEvents; // of this game
    Shared<LRSEvent> curLrsEvent;     // the newest; none before the game
    bool HasBegun() const { return !lRSEvents.empty(); }
    bool IsNight() const;
    int StepLasts(int left) const; // seconds of the whole step, when so many are left
    const List<Shared<LRSEvent>>& GetShowEventList() const { return showlistevent; } // the story

    void EventPush(const Protos::WEventPush& data);

    // After a lost link: what happened meanwhile. DealCurEvent comes first and ends a turn that is over.
    using Events = std::vector<Protos::WEvent>;
    void DealCurEvent(const Protos::WEvent& newest);
    void ReconnectEventPush(const Events& events);
    bool IsOtherGame(const Events& events) const; // than the one that is remembered here
    bool Knows(const Protos::WEvent& event) const;

    // Somebody is out, and falls a moment later. Told again, it changes nothing.
    void GoOut(const std::string& userid, float fallsAfter = 0);
    void Reset(bool isdestory);

private:
    enum class From { Server, LostLink };
    Shared<LRSEvent> AddEvent(const Protos::WEvent& event);
    void Deal(const Shared<LRSEvent>& event, From from);
    void AllAreHere(const LRSEvent& event, From from);

    void DayNight(const Shared<LRSEvent>& event);
    void EndNightfall(int round);
    void DayLight(const Shared<LRSEvent>& event);
    void DayLightCom();
    void LightResult();
    void FallLastNight();

    List<Shared<LRSEvent>> showlistevent;
    std::optional<Begun> stepBegan_; // the step that runs, if this client came back into it
    StepTimer readygameTimer;
    StepTimers falls_;
    Shared<LRSEvent> day_;   // breaks just now
    Shared<LRSEvent> night_; // says who died; they still sit there
};
