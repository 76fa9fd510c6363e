// LRSTopView: the top of the wolves' page: how many have come; later which day or night it is, what is going on and how much
// time is left for it. Its button opens the story so far.
#pragma once

#include "core/util/NodeOf.h"
#include "games/werewolf/LRSEvent.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class TimeRing;
} // namespace engine

class LRSTopView final : public Behaviour {
    DESCRIBED(LRSTopView)

    void SetReadyCount(const std::string& value); // "5/12"
    void ShowBegun();                             // until the first night
    void ChangeDay(bool isnight);
    void SetDayValue(int day);

    // What is going on, each second anew. Several panels may say something at once: the last one that began shows, and
    // each takes its own back.
    void ShowStep(const NodeOf& panel, const std::string& what, int seconds);
    void HideStep(const NodeOf& panel);
    static std::string Clock(int seconds); // "0:24"

    void DuiJuClick(); // opens the story, and closes it
    void HideDuiJuPlane();
    void ShowStory(bool on);
    void UpdataDuiJuInfo();

protected:
    void Created() override;

private:
    struct Step {
        Ref<Node> panel;
        std::string what;
        int seconds = 0, whole = 0;
    };
    void ShowDay();
    void ShowNewestStep();
    void ShowEvent(); // the story as it is now
    Ref<engine::ListRow> CellOf(const Ref<engine::ListView>& list, int index);

    // From the template.
    Ref<Node> readyimg, sunimg, lightimg, time, infoplane, duijuBtn1;
    Ref<engine::Label> title, what, left;
    Ref<engine::TimeRing> ring;
    Ref<engine::ListView> loopListView2;
    List<Ref<Node>> besideStory; // what keeps to its left while it is open

    bool isnight_ = false;
    int day_ = 1;
    List<Step> steps_;
    List<Shared<LRSEvent>> lRSEvents; // what the list shows, after the rules of the table
};
