// UIWISController: opens the page of "who is the spy?" and shows there what WISGame tells. In the user's turn it opens the
// microphone; in others' the camera looks at them.
#pragma once

#include "games/whoisspy/WISRoomInfo.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class UIWISView;

class UIWISModel final : public brask::uikit::BaseModel {
    DESCRIBED(UIWISModel)
};
class UIWISProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UIWISProxy)
};

class UIWISController final : public brask::uikit::BaseController {
    DESCRIBED(UIWISController)

    static Ref<UIWISController> GetInstance() { return instance; }
    const Ref<UIWISView>& View() const { return mWISView; } // none while it isn't open

    void Init() override;
    void OpenAnew(); // as it was before the game
    void CloseView();

    void OfferSeat(const Shared<WISGameShowReadyData>& offer); // by the chair that one stands at
    void CantReadyAndCancelReady();
    void LookAt(const std::string& userId); // into their face, or as before at the user
    void UpdateOfflineState(const Shared<WISUserData>& user);
    void ShowVoteResult(const Shared<WISUserData>& user);
    void ShowPK(const std::vector<Shared<WISUserData>>& users);
    void VoteResponse(bool isTaken); // false: the user chooses again
    void VoteResultPush(const Protos::UVoteResultPush& result);
    void TellStory(const std::vector<Protos::UEvent>& events); // from the beginning

private:
    void OnOpenWISView();

    void ShowReady();
    void OnSeat(const Any&) { ShowReady(); }
    void HeadStatusUpdate();

    void ChangeGameState(const Any& state);
    void TalkStart(const Any& push);
    void TalkVoiceUpdate(const Any& data);
    void VoteStart(const Any& push);
    void OfferVote();
    void Vote(const std::string& userId);
    void ShowVotes();
    void VotePush(const Any& push);
    void EventPush(const Any& push);
    void TellEvent(const Protos::UEvent& event);
    void TellVotes(const Protos::UVoteResultPush& result);
    void GameFinish(const Any& push);

    static inline Ref<UIWISController> instance;
    Ref<UIWISView> mWISView;
    Protos::UVoteStartPush vote_; // in which the user votes
    std::uint32_t voteTarget = 0; // their choice's seat
    bool isResultTold_ = false;   // servers tell it twice
};
