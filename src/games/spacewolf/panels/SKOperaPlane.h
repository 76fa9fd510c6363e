// SKOperaPlane: what the user may do on the ship: in a round (SKOperaBtn), in their turn to talk, in a vote, and inside a vent,
// where arrows lead to the next ones.
#pragma once

#include "engine/scene/Tween.h"

class JingGaiModel;
class SKOperaBtn;
class SKVoteBtn;
namespace engine {
class Label;
}

class SKOperaPlane final : public Behaviour {
    DESCRIBED(SKOperaPlane)

    // -- For the template ----------------------------------------------------------------------------------------------------
    void TalkGiveClick(); // has said it all
    void VoteGiveClick(); // for nobody
    void VoteCancelClick();
    void VoteSureClick();
    void JianTou1Click();
    void JianTou2Click();

protected:
    void Created() override;

private:
    void Listen();
    void ShowOperaBtn(bool isshow, bool isgood);
    void ShowTalk(bool show);

    void ShowVote(bool show);
    void ShowSureVote();

    struct Arrow { // it points; its child swings and is tapped
        Ref<Node> jiantoutran, jiantoutween;
        float away = 0; // from the vent where the user is
        Ref<JingGaiModel> jinggaiindex;
        engine::Tween tween;
    };
    void ShowJianTou(bool show, int index, const Ref<JingGaiModel>& target, Vector3 from,
                     Vector3 to);
    static void Hide(Arrow& arrow);
    static void Jump(const Arrow& arrow);

    // From the template.
    Ref<SKOperaBtn> _operabtnNode;
    Ref<Node> talkplane, talkoverbtn;
    Ref<Node> voteNode, voteorigobj;
    Ref<Node> votesurenode;
    Ref<engine::Label> surevotedes;
    Ref<Node> jiantoutran1, jiantoutran2, jiantou1tween, jiantou2tween;

    List<Ref<SKVoteBtn>> sKVoteBtns;
    Arrow arrows_[2];
};
