// SystemProxy: asks the server for what belongs to the user: the profile, the head picture, saved looks and the album.
// Not in use yet: UpdateUserInfo, GetAlbumList.
#pragma once

#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "ui/mvc/BaseProxy.h"

// A look that the user has saved.
class GETMouldData final : public Record {
    DESCRIBED(GETMouldData)

    Text mould_id;
    Text mould_gender; // see Gender.h
    Text mould_icon;
    Text mould_status; // "1": worn now
    Text mould_name;
};

class SystemProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(SystemProxy)

    static constexpr Event<std::string> UpdataUSerName{
        "UpdataUSerName"}; // on Watcher: the nickname

    static Ref<SystemProxy> Get();

    // Sends the account's profile as it is now. `done` hears whether the server has taken it.
    static void UpdateUserInfo(const Callback<bool>& done = {});
    // The user's head picture: one that the server has, or the bytes of a new one. Everybody sees it as soon as
    // `done` hears that the server has taken it; until then it is the old one.
    static void SetHead(const std::string& name, const Callback<bool>& done);
    static void UpdataUserHead(const std::string& image, const Callback<bool>& done);

    // With a toast that says whether it worked.
    void MouldDelete(const std::string& mould_id, const Callback<bool>& done);
    void UpdataUserMould(const GETMouldData& card, const Callback<bool>& done); // wears it
    static void UserMouldList(
        const Callback<List<Shared<GETMouldData>>>& done, // the worn one first
        const Callback<>& refused = {});
    void GetAppointImage(const std::string& mould_id, const Callback<Text>& done); // what it wears
    void GetAlbumList(const Callback<List<std::string>>& done); // the addresses of its pictures
};
