// Nettest: downloads a large file and shows how much of it is there.
#pragma once

namespace engine {
class Label;
class WebRequest;
} // namespace engine

class Nettest final : public Behaviour {
    DESCRIBED(Nettest)

    Ref<engine::Label> text;

    void ClickDown();
    void PerFrame() override;

private:
    Shared<engine::WebRequest> mRequest; // while it runs
};
