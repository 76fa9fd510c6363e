// AutoScroll: keeps a scroll view at its end, where the newest entries are, once it has been there.
#pragma once

namespace engine {
class ScrollView;
}

class AutoScroll final : public Behaviour {
    DESCRIBED(AutoScroll)

    bool canAutoMove = false;

    void FirstRun() override;
    void PerFrame() override;
};
