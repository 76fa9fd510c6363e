// SKStatusCtr: the phase that the client shows. Each is a class of its own in SKStatus.cpp, which sets it up and takes it
// down again.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKTypes.h"

class SKEvent;
class SKUser;
namespace Protos {
struct STalkPush;
}

class SKBaseStatus : public Object {
    DESCRIBED(SKBaseStatus)
    // What began it; which of them are set depends on the phase.
    struct Cause {
        Shared<SKEvent> event = {};
        Shared<Protos::STalkPush> talk = {};
        List<Shared<SKUser>> users = {}; // of the user's own side, who is the first
    };
    virtual void InTo(const Cause&) {}
    virtual void Refresh(const Cause&) {} // the same phase once more
    virtual void OutTo() {}

    eSKGameStatus eSKGameStatus_{};

protected:
    StepTimer readygameTimer;
};

class SKStatusCtr final : public CSingletion<SKStatusCtr> {
    DESCRIBED(SKStatusCtr)
    SKStatusCtr();

    void SetStatus(eSKGameStatus status, const SKBaseStatus::Cause& cause = {});
    eSKGameStatus GetCurGameStatus() const {
        return curstatus ? curstatus->eSKGameStatus_ : eSKGameStatus::GameStatusPrepare;
    }
    bool HasStatus() const { return bool(curstatus); }
    void ClearCurStatus();
    void Reset(const SKReset& reset);

private:
    struct Phase {
        eSKGameStatus status{};
        std::int64_t since = 0; // when the event that began it happened; 0: there is none
        bool operator==(const Phase&) const = default;
    };
    Phase now_, beforeLostLink_;
    Ref<SKBaseStatus> curstatus;
};
