/*
 * Shows the notices meant for the whole table. Most arrive as events of LRSmessages that Created
 * ties to the private methods, while the card and the night's result are opened by direct calls.
 * Exile votes are handed to fangZhuPlane, single results and ties to resulttipplane; the rest is
 * drawn here. Panels that grow keep their tween, so that it can be killed before the panel is
 * closed or used anew.
 */
#include "games/werewolf/views/LRSTipShowplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSUser.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/FangZhuPlane.h"
#include "games/werewolf/views/LRSKilluserinfo.h"
#include "games/werewolf/views/LRSResulttipplane.h"
#include "games/werewolf/views/LRSRole.h"

DESCRIBE(LRSTipShowplane, Behaviour,
         FIELDS(identity, idname, idicon, iddes, idgongneng, daynight, daylight, jieguoplane,
                jiesuandes, killused, resultobj, lr, hr, pj, fangZhuPlane, resulttipplane),
         METHODS(HideIdentity, CloseJiesuanPlane))

using M = LRSmessages;

void LRSTipShowplane::Created() {
    Hearing hears(this);
    hears(M::LRSchangeday, &LRSTipShowplane::ChangeDay);
    hears(M::LRSclosedaynightresult, &LRSTipShowplane::CloseJiesuanPlane);
    hears(M::LRSshowgameovertip, &LRSTipShowplane::ShowGameOverTip);
    hears(M::LRSshowfangzhuresultplane, &LRSTipShowplane::ShowFangZhuResultPlane);
    hears(M::LRSshowresulttipplane, &LRSTipShowplane::ShowOperaResultTipPlane);
    hears(M::LRSshowresultpingpiaotipplane, &LRSTipShowplane::ShowOperaResultPiaoTipPlane);
}

// Sets the scale to nothing before the tween begins, so the node does not flash up at full size.
// OutBack goes a little beyond full size and then settles.
static engine::Tween Grow(const Ref<Node>& node, float seconds) {
    node->SetLocalScale({0, 0, 1});
    return engine::ScaleTo(node, Vector3::One, seconds, engine::Ease::OutBack);
}

// -- The user's card ---------------------------------------------------------------------------------------------------

void LRSTipShowplane::ShowIdentity(const Shared<LRSUser>& user) {
    if (!user) // who only watches has none
        return;
    const LRSRole& role = LRSRole::Of(user->identity);
    identity->SetActive(true);
    ShowTranslated(idname, role.name);
    ShowTranslated(iddes, role.skill);
    ShowTranslated(idgongneng, role.goal);
    role.ShowPicture(*idicon);
}

void LRSTipShowplane::HideIdentity() { identity->SetActive(false); }

// -- Night and day -----------------------------------------------------------------------------------------------------

// It gets dark before the lids close, and light once they are open.
void LRSTipShowplane::ChangeDay(bool isnight) {
    constexpr float Seconds = 1;
    // The night's veil fades in from 0 to 1, the day's fades out from 1 to 0; the other one is
    // switched off at once, so they never overlap.
    const auto& veil = isnight ? daynight : daylight;
    (isnight ? daylight : daynight)->ThisNode().SetActive(false);
    veil->ThisNode().SetActive(true);
    veil->SetAlpha(isnight ? 0 : 1);
    veil->FadeTo(isnight ? 1 : 0, Seconds);
    // Drops the switch-off still waiting from an earlier change to the same veil, which would end
    // this one too early.
    engine::KillTweens(&veil->ThisNode());
    engine::CallLater(&veil->ThisNode(), Seconds,
                      {this, [veil] { veil->ThisNode().SetActive(false); }});
}

void LRSTipShowplane::OpenDayNightResult(bool isopen, const List<std::string>& targets) {
    // Cells of an earlier result go first, or they would stand beside the new ones. With isopen
    // false this is all that happens.
    CloseJiesuanPlane();
    if (!isopen)
        return;
    jieguoplane->SetActive(true);
    daylightscaletween = Grow(jieguoplane, 0.5f);
    ShowTranslated(jiesuandes, targets.empty() ? "昨夜平安夜" : "昨晚玩家出局!");
    for (const std::string& userid : targets) {
        // The copies stand beside their template, under the same parent.
        auto cell = killused->ThisNode().Copy(killused->ThisNode().Parent());
        cell->SetActive(true);
        killuseds.push_back(cell->Get<LRSKilluserinfo>());
        killuseds.back()->SetInfo(userid);
    }
}

void LRSTipShowplane::CloseJiesuanPlane() {
    // The tween must not go on scaling a plane that is closed.
    daylightscaletween.Kill();
    jieguoplane->SetActive(false);
    // If the plane is closed already, the list is empty and nothing is destroyed.
    for (const auto& cell : std::exchange(killuseds, {}))
        Destroy(&cell->ThisNode());
}

// -- Results -----------------------------------------------------------------------------------------------------------

void LRSTipShowplane::ShowGameOverTip(int state) {
    scaletween.Kill();
    // The order gives the states their meaning: 1 is lr, 2 is hr, 3 is pj.
    const List<Ref<Node>> banners = {lr, hr, pj};
    // Zero or less takes the whole notice away.
    resultobj->SetActive(state > 0);
    for (int i = 0; i < int(banners.size()); ++i)
        banners[i]->SetActive(i + 1 == state);
    // Keeps the index within the list: state 3 grows banners[2], while a higher one has no banner
    // to grow.
    if (state > 0 && state <= int(banners.size()))
        scaletween = Grow(banners[state - 1], 1);
}

void LRSTipShowplane::ShowFangZhuResultPlane(bool show,
                                             const Shared<Protos::VoteResultPush>& result) {
    fangZhuPlane->SetActive(show, result);
}
void LRSTipShowplane::ShowOperaResultTipPlane(bool show, const std::string& userid,
                                              OperaResultPlaneType type) {
    LRSAudioCtr::GetInstance()->PlayAudio(LRSAudioName::result, LRSAudioCtr::Fire);
    resulttipplane->Show(show, userid, type);
}
void LRSTipShowplane::ShowOperaResultPiaoTipPlane(bool, const List<std::string>& userids) {
    resulttipplane->ShowPingJu(userids);
}
