/*
 * Queues results and shows them one at a time. Show and ShowPingJu make a Result of their
 * arguments, Add puts it in the queue, and ShowNext takes out the first and starts the timer that
 * calls ShowNext again. A tap calls it too and so skips to the next result; with none left, the
 * plane is hidden.
 */
#include "games/werewolf/views/LRSResulttipplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/views/FangZhuPlane.h"
#include "games/werewolf/views/LRSSeatTag.h"

DESCRIBE(LRSResulttipplane, Behaviour, FIELDS(plane, des, pingjuitem), METHODS(ClickHide))

static const char* TextOf(OperaResultPlaneType type) {
    switch (type) {
    case OperaResultPlaneType::police: return "{0}当选警长";
    case OperaResultPlaneType::wolf: return "{0}玩家被狼人击杀";
    case OperaResultPlaneType::lieren: return "{0}玩家被猎人击倒";
    case OperaResultPlaneType::yuyanjiahaoren: return "{0}是好人";
    case OperaResultPlaneType::yuyanjialangren: return "{0}是狼人";
    case OperaResultPlaneType::nvwudu: return "{0}玩家被毒死";
    case OperaResultPlaneType::nvwujie: return "{0}玩家被复活";
    }
    return "";
}

static int SecondsOf(OperaResultPlaneType type) {
    switch (type) {
    case OperaResultPlaneType::police: return LRSCfg::WaitAfterPoliceVote;
    case OperaResultPlaneType::wolf: return LRSCfg::WaitAfterWolf;
    case OperaResultPlaneType::lieren: return LRSCfg::WaitAfterHuntedDone;
    default: return LRSCfg::WaitAfterNightGod;
    }
}

void LRSResulttipplane::Show(bool isshow, const std::string& userid, OperaResultPlaneType type) {
    if (!isshow)
        return HideAll();
    // An empty userid stands for nobody, so these texts have no place for a seat tag.
    if (userid.empty())
        return Add(
            {{},
             Translated(type == OperaResultPlaneType::police ? "没人获得警长" : "狼人没有击杀玩家"),
             SecondsOf(type)});
    Add({{userid}, Translated(TextOf(type), {LRSSeatTag(userid)}), SecondsOf(type)});
}

void LRSResulttipplane::ShowPingJu(const List<std::string>& userids) {
    Add({userids, Translated("平票"), LRSCfg::WaitAfterPoliceVote});
}

void LRSResulttipplane::Add(const Result& result) {
    waiting_.push_back(result);
    // A running timer means that a result is on show. Of two that come together, the first opens
    // at once and the second waits for its ShowNext.
    if (!readygameTimer.IsRunning())
        ShowNext();
}

void LRSResulttipplane::ShowNext() {
    constexpr float Slide = 0.5f, Unsaid = 3; // seconds
    constexpr Vector3 Outside = {-2500, 0, 0};
    // After a tap the old timer is still running; left alone, it would cut the next result short.
    readygameTimer.Close();
    movetwen.Kill();
    // The list is emptied before its cells are destroyed, so it holds none that are gone.
    for (const auto& cell : std::exchange(pinpiaolist, {}))
        Destroy(&cell->ThisNode());
    plane->SetActive(!waiting_.empty());
    if (waiting_.empty())
        return;

    // A copy, not a reference: pop_front destroys the element.
    const Result result = waiting_.front();
    waiting_.pop_front();
    des->SetText(result.text);
    const auto heads = pingjuitem->ThisNode().Parent();
    heads->SetActive(!result.userids.empty());
    for (const std::string& userid : result.userids) {
        auto cell = pingjuitem->ThisNode().Copy(heads);
        cell->SetActive(true);
        pinpiaolist.push_back(cell->Get<FangZhuUserItem>());
        pinpiaolist.back()->SetData(userid);
    }
    plane->SetLocalPosition(Outside);
    movetwen = engine::MoveLocalTo(plane, Vector3::Zero, Slide, engine::Ease::OutCubic);
    // A configured time of zero or less falls back to three seconds.
    readygameTimer.Start(result.seconds > 0 ? float(result.seconds) : Unsaid,
                         {this, &LRSResulttipplane::ShowNext});
}

void LRSResulttipplane::HideAll() {
    // Emptied first, so that ShowNext finds nothing and closes plane, timer and heads.
    waiting_.clear();
    ShowNext();
}
