/*
 * Takes the user from walking into a match area to asking for the start. Entering asks the server
 * for a place, its answer brings the match, and a start area or a tapped icon then sends the start
 * request; walking out while waiting gives the place back. gameSegment guards each step,
 * m_paokuinfo is set only while there is a place, and matchComponentInstance names the area that
 * hears the server. All areas share one queue of open questions, by which an answer finds its
 * area.
 */
#include "games/match/UniversalMatchComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "net/http/ErrorCallback.h"
#include "proto/result.pb.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>
#include <deque>

DESCRIBE(UniversalMatchComponent, TypedComponent)

static auto Server() { return NetworkController::GetInstance(); }

void UniversalMatchComponent::Created() {
    Hearing hears(this);
    hears(MessageTypes::RevivePointEvent, &UniversalMatchComponent::ReviveNumber);
    hears(MessageTypes::RoomJoinOK, &UniversalMatchComponent::OnRoom);
}

void UniversalMatchComponent::Destroyed() { EndCountdown(); }

// -- Its areas ---------------------------------------------------------------------------------------------------------

Ref<UniversalTriggerHandle> UniversalMatchComponent::Make(const char* name, const Area& area,
                                                          const Ref<Node>& parent) {
    // An area that isn't configured gives null, which the callers test for.
    return area ? UniversalTriggerHandle::Make(name, parent, {area->Pos, area->Rot, area->Scale})
                : nullptr;
}

void UniversalMatchComponent::InitComplete() {
    const Ref<Node> self = &ThisNode();
    Ref<UniversalTriggerHandle> whole;
    if (boxdata) {
        whole = UniversalTriggerHandle::Make(
            "TotalTriggerArea", self,
            {boxdata->LocalPosition, boxdata->LocalRotate, boxdata->LocalScale});
        whole->SetData({this, &UniversalMatchComponent::EnterArea},
                       {this, &UniversalMatchComponent::LeaveArea});
    }
    // Made under any start condition, but it asks to start only under ByArea.
    creatStartArea = Make("creatStartArea", data->gameStartWaitArea, self);
    if (creatStartArea && data->gameStartCondition == ByArea)
        creatStartArea->SetData({this, &UniversalMatchComponent::AskToStart});
    if (data->gameStartCondition == ByIcon)
        iconArea_ = Make("creaIconTriggerArea", data->gameStartIconExtend, self);
    // Walking out hides the icon, and walking in again offers it anew as long as it wasn't tapped.
    if (iconArea_)
        iconArea_->SetData({this, &UniversalMatchComponent::OfferStart},
                           {this, [this] { Hide(m_clickIconUi); }});
    // These also feel who is led or carried into them; the finish doesn't.
    for (const auto& area : {whole, creatStartArea, iconArea_})
        if (area)
            area->FeelWhoIsBrought();
    if (auto area = Make("creatEndArea", data->gameEndArea, self))
        area->SetData({this, &UniversalMatchComponent::Finish});
    SetRankTransform();
    RankListRocke();
}

void UniversalMatchComponent::Show(Ref<ScreenUIIconSet2>& icon, const char* name,
                                   const Ref<Node>& parent, Vector3 place,
                                   const std::string& picture, const char* otherwise,
                                   void (UniversalMatchComponent::*tapped)()) {
    if (!icon) {
        // The element's guid keeps the anchors of several components below one parent apart.
        const std::string key = selement()->guid + name;
        auto anchor = parent->Find(key);
        if (!anchor)
            anchor = Create<Node>(key, parent);
        anchor->SetLocalPosition(place);
        // A configured picture is loaded from the net; without one the built-in name is used, and
        // isNet follows from that.
        icon = ScreenUIIconSet2::Init(
            key, anchor, &ThisNode(), picture.empty() ? otherwise : picture,
            {this, [=, this](bool, const Ref<ScreenUIIconSet2>&) { (this->*tapped)(); }},
            {.isNet = !picture.empty()});
    }
    if (icon)
        icon->Group_Show();
}
void UniversalMatchComponent::Hide(const Ref<ScreenUIIconSet2>& icon) {
    if (icon)
        icon->Group_Hide();
}

// -- Waiting for others ------------------------------------------------------------------------------------------------

// The server's word that the race is over may have been lost with the link.
void UniversalMatchComponent::EndIfOver() {
    if (gameSegment == GameSegment::coming && !IsUnderWay())
        TellEnd();
}

void UniversalMatchComponent::EnterArea() {
    // Set before any return below: when the room isn't joined yet, OnRoom uses it to enter later.
    isInside_ = true;
    EndIfOver();
    const auto& last = matchComponentInstance;
    // Both areas are checked for a race that ended unheard, as a stale segment would keep the user
    // from entering.
    if (last)
        last->EndIfOver();
    // Relies on the order of GameSegment: an area where the user merely waits doesn't count as
    // running.
    const bool runsElsewhere = last && last != this && last->gameSegment >= GameSegment::wait;
    if (gameSegment != GameSegment::none || runsElsewhere ||
        !CLoadComponent::GetInstance()->isroomJionNet)
        return;
    // Set before asking: JionGame does nothing outside enter, and the answer goes to the instance.
    gameSegment = GameSegment::enter;
    matchComponentInstance = this;
    JionGame();
}

// Answers come in the order of the questions, and don't say to which area they belong.
struct Question {
    Ref<UniversalMatchComponent> area;
    double at;
};
static PerWorld<std::deque<Question>> asked;

// The link has come back: who waits then has lost their place. Another area may have asked anew by now.
void UniversalMatchComponent::OnRoom() {
    // Questions put before now get no answer on the new link; kept, they would be matched with the
    // answers to later ones.
    std::erase_if(*asked, [](const Question& one) { return one.at < Clock::SinceStart(); });
    EndIfOver();
    if (isInside_ && gameSegment == GameSegment::none) // walked in before the room was joined
        EnterArea();
    else
        JionGame();
}

void UniversalMatchComponent::JionGame() {
    if (gameSegment != GameSegment::enter)
        return;
    // An old place is forgotten, so until the answer comes AskToStart does nothing.
    m_paokuinfo.reset();
    asked->push_back({this, Clock::SinceStart()});
    asking_.Later({this, [this] { // asks again when no answer comes
                       // Takes out its earlier question first, so one area doesn't stand in the
                       // queue twice.
                       std::erase_if(*asked, [&](const Question& one) { return one.area == this; });
                       JionGame();
                   }});
    Server()->PaokuPrepareRequest(data->gameMode, data->gameStartMinPersonCount,
                                  data->gameStartCondition != ByServer, data->gameStartWaitTime,
                                  data->gameTotalTime);
}

void UniversalMatchComponent::LeaveArea() {
    isInside_ = false;
    // Once the segment has moved past enter, walking out of the area no longer gives up the match.
    if (gameSegment == GameSegment::enter)
        Leave();
}

void UniversalMatchComponent::Leave() {
    asking_.End();
    EndCountdown();
    Hide(m_clickIconUi);
    // Without a match there is nothing to give back yet; PaokuPrepareResponse does so if the
    // answer still comes.
    if (auto match = std::exchange(m_paokuinfo, {}))
        Server()->PaokuLeaveNotify(match->GameId);
    EndRace();
}

void UniversalMatchComponent::PaokuPrepareResponse(const Protos::PaokuPrepareResponse& response) {
    constexpr double Longest = 10; // seconds; an answer may be lost
    // A question asked at second 20 is dropped by an answer at second 31, so a lost answer can't
    // shift all later ones.
    std::erase_if(*asked, [](const Question& one) {
        return !one.area || Clock::SinceStart() > one.at + Longest;
    });
    // Worked out before the front is taken off. With no question left, the answer counts as this
    // area's.
    const bool isOwn = asked->empty() || asked->front().area == this;
    if (!asked->empty())
        asked->pop_front();
    if (isOwn)
        asking_.End();
    if (response.Result && response.Result->Code != 0) {
        const bool isWaiting = isOwn && gameSegment == GameSegment::enter;
        if (isWaiting && !m_paokuinfo) // with a place, only a repeated request was refused
            ErrorCallback::Error(*response.Result);
        return;
    }
    const Protos::PaokuInfo match = response.PaokuInfo ? *response.PaokuInfo : Protos::PaokuInfo();
    // If the user went from area A to B, A's answer arrives while B is the instance: its front
    // question isn't B's, so that place is given back and B goes on waiting.
    if (gameSegment == GameSegment::none || !isOwn) // the user has left before the answer came
        return Server()->PaokuLeaveNotify(match.GameId);
    // Kept even when the race has begun, so that the match's GameId is known from here on.
    m_paokuinfo = match;
    if (gameSegment != GameSegment::enter) // the race has begun before the answer came
        return;
    isclickGameStartIcon = false;
    ShowCount();
    // The areas report only the moment of walking in, and AskToStart did nothing then for lack of
    // a match. So it is called again for a user already there, and the icon likewise below.
    if (data->gameStartCondition == ByArea && IsAtStart()) // the user stands at the start already
        AskToStart();
    if (iconArea_ && iconArea_->HoldsUser())
        OfferStart();
}

void UniversalMatchComponent::PaokuPreparePush(const Protos::PaokuPreparePush& push) {
    // A user already listed isn't added twice, which would make the count too high.
    if (!m_paokuinfo || std::ranges::count(m_paokuinfo->Users, push.UserId))
        return;
    m_paokuinfo->Users.push_back(push.UserId);
    ShowCount();
}
void UniversalMatchComponent::PaokuLeavePush(const Protos::PaokuLeavePush& push) {
    // erase returns how many it removed, so a user who wasn't listed causes no message.
    if (m_paokuinfo && std::erase(m_paokuinfo->Users, push.UserId))
        ShowCount();
}
void UniversalMatchComponent::ShowCount() const {
    // Callers make sure that there is a match. Two users with a minimum of four show "2/4".
    if (gameSegment == GameSegment::enter)
        Toast(Translated("等待玩家进入") +
              Format(" {0}/{1}", m_paokuinfo->Users.size(), data->gameStartMinPersonCount));
}

void UniversalMatchComponent::OfferStart() {
    if (gameSegment == GameSegment::enter && !isclickGameStartIcon)
        Show(m_clickIconUi, "_university_", &ThisNode(), data->gameStartIconPositon,
             data->gameStartIconPath, "flag", &UniversalMatchComponent::AskToStart);
}

void UniversalMatchComponent::AskToStart() {
    Hide(m_clickIconUi);
    // Needs the place the server gave, as the request names its GameId.
    if (gameSegment != GameSegment::enter || !m_paokuinfo)
        return;
    // Keeps OfferStart from showing the icon again. The segment stays at enter, since this only
    // asks for the start.
    isclickGameStartIcon = true;
    Server()->PaokuStartNotify(m_paokuinfo->GameId);
}
