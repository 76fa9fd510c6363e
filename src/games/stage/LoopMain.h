// LoopMain: what a game is to do later. Its owner moves it on, so that it rests when the game does:
//
//   loopmain = Create<LoopMain>();
//   mEvent = loopmain->AddTimeEvent(2, {this, &DANGameStage::ShowWinners});
//   loopmain->Loop();   // every frame
//   mEvent->Clear();    // not any more
//
// Not in use yet: RegTimerLoop.
#pragma once

namespace Mox_HL {

class TimeEvent final : public Record {
    DESCRIBED(TimeEvent)

    void Clear() { completehandle = nullptr; } // does nothing when it has fired
    bool IsPending() const { return bool(completehandle); }

private:
    friend class LoopMain;
    void Fire();

    float duration = 0; // seconds left
    Callback<> completehandle;
};

class LoopMain final : public Object {
    DESCRIBED(LoopMain)

    // Each fires once, by its own time: what is due earlier comes first. With 0 it fires at once,
    // unless the clock stands still.
    Shared<TimeEvent> AddTimeEvent(float seconds, const Callback<>& complete);
    void ClearEvents();

    // Called by the next Loop(), then with so many left out between. Everybody has one at most.
    void RegTimerLoop(const Ref<Object>& caller, const Callback<>& call, int leaveOut);
    void RemoveTimerLoop(const Ref<Object>& caller);
    void ClearTimerLoop();

    void Clear(); // both
    void Loop();

private:
    void Ending() override { Clear(); }
    struct LoopData : Record {
        Ref<Object> caller;
        Callback<> handle;
        int refreshtime = 0; // to be left out before the next call
        int refreshcount = 0;
    };
    static void Repeat(List<Shared<LoopData>> calls);
    static void MoveOn(List<Shared<TimeEvent>> events);

    List<Shared<LoopData>> loopdic;
    List<Shared<TimeEvent>> timeevents; // the next one first
};

} // namespace Mox_HL
