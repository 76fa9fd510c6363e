/*
 * Shows one picture for each second left before the game. The timer calls Show every second, and
 * its end or LRSclosestartdaojishi closes the plane.
 */
#include "games/werewolf/views/LRSStartDaojishiplane.h"

#include "games/werewolf/LRSmessages.h"

DESCRIBE(LRSStartDaojishiplane, Behaviour, FIELDS(plane, daojishis))

void LRSStartDaojishiplane::Created() {
    Watcher::On(LRSmessages::LRSclosestartdaojishi, {this, &LRSStartDaojishiplane::CloseReadyTime});
}

void LRSStartDaojishiplane::StartGameDoajiShi(const Begun& since) {
    plane->SetActive(true);
    // The number of pictures sets the length.
    readygameTimer.CountDown(since.Left(int(daojishis.size())),
                             {this, &LRSStartDaojishiplane::Show},
                             {this, &LRSStartDaojishiplane::CloseReadyTime});
}

void LRSStartDaojishiplane::Show(int left) {
    const int count = int(daojishis.size());
    // With three pictures, left 3 lights the first and left 1 the last.
    for (int i = 0; i < count; ++i)
        daojishis[std::size_t(i)]->SetActive(count - i == left);
}

void LRSStartDaojishiplane::CloseReadyTime() {
    readygameTimer.Close();
    plane->SetActive(false);
}
