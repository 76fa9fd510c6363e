// PersonUserInfoItem: somebody who stands on the plaza of friends, with what belongs to their state around them. Their
// model comes once the camera is near.
#pragma once

class AddPersonLayout;
class FruendList;
namespace engine {
class Timeline;
}
namespace VantaClient {
class CustomRoleController;
}

class PersonUserInfoItem final : public Behaviour {
    DESCRIBED(PersonUserInfoItem)

    void Show(const Shared<FruendList>& person, const Ref<AddPersonLayout>& label);
    const Shared<FruendList>& Person() const { return person_; }
    const Ref<AddPersonLayout>& personLayout() const { return label_; }
    void ShowState(const std::string& package); // from the state's start

    bool Click = false; // taps go to the two below; otherwise they open the person's card
    Callback<> onClick, onLengthClick; // one tap, two taps

    void ClickImageCard();
    // Loads the model of somebody who came near; with `isActive` false only their place shows. Returns whether it
    // begins now.
    static bool LoadModel(bool isActive, const Ref<PersonUserInfoItem>& infos);

protected:
    void Destroyed() override;
    void LateFrame() override;
    void Disabled() override; // who is hidden says nothing

private:
    void Load();
    void TakeAvatar(const Ref<Node>& avatar);
    void Play();

    Shared<FruendList> person_;
    Ref<AddPersonLayout> label_;
    std::string package_;
    std::string sign_; // by which their avatar is known while it loads
    Ref<Node> state_, avatar_, head_;
    bool isLoad = false; // the model is here, or on its way
};
