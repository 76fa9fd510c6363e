// SKVoteCtr: whom the ship sends away. The user chooses by the button over somebody or by their seat, and is asked whether
// they mean it.
#pragma once

#include "core/Singleton.h"
#include "games/framework/StepTimer.h"

struct SKReset;
namespace Protos {
struct SVoteResponse;
struct SVoteStartPush;
} // namespace Protos

class SKVoteCtr final : public CSingletion<SKVoteCtr> {
    DESCRIBED(SKVoteCtr)
    SKVoteCtr();

    void SVoteStartPush(const Protos::SVoteStartPush& push);   // with the time that is left
    void SVoteResponse(const Protos::SVoteResponse& response); // refused: they may choose again
    void VoteDone();

    void OverVote(); // for nobody
    void Reset(const SKReset& reset);

private:
    void Offer(); // the buttons and the seats
    void Vote(const std::string& userid);
    void UpdateTime(int left);

    Shared<Protos::SVoteStartPush> _votepush; // none unless the user has a vote
    std::optional<unsigned> voted_;           // in this one it counts already
    StepTimer readygameTimer;
};
