// LRSResulttipplane: tells for a few seconds how a vote or somebody's turn has ended, one result after the other.
#pragma once

#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSTypes.h"

#include <deque>

namespace engine {
class Label;
}
class FangZhuUserItem;

class LRSResulttipplane final : public Behaviour {
    DESCRIBED(LRSResulttipplane)

    void Show(bool isshow, const std::string& userid, OperaResultPlaneType type);
    void ShowPingJu(const List<std::string>& userids); // as many votes for each
    void ClickHide() { ShowNext(); }
    void HideAll(); // drops those that wait, too

private:
    struct Result {
        List<std::string> userids;
        std::string text;
        int seconds;
    };
    void Add(const Result& result);
    void ShowNext();

    // From the template.
    Ref<Node> plane;
    Ref<engine::Label> des;
    Ref<FangZhuUserItem> pingjuitem;

    std::deque<Result> waiting_;
    List<Ref<FangZhuUserItem>> pinpiaolist;
    engine::Tween movetwen;
    StepTimer readygameTimer;
};
