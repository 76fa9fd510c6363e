#include "games/werewolf/views/LRSStartDaojishiplane.h"

#include "games/werewolf/LRSmessages.h"

DESCRIBE(LRSStartDaojishiplane, Behaviour, FIELDS(plane, daojishis))

void LRSStartDaojishiplane::Created() {
    Watcher::On(LRSmessages::LRSclosestartdaojishi, {this, &LRSStartDaojishiplane::CloseReadyTime});
}
void LRSStartDaojishiplane::Destroyed() {
    Watcher::Off(LRSmessages::LRSclosestartdaojishi,
                 {this, &LRSStartDaojishiplane::CloseReadyTime});
}

void LRSStartDaojishiplane::StartGameDoajiShi() {
    plane->SetActive(true);
    Show(0);
    readygameTimer.Start(float(daojishis.size()), {this, &LRSStartDaojishiplane::CloseReadyTime},
                         {this, [this] { Show(Index + 1); }});
}

void LRSStartDaojishiplane::Show(int index) {
    Index = index;
    for (std::size_t i = 0; i < daojishis.size(); ++i)
        daojishis[i]->SetActive(int(i) == index);
}

void LRSStartDaojishiplane::CloseReadyTime() {
    readygameTimer.Close();
    plane->SetActive(false);
}
