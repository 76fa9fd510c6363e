/*
 * Fills the page around the user's avatar and sends its buttons on their way. ShowForm starts
 * afresh, while ShowAgain leaves the inner pages as they were; both show the avatar and ask for
 * the user's record, which arrives in OnUser. News of a follow or a fan asks for that record
 * again. Other pages are opened by messages, but the list of people opens inside this one.
 */
#include "social/centre/works/PersonCenterForm.h"

#include "avatar/stage/AvatarStage.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomeTab.h"
#include "social/centre/works/PulledPanel.h"
#include "social/centre/works/showroleview.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/compact/FanAndFollowView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(PersonCenterForm, MoxForm,
         FIELDS(Stage, inforpan, mshowview, iconitem, nametext, guanzhutext, genshitext, guideslide,
                settingpan, preshowsceneview, deleteview, People),
         METHODS(OpenSetting, OpenPhoto, HomeClick, OnClickModel, SetGuanZhu, SetFenShi,
                 ClosePeople))

void PersonCenterForm::OnAwake() {
    for (const auto& page :
         {preshowsceneview, deleteview}) { // their behaviours begin when they are first switched on
        // On and straight off again: this begins them now, and they stay hidden until they are
        // wanted.
        page->SetActive(true);
        page->SetActive(false);
    }
    Stage->tapped = {this, &PersonCenterForm::OnClickModel};
    // PulledPanel calls this when it has been pulled all the way down and is back in its place. A
    // pull thus leads to the same page as a tap on the avatar.
    inforpan->left = {this, [this] {
                          guideslide->SetActive(false); // who has pulled once needs no hint
                          OnClickModel();
                      }};
}
void PersonCenterForm::Listen(bool on) {
    // One list serves for both beginning and ending to listen, depending on `on`, so a message
    // added here is also let go.
    Hearing change(this, on);
    change(MessageTypes::friendFollow, &PersonCenterForm::OnFollowed);
    change(MakingFriendProxy::NewFan, &PersonCenterForm::OnFan);
}

// All is asked for anew each time. The view has turned the screen already.
void PersonCenterForm::ShowForm(const Any&) {
    ShowAgain();
    // Closes what the last visit left open. This can't move into ShowAgain, which also runs when a
    // page on top goes away and must not disturb what lies beneath.
    for (const auto& page : {preshowsceneview, deleteview, settingpan})
        page->SetActive(false);
    mshowview->InitMenu();
}
void PersonCenterForm::ShowAgain() {
    OpenForm();
    Stage->ShowOwn();
    GetUserInfo();
}
void PersonCenterForm::CloseForm() {
    HideForm();
    Stage->Clear();
}

void PersonCenterForm::ClosePhoto() { Stage->ShowStyle(); }

// -- Who it is -----------------------------------------------------------------------------------------------------

void PersonCenterForm::GetUserInfo() { own_.Ask(OwnId()); }

void PersonCenterForm::OnUser(const Shared<JsonUserInfoData>& user) {
    nametext->SetText(engine::PeersText(user->nickname));
    PictureLoader::ShowHead(iconitem, user->avatar);
    // Both counts are shown as the record has them and never counted up here; that is why each
    // follow or new fan leads to another GetUserInfo.
    guanzhutext->SetText(ToText(user->follow_num));
    genshitext->SetText(ToText(user->fans_num));
}

void PersonCenterForm::ShowPeople(bool areFans) {
    // The panel holds People, so it is switched on before People is told which of the two lists to
    // show.
    settingpan->SetActive(true);
    People->SetBtn(areFans, OwnId());
}
void PersonCenterForm::SetGuanZhu() { ShowPeople(false); }
void PersonCenterForm::SetFenShi() { ShowPeople(true); }
void PersonCenterForm::ClosePeople() { settingpan->SetActive(false); }

// -- Where its buttons lead ----------------------------------------------------------------------------------------

void PersonCenterForm::OpenSetting() { SendMessage(GameCustomEvent::SystemSetingView); }
void PersonCenterForm::OpenPhoto() { SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW); }

void PersonCenterForm::HomeClick() {
    // The order matters: the tab `my` has to be the last one asked for, after `def` has put this
    // page away.
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def); // which closes this one
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
}

void PersonCenterForm::OnClickModel() { SendMessage(GameCustomEvent::OPEN_CUSTOMROLE_VIEW); }
