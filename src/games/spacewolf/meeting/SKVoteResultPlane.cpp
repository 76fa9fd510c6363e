/*
 * Shows how a vote ended: the player who was sent away with portrait and identity, or that nobody
 * was. ShowPlane chooses between the two by the number of winners. The portrait is held in
 * SKModelRenderCtr under this plane, so hiding or destroying the plane has to give it back through
 * LetGo.
 */
#include "games/spacewolf/meeting/SKVoteResultPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/panels/SKModelInfo.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKVoteResultPlane, Behaviour,
         FIELDS(plane, haveNode, noNode, good, bad, goodname, badname, modelinfo1, des))

void SKVoteResultPlane::SetActive(bool show) {
    if (!show)
        LetGo();
    plane->SetActive(show);
}

void SKVoteResultPlane::LetGo() { SKModelRenderCtr::Instance()->ClearModel(this); }

void SKVoteResultPlane::ShowPlane(const Shared<Protos::SVoteResultPush>& result) {
    // Closing first releases the portrait of an earlier result, even if the plane is still open.
    SetActive(false);
    SetActive(true);
    // One winner is a decision; with none or two, noNode is shown and nothing below is filled.
    const bool isAgreed = result->Winner.size() == 1;
    haveNode->SetActive(isAgreed);
    noNode->SetActive(!isAgreed);
    if (!isAgreed)
        return;
    const std::string& userid = result->Winner[0];
    auto user = SKUserCtr::Instance()->GetData(userid);
    modelinfo1->SetInfo(user);
    // Without user data there is no portrait, but identity and remaining wolves are still shown.
    if (user)
        SKModelRenderCtr::Instance()->SetRenderModel(this, user, nullptr, "");
    ShowIdentity(*result, userid);
    des->ThisNode().SetActive(result->BaderCount > 0); // without wolves the crew has won
    ShowTranslated(des, "剩余[{0}]个狼人,抓紧时间吧", {ToText(result->BaderCount)});
}

void SKVoteResultPlane::ShowIdentity(const Protos::SVoteResultPush& result,
                                     const std::string& userid) {
    const auto* known = result.Identity.Get(userid);
    if (!known)
        Log::Error("身份不明确??????????????????");
    // An identity that the result lacks becomes Def, which matches neither side, so both pairs
    // below are hidden.
    const auto identity = known ? eSKIdentity(*known) : eSKIdentity::Def;
    for (const auto& part : {good, goodname})
        part->SetActive(identity == eSKIdentity::Gooder);
    for (const auto& part : {bad, badname})
        part->SetActive(identity == eSKIdentity::Bader);
}
