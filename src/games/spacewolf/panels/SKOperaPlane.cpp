/*
 * Switches between what the user can do on the ship: the round's buttons, the end of their talk, a
 * vote, and the arrows inside a vent. Messages show or hide each part. The vote's state is kept by
 * PlayerChoice, whose `changed` drives the question that confirms a choice. Each arrow keeps the
 * vent it leads to, and a tap hands that vent to SKBaderCtr.
 */
#include "games/spacewolf/panels/SKOperaPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/spacewolf/meeting/SKVoteBtn.h"
#include "games/spacewolf/meeting/SKVoteCtr.h"
#include "games/spacewolf/panels/SKOperaBtn.h"
#include "games/table/PlayerChoice.h"
#include "player/CameraController.h"
#include "util/ConstantUtils.h"

#include <numbers>

DESCRIBE(SKOperaPlane, Behaviour,
         FIELDS(_operabtnNode, talkplane, talkoverbtn, voteNode, voteorigobj, votesurenode,
                surevotedes, jiantoutran1, jiantoutran2, jiantou1tween, jiantou2tween),
         METHODS(TalkGiveClick, VoteGiveClick, VoteCancelClick, VoteSureClick, JianTou1Click,
                 JianTou2Click))

using M = SKmessages;

void SKOperaPlane::Created() {
    Listen();
    arrows_[0].jiantoutran = jiantoutran1, arrows_[0].jiantoutween = jiantou1tween;
    arrows_[1].jiantoutran = jiantoutran2, arrows_[1].jiantoutween = jiantou2tween;
    // Different distances from the user's vent keep the arrows apart even when both vents lie the
    // same way.
    arrows_[0].away = 10, arrows_[1].away = 150;
}

void SKOperaPlane::Listen() {
    Hearing hears(this);
    hears(M::SKshowoperabtn, &SKOperaPlane::ShowOperaBtn);
    hears(M::SKshowtalknode, &SKOperaPlane::ShowTalk);
    hears(M::SKshowvotetime, &SKOperaPlane::ShowVote);
    hears(M::SKshowjinggaibtn, &SKOperaPlane::ShowJianTou);
    PlayerChoice::Instance()->changed.Add({this, &SKOperaPlane::ShowSureVote});
}

void SKOperaPlane::ShowOperaBtn(bool isshow, bool isgood) {
    _operabtnNode->SetActive(isshow, isgood);
}

// -- The user's turn to talk ---------------------------------------------------------------------------------------------------

void SKOperaPlane::ShowTalk(bool show) {
    talkplane->SetActive(show);
    talkoverbtn->SetActive(show); // also when the message of the last turn's end was lost
}
void SKOperaPlane::TalkGiveClick() {
    talkoverbtn->SetActive(false);
    SKTalkCtr::Instance()->OverTalk();
}

// -- A vote --------------------------------------------------------------------------------------------------------------------

void SKOperaPlane::ShowVote(bool show) {
    voteNode->SetActive(show);
    // Old buttons go on showing as well as on hiding, so a repeated message doesn't leave two for
    // one user. An entry may be empty by now, hence the check.
    for (const auto& button : sKVoteBtns)
        if (button)
            Destroy(&button->ThisNode());
    sKVoteBtns.clear();
    if (!show)
        return;
    for (const std::string& userid : PlayerChoice::Instance()->Now().among) {
        auto copy = voteorigobj->Copy(voteNode);
        // Shows the copy whether or not the template itself is shown.
        copy->SetActive(true);
        sKVoteBtns.push_back(copy->Get<SKVoteBtn>());
        sKVoteBtns.back()->SetData(SKUserCtr::Instance()->GetData(userid));
    }
}

void SKOperaPlane::VoteGiveClick() {
    voteNode->SetActive(false);
    SKVoteCtr::Instance()->OverVote();
}

void SKOperaPlane::ShowSureVote() {
    // Runs at each change of the choice. The question is up as long as the chosen id belongs to a
    // known user, so cancelling closes it by choosing nobody.
    auto user = SKUserCtr::Instance()->GetData(PlayerChoice::Instance()->Chosen());
    votesurenode->SetActive(bool(user));
    if (user)
        surevotedes->SetText(Translated("你要投的是[{0}]号", {ToText(user->Sit)}));
}
void SKOperaPlane::VoteCancelClick() { PlayerChoice::Instance()->Choose(""); }
void SKOperaPlane::VoteSureClick() { PlayerChoice::Instance()->Sure(); }

// -- Inside a vent -------------------------------------------------------------------------------------------------------------

void SKOperaPlane::Hide(Arrow& arrow) {
    arrow.jiantoutran->SetActive(false);
    // Ended here because ShowJianTou starts a swing only if none is running.
    arrow.tween.Kill();
    arrow.jinggaiindex = nullptr;
}

void SKOperaPlane::ShowJianTou(bool show, int index, const Ref<JingGaiModel>& target, Vector3 from,
                               Vector3 to) {
    constexpr float Swing = 74;
    if (!show) {
        for (Arrow& arrow : arrows_)
            Hide(arrow);
        return;
    }
    // Index 1 is the first arrow; every other index takes the second.
    Arrow& arrow = arrows_[index == 1 ? 0 : 1];
    arrow.jiantoutran->SetActive(true);
    arrow.jinggaiindex = target;
    // Gives positions in the rectangle of the arrow's parent, where the anchored position is set
    // below.
    auto onScreen = [&](Vector3 point) {
        return ConstantUtils::CalWorldPositionToLocalRect(
            arrow.jiantoutran->Parent(), point, CameraController::GetInstance()->GetCamera());
    };
    // Half a step that way: the other vent may be behind the camera.
    const Vector3 step = Vector3(to.x - from.x, 0, to.z - from.z).Normalised() * 0.5f;
    // The direction is taken before `here` is raised, so raising it doesn't bend the arrow. The
    // step ignores height: a vent 3 to the side and 4 ahead gives a step of 0.3 and 0.4.
    Vector2 here = onScreen(from);
    const Vector2 way = onScreen(from + step) - here;
    constexpr float Button = 68; // half of it
    const engine::Rect page = ThisNode().Rectangle().Area();
    // Leaves room below for the farther arrow, its swing and half the button: 150 + 74 + 68 = 292.
    // With the page's lower edge at -500, `here.y` is at least -208. Both arrows use the larger
    // distance, so both start from the same point.
    here.y =
        std::max(here.y, page.y + arrows_[1].away + Swing + Button); // also one that points down
    const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    // Unturned, the arrow points up, hence the 90: a way straight up has an angle of 90 and turns
    // it by 0, one to the right has 0 and turns it by -90.
    arrow.jiantoutran->SetLocalAngles({0, 0, angle - 90});
    arrow.jiantoutran->Rectangle().SetAnchoredPosition(here + way.Normalised() * arrow.away);
    // A further call for a shown arrow moves and turns it but lets its swing go on without a jump.
    if (arrow.tween.IsRunning())
        return;
    // The child moves along its own y axis between 0 and 74. As its parent is turned, that is a
    // swing along the way to the vent.
    arrow.tween = engine::StartTween(arrow.jiantoutween, 1, [swings = arrow.jiantoutween](float t) {
                      swings->Rectangle().SetAnchoredPosition({0, Swing * t});
                  }).SetLoops(-1, engine::TweenLoop::BackAndForth);
}

void SKOperaPlane::Jump(const Arrow& arrow) {
    // Hide clears the target, so a tap that comes after it does nothing.
    if (arrow.jinggaiindex)
        SKBaderCtr::Instance()->ClickJump(arrow.jinggaiindex);
}
void SKOperaPlane::JianTou1Click() { Jump(arrows_[0]); }
void SKOperaPlane::JianTou2Click() { Jump(arrows_[1]); }
