// LRSTipShowplane: what the whole table is told in a game of wolves: one's card, nightfall and daybreak, who went out last
// night, and who has won. Results of votes and of single people have panels of their own below it.
#pragma once

#include "engine/scene/Tween.h"
#include "games/werewolf/LRSTypes.h"

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine
namespace Protos {
struct VoteResultPush;
}
class FangZhuPlane;
class LRSKilluserinfo;
class LRSResulttipplane;
class LRSUser;

class LRSTipShowplane final : public Behaviour {
    DESCRIBED(LRSTipShowplane)

    void ShowIdentity(const Shared<LRSUser>& user); // the user's card
    void HideIdentity();

    // Who went out last night; nobody: all slept well.
    void OpenDayNightResult(bool isopen, const List<std::string>& targets = {});
    void CloseJiesuanPlane();

protected:
    void Created() override;

private:
    void ChangeDay(bool isnight);
    void ShowGameOverTip(int state);
    void ShowFangZhuResultPlane(bool show, const Shared<Protos::VoteResultPush>& result);
    void ShowOperaResultTipPlane(bool show, const std::string& userid, OperaResultPlaneType type);
    void ShowOperaResultPiaoTipPlane(bool show, const List<std::string>& userids);

    // From the template.
    Ref<Node> identity, idicon, jieguoplane, resultobj, lr, hr, pj;
    Ref<engine::CanvasGroup> daynight, daylight;
    Ref<engine::Label> idname, iddes, idgongneng, jiesuandes;
    Ref<LRSKilluserinfo> killused;
    Ref<::FangZhuPlane> fangZhuPlane;
    Ref<LRSResulttipplane> resulttipplane;

    List<Ref<LRSKilluserinfo>> killuseds;
    engine::Tween daylightscaletween, scaletween;
};
