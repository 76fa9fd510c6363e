// UIChannelLogin: signs in through the publisher's SDK, with a stored token or as a guest, and has
// the screen's buttons and privacy tick.
#pragma once

#include "core/Singleton.h"

class ChannelLoginView;

class UIChannelLogin final : public Singleton<UIChannelLogin> {
    DESCRIBED(UIChannelLogin)

    // Preference with the answer to the privacy agreement: "1" accepted, "0" not.
    static constexpr const char* YinSiKey = "QUIB_YINSI";

    void OnShow(const Ref<ChannelLoginView>& view);
    void OnHide() {}

    void Btn_YouKeBtn();
    void Btn_GoogleBtn();
    void Btn_FacebookBtn();
    void Btn_YinSiBtn();
    void Btn_YinSiShowBtn();

    bool YinSiSelectJupde(); // whether the agreement is accepted; tells the user when not
    void SetYiSiShow();

    void newLogin(const Ref<ChannelLoginView>& view);
    void LoginFun();

private:
    void StorePrivacy(bool accepted);

    Ref<Node> mYinSiSelect; // the tick
    std::string mYinSiKey;
    int mLoginType = 3;
    bool mIsLoadClick = false;
};
