// MessagePlate: what short messages stand on, at the top of the screen. One of them shows at a time, a second one waits:
//
//   while (!plate->Take(seconds))
//       co_await NextFrame();
#pragma once

namespace engine {
class Label;
}

class MessagePlate final : public Behaviour {
    DESCRIBED(MessagePlate)

    bool Take(double seconds); // game time. False: another message still shows
    void Leave();              // earlier than that
    // Untranslated: a tick for what has succeeded. Seconds that are counted down stand large on coral.
    void Mark(const std::string& message);

private:
    void FindRoom();

    double until_ = 0;
    Ref<Node> done, other;
    Ref<engine::Label> words;
};
