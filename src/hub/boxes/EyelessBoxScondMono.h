// EyelessBoxScondMono: the page of a shelf whose prizes all lie open. A light runs over those that are left, and stops on
// the one that the user gets.
#pragma once

#include "hub/boxes/EyelessBoxFirstProxy.h"

class BlindBoxPrice;
class BlindBoxPurse;
class EyelessBoxSecondItem;
namespace engine {
class Label;
}

class EyelessBoxScondMono final : public Behaviour {
    DESCRIBED(EyelessBoxScondMono)

    void Init(const std::string& activity_id, const Shared<MainHomeActivitySubExtend>& record);
    void Close();
    void OneClickNet();
    bool HasUnseenPrize() const { return !won_.empty(); }

protected:
    void Destroyed() override;

private:
    std::vector<Ref<EyelessBoxSecondItem>> Left() const;
    void ShowLeft();
    void SetFree();
    Routine RunLight(Shared<ClickBlindReward> opening);
    void ShowPrize(const Shared<ClickBlindReward>& opening);

    Shared<MainHomeActivitySubExtend> sub;
    std::string activity_id;
    std::vector<Ref<EyelessBoxSecondItem>> eyelessBoxSecondItems;
    std::string won_; // the prize that the light will stop on; none: the user has seen it

    // From the template.
    Ref<engine::Button> m_one_but;
    Ref<BlindBoxPrice> m_one_text;
    Ref<BlindBoxPurse> Purse;
    Ref<engine::Label> LeftText;
    Ref<Node> Prize; // the first of them
};
