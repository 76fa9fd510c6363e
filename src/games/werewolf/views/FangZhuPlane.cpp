/*
 * Shows the result of an exile vote as rows, one for each target and a last one for those who
 * chose nobody. SetActive clears the rows of the result before and has ShowVotes build new ones.
 * Rows and voters' heads are copies of the template's fangzhuitem and useritem, put under the same
 * parents.
 */
#include "games/werewolf/views/FangZhuPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/views/LRSSeatTag.h"
#include "proto/werewolf.pb.h"

DESCRIBE(FangZhuUserItem, Behaviour, FIELDS(sit, jingzhangobj))
DESCRIBE(FangZhuItem, Behaviour, FIELDS(leftitem, useritem, _name, qipiao))
DESCRIBE(FangZhuPlane, Behaviour, FIELDS(plane, titletex, fangzhuitem), METHODS(HidePlane))

void FangZhuUserItem::SetData(const std::string& userid) {
    auto user = LRSDataCtr::Instance()->GetData(userid);
    PlayerNames::ShowHead(ThisNode(), userid);
    // The seat's whole frame goes when the user is unknown, so no empty badge is left.
    sit->ThisNode().Parent()->SetActive(bool(user));
    sit->SetText(user ? ToText(user->sit) : "");
    jingzhangobj->SetActive(user && user->ispolice);
}

void FangZhuItem::SetData(const std::string& targetid, const List<std::string>& voters) {
    const bool isForNobody = targetid.empty();
    qipiao->SetActive(isForNobody);
    leftitem->ThisNode().SetActive(!isForNobody);
    if (isForNobody)
        ShowTranslated(_name, "弃票");
    else
        _name->SetText(PlayerNames::NameOf(targetid));
    if (!isForNobody)
        leftitem->SetData(targetid);
    for (const std::string& voter : voters) {
        auto cell = useritem->ThisNode().Copy(useritem->ThisNode().Parent());
        cell->SetActive(true);
        cell->Get<FangZhuUserItem>()->SetData(voter);
    }
}

void FangZhuPlane::SetActive(bool show, const Shared<Protos::VoteResultPush>& result) {
    plane->SetActive(show);
    if (!show)
        return;
    // Rows outlive hiding and are destroyed at the next showing. The exchange empties itemlist
    // first, so it holds no destroyed row.
    for (const auto& row : std::exchange(itemlist, {}))
        Destroy(&row->ThisNode());
    if (result)
        ShowVotes(*result);
    else
        ShowTranslated(titletex, "没有人被放逐!");
}

void FangZhuPlane::ShowVotes(const Protos::VoteResultPush& result) {
    const List<std::string> winners(result.Winner.begin(), result.Winner.end());
    // One winner is sent away; several are named as tied; with none there is a tie without seats.
    titletex->SetText(winners.size() == 1 ? Translated("{0}被投票处决放逐!", {LRSSeatTag(winners)})
                      : winners.empty()   ? Translated("平票")
                                          : Translated("{0}平票", {LRSSeatTag(winners)}));

    Map<std::string, List<std::string>> votes; // by whom they are for
    List<std::string> forNobody;
    // Turns voter to target around: A for C, B for C and D for "" give C the voters A and B, and
    // leave D in forNobody.
    for (const auto& [voter, target] : result.Voted)
        (target.empty() ? forNobody : votes[target]).push_back(voter);
    auto addRow = [this](const std::string& target, const List<std::string>& voters) {
        auto row = fangzhuitem->ThisNode().Copy(fangzhuitem->ThisNode().Parent());
        row->SetActive(true);
        itemlist.push_back(row->Get<FangZhuItem>());
        itemlist.back()->SetData(target, voters);
    };
    for (const auto& [target, voters] : votes)
        addRow(target, voters);
    // The empty target makes FangZhuItem show qipiao in place of a head.
    if (!forNobody.empty())
        addRow("", forNobody);
}
