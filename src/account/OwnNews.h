// OwnNews: what the user has changed about themselves on another phone. Nobody tells of it, so it is learned from what the
// server says of them. What has changed here since it was asked is newer.
//
//   auto take = [news = OwnNews()](const auto& user) { news.Learn(*user); }; // made as the question goes out
//   OwnNews::Ask();                                                          // after a time without a link
#pragma once

#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"

class JsonUserInfo_Mould;
class JsonUserInfoData;

class OwnNews {
public:
    OwnNews();
    void Learn(const JsonUserInfoData& told) const;
    static void Ask();

    // For who shows or keeps it: after a time without a link it may be old; the account has another name, say; and the id of
    // the look that they wear, with the look.
    static constexpr Event<> Outdated{"OwnNews.Outdated"}, Changed{"OwnNews.Changed"};
    static constexpr Event<std::string, Shared<JsonUserInfo_Mould>> Dressed{"OwnNews.Dressed"};
    // What they like was chosen here, and the server has it.
    static constexpr Event<std::string> Interested{"OwnNews.Interested"};

private:
    void LearnProfile(const JsonUserInfoData& told) const;
    void LearnLook(const JsonUserInfoData& told) const;
    void LearnPresents(const Json& told) const; // whether they have today's

    Shared<MainAccountData::UserBase> user_;
    std::string interests_, look_;
    bool isSettled_; // no change of theirs was on its way
};
