// EyelessBoxRewardMono: the page with what was in the boxes: prizes that come one after the other, and the way to more.
#pragma once

#include "hub/boxes/EyelessBoxFirstProxy.h"

class BlindBoxPrice;
namespace engine {
class Label;
}

class EyelessBoxRewardMono final : public Behaviour {
    DESCRIBED(EyelessBoxRewardMono)

    void Init(const Shared<ClickBlindReward>& clickdata);
    void Close();
    void Again();

private:
    Routine InitPrefab();

    Shared<ClickBlindReward> clickBlind;
    Routine coming_;

    // From the template.
    Ref<engine::Label> Title, m_m_texticonText_text;
    Ref<engine::Button> m_ClickRward_but;
    Ref<BlindBoxPrice> m_moneyTotal_text;
    Ref<Node> One, Ten;  // one large prize, and the first of several
    Ref<Node> Converted; // what the user had became coins
};
