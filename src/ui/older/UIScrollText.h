// UIScrollText: texts that run from right to left, as on a news ticker, and start again.
#pragma once

namespace engine {
class Label;
}

class UIScrollText final : public Behaviour {
    DESCRIBED(UIScrollText)

    // One for each label; the last one is for all that are left.
    void InitMsg(const std::vector<std::string>& msg);

    void PerFrame() override;

private:
    std::vector<Ref<engine::Label>> TextList;
};
