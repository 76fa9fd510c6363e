#include "social/settings/OptionUserView.h"

#include "account/pickers/TimePicker.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "social/homepage/RoleAvatar.h"
#include "social/settings/SystemProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(OptionUserView, Behaviour,
         FIELDS(rawImage_icon, txt_nickName, txt_birth, txt_location, Woman, Man, obj_pic_item,
                timePicker, LocationPicker),
         METHODS(BackFun, ChangeNameViewOpen, ChooseBirthViewOpen, changeLocation))

static Shared<MainAccountData::UserBase> Account() {
    auto account = MainAccountData::Instance();
    return account ? account->userBase : nullptr;
}

void OptionUserView::FirstRun() {
    if (!Account())
        return;
    Woman->changed.Add({this, [this](bool on) {
                            if (on)
                                Change("gender", &User::gender, ToText(int(Gender::Woman)));
                        }});
    Man->changed.Add({this, [this](bool on) {
                          if (on)
                              Change("gender", &User::gender, ToText(int(Gender::Man)));
                      }});
    timePicker->SetAction({this, [this](const std::string& date) {
                               timePicker->ThisNode().SetActive(false);
                               Change("birth", &User::birth, date);
                           }});
    LocationPicker->ConfirmAction = {this, [this](const std::string&) {
                                         LocationPicker->ThisNode().SetActive(false);
                                         Change("country", &User::country,
                                                LocationPicker->GetLocation());
                                     }};
    for (const auto& picker : {timePicker, LocationPicker})
        picker->CancelAction = {picker, [picker] { picker->ThisNode().SetActive(false); }};
    Watcher::On(MessageTypes::UpdateUserNickName, {this, &OptionUserView::OnRenamed});
    kept_ = engine::Clone(Account());
    CreateHeads();
    Init();
}

void OptionUserView::Destroyed() {
    Watcher::Off(MessageTypes::UpdateUserNickName, {this, &OptionUserView::OnRenamed});
}

void OptionUserView::Init() {
    auto user = Account();
    PictureLoader::ShowHead(rawImage_icon, user->avatar);
    txt_nickName->SetText(engine::PeersText(user->nickname));
    txt_birth->SetText(user->birth);
    txt_location->SetText(user->country);
    (engine::ToInt(user->gender) == Gender::Man ? Man : Woman)->SetOnSilently(true);
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr); // on other pages
}

// The server may write a value in its own way, and answers to two changes may cross.
void OptionUserView::Change(const std::string& key, Text User::* value, const std::string& to) {
    auto user = Account();
    (*user).*value = to;
    Init();
    auto set = [=, page = Ref(this)](const std::string& kept) {
        if ((*user).*value != to)
            return; // it was changed again
        (*user).*value = kept;
        if (page)
            page->Init();
    };
    auto saved = [=, kept = kept_](const Json& reply) {
        const Json& now = reply["user_info"];
        (*kept).*value = now[key].AsText(to);
        if (now.Has("age"))
            user->age = now["age"].AsText();
        set((*kept).*value);
    };
    auto refused = [=, kept = kept_](const Json&) { set((*kept).*value); };
    SharedCall::Ask(PROTOCOLS::userInfoSet, {{key, to}}, Callback<Json>(saved), refused,
                    Asking::Quiet);
}

void OptionUserView::ChangeNameViewOpen() {
    SendMessage(GameCustomEvent::OPEN_ChangeName_VIEW, Any());
}

void OptionUserView::ChooseBirthViewOpen() {
    timePicker->ThisNode().SetActive(true);
    timePicker->SetDate(Account()->birth);
}

void OptionUserView::changeLocation() { LocationPicker->ThisNode().SetActive(true); }

// -- The picture ---------------------------------------------------------------------------------------------------

void OptionUserView::CreateHeads() {
    for (const auto& [id, head] : CfgManager::Instance().dic_vantor_avater_sys) {
        auto item = obj_pic_item->Copy(obj_pic_item->Parent());
        item->SetActive(true);
        PictureLoader::Show(item->Get<engine::Picture>(), head->avatar_url, DownType::Texture);
        item->Get<engine::Button>()->clicked.Add(
            {this, [this, name = std::string(head->avatar_url)] {
                 ChooseHead(MainAccountData::Instance()->cdn_url + "/avatar/" + name);
             }});
    }
}

void OptionUserView::ChooseHead(const std::string& address) {
    auto user = Account();
    user->avatar = address;
    Init();
    SystemProxy::Get()->UpdateUserInfo([=, kept = kept_, page = Ref(this)](bool worked) {
        if (worked)
            kept->avatar = address;
        else if (user->avatar == address) // else it was changed again
            user->avatar = kept->avatar;
        if (page)
            page->Init();
    });
}

void OptionUserView::BackFun() {
    Callback<> back = backAct; // this page is gone then
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_User_VIEW);
    if (back)
        back();
    else
        SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
}
