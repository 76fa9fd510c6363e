// EyelessBoxFirstMono: the page of a surprise box whose inside nobody knows. One opens one, or ten at once; it takes two
// seconds or a tap, and then the prizes show.
#pragma once

#include "hub/boxes/EyelessBoxFirstProxy.h"

class BlindBoxPrice;
class BlindBoxPurse;

class EyelessBoxFirstMono final : public Behaviour {
    DESCRIBED(EyelessBoxFirstMono)

    void Init(const std::string& activity_id, const Shared<MainHomeActivitySubExtend>& record);
    void Close();
    void OpenOne();
    void OpenTen();
    void Skip(); // opens the box without the wait
    bool HasUnseenPrize() const { return bool(clickBlind); }

private:
    void PlayBlindBoxAnimator(const Ref<engine::Button>& button, const char* count,
                              const std::string& price);
    void ShowOpening();

    Shared<MainHomeActivitySubExtend> sub;
    std::string activity_id;
    Shared<ClickBlindReward> clickBlind; // while the box opens

    // From the template.
    Ref<engine::Button> m_one_but, m_mult_but;
    Ref<BlindBoxPrice> m_one_text, m_mult_text;
    Ref<BlindBoxPurse> Purse;
    Ref<Node> Opening, Glow;
};
