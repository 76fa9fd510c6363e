// UIHomePageItemBase: a section of somebody's page that may have nothing to show, and then is left out. Lists, which say
// themselves that they are empty, need none.
#pragma once

#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"

class UIHomePageItemBase : public Behaviour {
public:
    DESCRIBED(UIHomePageItemBase)

    // Fills itself while its node is off, and says whether it shows.
    virtual void OnShow(const Ref<UIFriendsHomePage_ShowList>&, const Callback<bool>& showOkCall) {
        showOkCall(true);
    }
    // Something about the person has changed.
    virtual void ShowPerson(const JsonUserInfoData&) {}
};
