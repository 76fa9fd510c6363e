/*
 * Carries the user's profile, head picture and saved looks to and from the server, and reports
 * through callbacks. A head picture goes through Wear, whether it is already on the server or
 * uploaded first, and the account changes only after the server has agreed. SetHead and
 * UpdataUserHead share the counter heads, which decides whether a finished upload may still be put
 * on. Requests about looks turn the replies into records, and those that change something also
 * show a toast.
 */
#include "social/settings/SystemProxy.h"

#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "core/events/MessageTypes.h"
#include "core/util/LastChosen.h"
#include "engine/web/WebForm.h"
#include "net/http/Pages.h"
#include "proto/records/UpLoad_Info.h"
#include "room/PlayerSync.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "util/GameTool.h"

DESCRIBE(GETMouldData, Record, FIELDS(mould_id, mould_gender, mould_icon, mould_status, mould_name))
DESCRIBE(SystemProxy, brask::uikit::BaseProxy)

using SharedCall::Ask;
using SharedCall::Read;

Ref<SystemProxy> SystemProxy::Get() {
    return brask::uikit::Emvc::Inst()
        ->ProxyMgr()
        ->GetProxy(EnumgGameProxy::SystemProxy)
        .As<SystemProxy>();
}

// -- The profile ---------------------------------------------------------------------------------------------------

static std::string HeadsFolder() { return MainAccountData::Instance()->cdn_url + "/avatar"; }

void SystemProxy::UpdateUserInfo(const Callback<bool>& done) {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto kept = [done](const Json&) {
        Watcher::Dispatch(UpdataUSerName,
                          std::string(MainAccountData::Instance()->userBase->nickname));
        done(true);
    };
    Ask(
        PROTOCOLS::userInfoSet,
        {{"nickname", user.nickname},
         {"age", user.age},
         {"city", user.city},
         {"avatar", engine::Replace(user.avatar, HeadsFolder(), "")}},
        Callback<Json>(kept), [done](const Json&) { done(false); }, Asking::Quiet);
}

static PerWorld<LastChosen> heads;

// Changes only the head picture: the user's name may just have been changed on another phone.
static void Wear(const std::string& name, const Callback<bool>& done) {
    // Only the server's consent leads here, so a refusal leaves the old picture in place. The
    // account is changed before the message goes out, because its listeners, such as the settings
    // page, read the avatar from there.
    auto kept = [=](const Json&) {
        MainAccountData::Instance()->userBase->avatar = HeadsFolder() + "/" + name;
        PlayerSync::ChangeUserBase("", "");
        Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
        done(true);
    };
    // The server gets "/" and the name, while the account keeps the full address with HeadsFolder
    // in front.
    Ask(
        PROTOCOLS::userInfoSet, {{"avatar", "/" + name}}, Callback<Json>(kept),
        [done](const Json&) { done(false); }, Asking::Quiet);
}

void SystemProxy::SetHead(const std::string& name, const Callback<bool>& done) {
    // Nothing has to be uploaded, so the number is chosen and taken at once.
    heads->Takes(heads->Choose());
    Wear(name, done);
}

void SystemProxy::UpdataUserHead(const std::string& image, const Callback<bool>& done) {
    // The number is drawn when the upload begins, not when it ends, so the order of the user's
    // choices counts and not the speed of the uploads.
    auto take = [done, number = heads->Choose()](const Shared<UpLoad_Info>& sent) {
        // An upload whose number isn't taken ends here: the profile isn't changed and `done` isn't
        // called.
        if (heads->Takes(number))
            Wear(sent->image, done);
    };
    Callback<Json> refused = [done](const Json&) { done(false); };
    // Two time values joined as text, one from the server and one from the phone, make the file
    // name.
    std::string name =
        ToText(MainAccountData::Instance()->ServerTime()) + ToText(GameTool::GetTimeStamp());
    engine::WebForm photo;
    photo.Add("token", MainAccountData::Instance()->token)
        .AddFile("image", image, name + ".png", "image/png");
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadAvatar, photo,
        Read("upload_info", Callback<Shared<UpLoad_Info>>(take)).Or(refused), refused,
        Asking::Quiet);
}

// -- Saved looks ---------------------------------------------------------------------------------------------------

static Callback<Json> Say(const char* result, const Callback<bool>& done, bool hasWorked) {
    // Builds the handler for one outcome: toast first, then `done` with the result fixed
    // beforehand. The reply itself is ignored.
    return Callback<Json>([=](const Json&) {
        Toast(result);
        done(hasWorked);
    });
}

void SystemProxy::MouldDelete(const std::string& mould_id, const Callback<bool>& done) {
    Ask(PROTOCOLS::mouldDelete, {{"mould_id", mould_id}}, Say("移出成功", done, true),
        Say("移出失败", done, false));
}
void SystemProxy::UpdataUserMould(const GETMouldData& card, const Callback<bool>& done) {
    VantaClient::WebRequestUtility::UserMouldUse(
        card.mould_id, engine::ToInt(card.mould_gender),
        [worn = Say("应用成功", done, true)] { worn(Json()); }, Say("应用失败", done, false));
}

void SystemProxy::UserMouldList(const Callback<List<Shared<GETMouldData>>>& done,
                                const Callback<>& refused) {
    auto sort = [done](List<Shared<GETMouldData>> looks) {
        // Takes the first look with status "1" to the front: A, B, C with B worn becomes B, A, C.
        // If none is worn, the order stays.
        if (auto worn = std::ranges::find(looks, "1", &GETMouldData::mould_status);
            worn != looks.end())
            std::rotate(looks.begin(), worn, worn + 1);
        done(looks);
    };
    Ask(PROTOCOLS::mouldUser, {}, Read("mould_list", Callback<List<Shared<GETMouldData>>>(sort)),
        [refused](const Json&) { refused(); });
}

void SystemProxy::GetAppointImage(const std::string& mould_id, const Callback<Text>& done) {
    auto take = [=](const Shared<MainAccountData::_UserMould>& look) {
        // The clothes' data has to be known to ElementModule before `done` runs, as the caller
        // puts the look on the stage straight away.
        VantaClient::ElementModule::Instance()->AddClothes(look->element_data);
        done(look->mould_wear);
    };
    Ask(PROTOCOLS::mouldData, {{"mould_id", mould_id}},
        Read("mould_data", Callback<Shared<MainAccountData::_UserMould>>(this, take)),
        [done](const Json&) { done({}); });
}

void SystemProxy::GetAlbumList(const Callback<List<std::string>>& done) {
    auto take = [done](const Json& album) {
        auto pictures = List<std::string>::Empty();
        for (const Json& picture : album.Items())
            pictures.push_back(picture["album_url"].AsText());
        done(pictures);
    };
    Pages::ReadAll({PROTOCOLS::albumalbumList, {{"type", 1}, {"page", 1}}, "album.list"},
                   Callback<Json>(take));
}
