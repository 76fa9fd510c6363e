/*
 * Puts one event of the game into words in a cell. SetData stores the event with the one before it
 * and then calls SetUi, which the kinds of cell override to fill their labels. Winners and
 * LastNight draw the names out of the event for more than one kind. Because cells are used again,
 * a SetUi has to undo what the event before it left, such as a label switched off.
 */
#include "games/werewolf/views/LRSEventitem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSSeatTag.h"
#include "proto/werewolf.pb.h"

DESCRIBE(LRSEventitem, Behaviour)
DESCRIBE(LRSEventintroduceitem, LRSEventitem, FIELDS(des))
DESCRIBE(LRSEventdayitem, LRSEventitem, FIELDS(dayvalue, desvalue, sun, moon))
DESCRIBE(LRSEventdesitem, LRSEventitem, FIELDS(desvalue))
DESCRIBE(LRSEventvoteresultitem, LRSEventitem, FIELDS(des, arrow), METHODS(OnClick))
DESCRIBE(LRSEventothertalkitem, LRSEventitem, FIELDS(sit, _name, _des))
DESCRIBE(LRSEventmytalkitem, LRSEventothertalkitem)

using enum eLRSEvent;

void LRSEventitem::SetData(const Shared<LRSEvent>& lRSEvent, const Shared<LRSEvent>& lastlRSEvent) {
    // Both events must be in place before SetUi, which reads them. The parameter hides the field
    // of the same name, hence the this.
    rSEvent = lRSEvent;
    this->lastlRSEvent = lastlRSEvent;
    SetUi();
}

// The rules depend on no event, so they are set once here and SetUi stays the empty one.
void LRSEventintroduceitem::Created() {
    std::string rules;
    // Each rule is translated by itself. The line break goes in front of all but the first, when
    // rules is still empty.
    for (const char* rule :
         {"【12人标准场】暗牌·有警长", "【女巫】可以自救", "【平票】PK一轮发言",
          "【发言】发言时间120s", "【警长】发言时间150s,1.5票", "【温馨提示:友谊第一,游戏第二】",
          "游戏内请文明发言,不要贴脸,使用外挂或涉黄涉赌,以上情况官方会严肃处理"})
        rules += (rules.empty() ? "" : "\n") + Translated(rule);
    des->SetText(rules);
}

// -- Days --------------------------------------------------------------------------------------------------------------

static std::string LastNight(const LRSEvent& event) {
    // No targets means a quiet night. The sentence serves the day cell and the EventDayFirst cell.
    return event.targets.empty() ? Translated("昨晚平安夜,无人出局")
                                 : Translated("{0}昨夜出局", {LRSSeatTag(event.targets)});
}

void LRSEventdayitem::SetUi() {
    constexpr int First = 1; // who went out in that night is told later
    const bool isDay = rSEvent->topic == EventDayLight;
    // Day 2 names last night's dead in this cell; day 1 shows its number only and leaves them to
    // the EventDayFirst sentence.
    const bool isTold = isDay && rSEvent->round != First;
    sun->SetActive(isDay);
    moon->SetActive(!isDay);
    dayvalue->SetText(Translated(isDay ? "第{0}天" : "第{0}夜", {ToText(rSEvent->round)}));
    desvalue->ThisNode().SetActive(isTold);
    if (isTold)
        desvalue->SetText(LastNight(*rSEvent));
}

// -- Sentences ---------------------------------------------------------------------------------------------------------

static List<std::string> Winners(const LRSEvent& event) {
    List<std::string> winners;
    // An event without a vote result counts as one without winners, so callers need only look at
    // the size.
    if (event.voteResultPush)
        for (const std::string& winner : event.voteResultPush->Winner)
            winners.push_back(winner);
    return winners;
}

static std::string IsPolice(const std::string& userid) {
    return Translated("{0}当选警长,可以决定发言顺序,并且拥有1.5票归票权", {LRSSeatTag(userid)});
}

void LRSEventdesitem::SetUi() { desvalue->SetText(Sentence()); }

std::string LRSEventdesitem::Sentence() const {
    const auto winners = Winners(*rSEvent);
    const std::string target = rSEvent->FirstTarget();
    switch (rSEvent->topic) {
    case EventPoliceApplyStart: return Translated("开始竞选警长");
    case EventPoliceApplyDone:
        // A single candidate is sheriff without a vote; from two on they are listed as running.
        return winners.empty()       ? Translated("没人竞选警长")
               : winners.size() == 1 ? IsPolice(winners[0])
                                     : Translated("{0}参与竞选警长", {LRSSeatTag(winners)});
    case EventTalkStart: return Translated("{0}开始发言", {LRSSeatTag(rSEvent->FirstUser())});
    case EventPoliceVoteStart: return Translated("开始警长投票");
    case EventPoliceVoteEnd:
        // A tie leads to another round of talks only if the event also has a target. Two winners
        // without one read as nobody getting the badge, the same as no winners.
        return winners.size() == 1 ? IsPolice(winners[0])
               : winners.size() > 1 && !target.empty()
                   ? Translated("{0}平票继续发言!", {LRSSeatTag(winners)})
                   : Translated("没人获得警长");
    case EventPoliceTransferStart: return Translated("开始移交警长");
    case EventPoliceTransferDone:
        return target.empty() ? Translated("警长未被转交") : IsPolice(target);
    case EventExileStart: return Translated("开始放逐投票");
    case EventHuntStart: return Translated("猎人开始开枪");
    case EventHuntDone:
        return target.empty() ? Translated("猎人未开枪")
                              : Translated("{0}被猎杀", {LRSSeatTag(target)});
    case EventDayFirst: return LastNight(*rSEvent);
    default: return desvalue->Text();
    }
}

// -- A vote ------------------------------------------------------------------------------------------------------------

void LRSEventvoteresultitem::SetUi() {
    const auto winners = Winners(*rSEvent);
    // The arrow promises something to open, so it follows the same test as OnClick.
    arrow->SetActive(!winners.empty());
    des->SetText(winners.empty() ? Translated("放逐投票结果: 无人被放逐")
                 : winners.size() == 1
                     ? Translated("放逐投票结果: {0}被放逐!", {LRSSeatTag(winners)})
                     : Translated("{0}平票", {LRSSeatTag(winners)}));
}

void LRSEventvoteresultitem::OnClick() {
    // A tap may come before SetData has given an event. Having winners also proves that
    // voteResultPush is there to be sent along.
    if (!rSEvent || Winners(*rSEvent).empty())
        return;
    Watcher::Dispatch(LRSmessages::LRShideduijuolane);
    Watcher::Dispatch(LRSmessages::LRSshowfangzhuresultplane, true, rSEvent->voteResultPush);
}

// -- Talks -------------------------------------------------------------------------------------------------------------

void LRSEventothertalkitem::SetUi() {
    const std::string user = rSEvent->FirstUser();
    sit->SetText(ToText(LRSDataCtr::Instance()->SeatOf(user)));
    _name->SetText(PlayerNames::NameOf(user));
    // The time is counted from the event before, so that one has to be the start of this talk: 100
    // and 145 give 45 seconds. Both times must be in seconds, as nothing converts them. Without an
    // event before it, only the end is told.
    _des->SetText(lastlRSEvent
                      ? Translated("发言结束,用时{0}秒",
                                   {ToText(rSEvent->createtime - lastlRSEvent->createtime)})
                      : Translated("发言结束"));
}
