// OptionUserView: what others see of the user: picture, name, sex, birthday, country and city. Each is kept as soon as it
// is changed, and taken back when the server refuses it.
#pragma once

class MasterData;
class TimePicker;
class VoiceCardPlayer;
namespace engine {
class InputField;
class Label;
class Toggle;
} // namespace engine

class OptionUserView final : public Behaviour {
    DESCRIBED(OptionUserView)

    void SetBackAct(const Callback<>& back) { backAct = back; }
    void Init(); // shows the account
    void BackFun();
    void ChoosePicture();
    void ChangeNameViewOpen();
    void ChooseBirthViewOpen();
    void changeLocation();
    void ChangeCity();
    void SetCity();
    void KeepCity();
    void ChooseInterests();

    void FirstRun() override;

private:
    void OnChanged(const bool&, const Shared<MasterData>&) { Init(); }

    // From the template.
    Ref<engine::Label> txt_nickName, txt_birth, txt_location, txt_city;
    Ref<engine::Toggle> Woman, Man;
    Ref<TimePicker> timePicker, LocationPicker;
    Ref<VoiceCardPlayer> Voice;
    Ref<Node> Town; // asks for the city
    Ref<engine::InputField> inputCity;

    Callback<> backAct;
};
