// FriendsHomePageDataModel: whose page is open, and what is known of them; FriendsHomePageController has it. Lists ask
// for themselves, page by page.
#pragma once

#include "core/events/Watcher.h"
#include "net/http/WebManager.h"
#include "proto/records/JsonUserInfoData.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class FriendsHomePageDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(FriendsHomePageDataModel)

    void SetUserId(const std::string& id) { // nothing is known of them yet
        mUserId = id;
        mJsonUserInfoData = nullptr;
    }

    std::string mUserId; // "" while none is open
    Shared<JsonUserInfoData> mJsonUserInfoData;
};

class FriendsHomePageProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(FriendsHomePageProxy)

    static void GetUserInfo(const std::string& uid, const Callback<Shared<JsonUserInfoData>>& done,
                            const Callback<>& refused, Asking how = Asking::Quiet);
    // Who somebody is by now: their id, name and picture, whenever a page or a card has asked.
    static constexpr Event<std::string, std::string, std::string> Told{"UserTold"};
    // The user likes them, or no longer; whoever shows that hears it.
    static constexpr Event<std::string, bool> Starred{"UserStarred"};
    static void SetStar(const std::string& uid, bool isLiked, const Callback<>& done,
                        const Callback<>& refused);
    // Whoever shows them hears MessageTypes::BlockThisUser or UnBlockThisUser then.
    static void SetBlocked(const std::string& uid, bool isBlocked,
                           const Callback<>& answered = {}); // also when refused
};
