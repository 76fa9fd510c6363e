// MessagePlate: what short messages stand on, at the top of the screen. One of them shows at a time, a second one waits:
//
//   while (!plate->Take(seconds))
//       co_await NextFrame();
//
// AboveMessages marks what reaches into their place when it is open, a strip of tools, say. They show below it then.
#pragma once

namespace engine {
class Label;
}

class AboveMessages final : public Behaviour {
    DESCRIBED(AboveMessages)
};

class MessagePlate final : public Behaviour {
    DESCRIBED(MessagePlate)

    bool Take(double seconds); // game time. False: another message still shows
    void Leave();              // earlier than that
    // Before Take, and untranslated: a tick for what has succeeded. Seconds that are counted down stand large on coral,
    // and upright below a room's buttons. Other messages would cover what a game shows there.
    void Mark(const std::string& message);

private:
    Routine IEFindRoom();
    void FindRoom();

    double until_ = 0;
    bool isCount_ = false;
    Ref<Node> done, other;
    Ref<engine::Label> words;
};
