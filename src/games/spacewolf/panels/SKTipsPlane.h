// SKTipsPlane: what everybody aboard is told: that the game begins, who they are, how far the crew has come, and who has
// done a task. Alarms and results of votes have panels of their own below it.
#pragma once

#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKmessages.h"

class SKAlarmplane;
class SKModelInfo;
class SKTipUserItem;
class SKVoteResultPlane;
namespace engine {
class Label;
class Progress;
} // namespace engine

class SKTipsPlane final : public Behaviour {
    DESCRIBED(SKTipsPlane)

protected:
    void Created() override;
    void Destroyed() override;

private:
    using User = SKmessages::User;

    void ShowDaoJiShi(int n);
    void ShowGameStart();
    void ShowOtherTask(bool show);

    void ShowIdentity(eSKIdentity identity, const List<User>& players); // the user is the first
    void ShowAni(bool iswolf);
    void ShowIdentityTime(int left);
    void HideIdentity();

    void ShowGameProNode(eSKIdentity identity);
    void SetTaskPro(int curnum, int amount);
    void SetTaskUser(const User& user);

    void ShowBaoGao(const std::string& userid, const List<std::string>& targets);
    void ShowVoteResultPlane(const Shared<Protos::SVoteResultPush>& result);

    // From the template.
    Ref<Node> _daojishiNode, starttipnode, startgood, startbad, othertalks;
    List<Ref<Node>> _daojishiNums;
    Ref<Node> _identityNode, identitycard, _goodbg, _goodrole, _badbg, _badrole, goodname, badname;
    Ref<engine::Label> _iddes, daojishi;
    Ref<SKModelInfo> model1;
    Ref<Node> gamepronode, gameprogoodname, gameprobadname, clock, taskcard;
    Ref<engine::Progress> gameproslider;
    Ref<engine::Label> gameprovalue, timeleft;
    Ref<SKTipUserItem> userItem;
    Ref<SKAlarmplane> alarmplane;
    Ref<SKVoteResultPlane> _skVoteResultPlane;

    int timeindex = 0; // the next digit
    StepTimer readygameTimer, cardTimer_, bannerTimer_;
    engine::Tween daojishitween, slide_, turn_;
};
