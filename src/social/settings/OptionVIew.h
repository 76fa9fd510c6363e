// OptionVIew: the settings. From here users come to their profile, the language, the graphics and out of their account.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

class MasterData;

class OptionVIew final : public Behaviour {
    DESCRIBED(OptionVIew)

    void Init();
    void CloseFun();
    void EnterUserInfo();
    void EnterLangeugaeView();
    void EnterPicView();
    void OpenYinSi();
    void BindFun(); // the guest becomes a user with an account
    void AskLogout();
    void Stay();
    void LogoutFun();
    void Click(); // often enough, and the frame rate shows

protected:
    void Created() override;

private:
    void OnChanged(const bool&, const Shared<MasterData>&) { Init(); }

    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Label> txt_name, txt_quality, txt_version;
    Ref<Node> tran_guest, Leaving;
    int clickcount = 0;
};
