// PersonUserInfoItem: somebody who stands on the plaza of friends: whether their model is there, and what a tap does.
#pragma once

class PersonUserInfoItem final : public Behaviour {
    DESCRIBED(PersonUserInfoItem)

    bool Click = false; // taps go to the two below; otherwise they open the person's card
    Callback<> onClick, onLengthClick; // once, and twice

    void ClickImageCard();
    // Once somebody comes near; with `isActive` false it only shows the place.
    static void LoadModel(bool isActive, const Ref<PersonUserInfoItem>& infos);
};
