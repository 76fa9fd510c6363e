// What the pages of surprise boxes are made of: a price with its coin, the user's purse, and a prize.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class BlindBoxSubReward;

class BlindBoxPrice final : public Behaviour {
    DESCRIBED(BlindBoxPrice)
    void Show(const std::string& type, const std::string& price);

private:
    Ref<Node> Coin, Diamond;
    Ref<engine::Label> Amount;
};

class BlindBoxPurse final : public Behaviour {
    DESCRIBED(BlindBoxPurse)
    void Show(const std::string& type); // `type`: the coin that one pays with

private:
    Ref<Node> Coins, Diamonds;
};

class EyelessBoxSecondItem final : public Behaviour {
    DESCRIBED(EyelessBoxSecondItem)

    void SetData(const Shared<BlindBoxSubReward>& prize);
    const Shared<BlindBoxSubReward>& dt() const { return prize_; }
    bool isHaved() const;

    void SelectRawImage(bool isLit);               // the light that runs over them
    void SelectRawImage2(const Callback<>& shown); // it is won: it blinks, and is marked

private:
    void Mark();

    Shared<BlindBoxSubReward> prize_;
    Ref<engine::Picture> Cell, Thing;
    Ref<engine::Label> Name;
    Ref<Node> Had, Won, Light;
};
