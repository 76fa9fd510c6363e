// SKResultplane: who has won on the ship, who did what, and the best of all. The room below is made ready meanwhile.
// Without a tap the next game begins by itself.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKUser.h"

namespace engine {
class Label;
}
class SKResultUserItem;

class SKResultplane final : public Behaviour {
    DESCRIBED(SKResultplane)

    void SetAcitve(int state); // an SKWinner
    void BackClick();
    void NextClick();
    void AskFollows(); // a button calls it, too, after the server has refused

protected:
    void Created() override;
    void Destroyed() override;

private:
    void PlaySound(const SKReset& reset);
    void ShowMvp();
    void AddEverybody();
    void ShowFollows(bool isknown);
    void SetTime();
    void ShowTime(int left);
    void Hide();

    // From the template.
    Ref<Node> resultnode, best, mvpicon, mvpnan, mvpnv, titlehao, titlehuai, hong, lan, again, won,
        lost;
    Ref<engine::Label> mvpname, daojishi, why;
    Ref<SKResultUserItem> cellTemplate;

    List<Shared<SKUser>> users_; // the best first
    List<Ref<SKResultUserItem>> sKResultUserItems;
    StepTimer readygameTimer;
};
