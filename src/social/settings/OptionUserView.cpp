/*
 * Shows the account's profile and turns each edit into a single-field change. Account() gives the
 * record that Init copies into the labels and toggles, while Change hands one key, one field and
 * the new text to ProfileChange. FirstRun has to come first, since it connects toggles and pickers
 * to Change and subscribes to the message that runs Init again. The birthday, country and city are
 * edited in nodes that are switched on over the page and off again once answered; the name, the
 * interests and the picture go to views of their own, opened by message.
 */
#include "social/settings/OptionUserView.h"

#include "account/ProfileChange.h"
#include "account/pickers/TimePicker.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "proto/records/MasterData.h"
#include "social/voicecard/VoiceCard.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(OptionUserView, Behaviour,
         FIELDS(txt_nickName, txt_birth, txt_location, txt_city, Woman, Man, timePicker,
                LocationPicker, Voice, Town, inputCity),
         METHODS(BackFun, ChoosePicture, ChangeNameViewOpen, ChooseBirthViewOpen, changeLocation,
                 ChangeCity, SetCity, KeepCity, ChooseInterests))

static Shared<MainAccountData::UserBase> Account() {
    auto account = MainAccountData::Instance();
    return account ? account->userBase : nullptr;
}

using User = ProfileChange::User;

// The member pointer says which field of User goes with the key, so both must name the same one.
// Only the failure is handled here, with a toast that asks the user to try again.
static void Change(const std::string& key, Text User::* value, const std::string& to) {
    ProfileChange::Make(key, value, to, {}, [](const Json&) { Toast("保存失败，请再试一次"); });
}

void OptionUserView::FirstRun() {
    // Without an account nothing below is connected, and Init, which reads the account unchecked,
    // isn't reached.
    if (!Account())
        return;
    // Choosing one sex may also switch the other toggle off, so only the toggle that goes on sends
    // a change.
    Woman->changed.Add({this, [](bool on) {
                            if (on)
                                Change("gender", &User::gender, ToText(int(Gender::Woman)));
                        }});
    Man->changed.Add({this, [](bool on) {
                          if (on)
                              Change("gender", &User::gender, ToText(int(Gender::Man)));
                      }});
    timePicker->SetAction({this, [this](const std::string& date) {
                               timePicker->ThisNode().SetActive(false);
                               Change("birth", &User::birth, date);
                           }});
    LocationPicker->ConfirmAction = {this, [this](const std::string&) {
                                         LocationPicker->ThisNode().SetActive(false);
                                         // The country comes from GetLocation, not from the text
                                         // that the confirmation passes along.
                                         Change("country", &User::country,
                                                LocationPicker->GetLocation());
                                     }};
    // Both pickers close themselves on cancel, and nothing is sent.
    for (const auto& picker : {timePicker, LocationPicker})
        picker->CancelAction = {picker, [picker] { picker->ThisNode().SetActive(false); }};
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &OptionUserView::OnChanged});
    Voice->Show(OwnId(), VoiceCard::Own());
    Init();
}

// Runs at the start and again on each avatar message, so it must be repeatable. The toggle is set
// silently, as showing the account must not look like a choice and send the gender back. A gender
// other than Man shows as Woman.
void OptionUserView::Init() {
    auto user = Account();
    txt_nickName->SetText(engine::PeersText(user->nickname));
    txt_birth->SetText(user->birth);
    txt_location->SetText(user->country);
    txt_city->SetText(engine::PeersText(user->city));
    (engine::ToInt(user->gender) == Gender::Man ? Man : Woman)->SetOnSilently(true);
}

void OptionUserView::ChangeNameViewOpen() {
    SendMessage(GameCustomEvent::OPEN_ChangeName_VIEW, Any());
}

void OptionUserView::ChooseBirthViewOpen() {
    timePicker->ThisNode().SetActive(true);
    timePicker->SetDate(Account()->birth);
}

void OptionUserView::changeLocation() {
    LocationPicker->ThisNode().SetActive(true);
    LocationPicker->SetLocation(Account()->country);
}

void OptionUserView::ChangeCity() {
    inputCity->SetText(ProfileChange::Draft("city", &User::city));
    Town->SetActive(true);
}
void OptionUserView::SetCity() {
    // Hides the question first; the text is still read from the input afterwards, and spaces
    // around it are trimmed, so " Rome " is sent as "Rome".
    KeepCity();
    Change("city", &User::city, std::string(engine::Trim(inputCity->Text())));
}
void OptionUserView::KeepCity() { Town->SetActive(false); }

void OptionUserView::ChooseInterests() { SendMessage(GameCustomEvent::OPEN_INTEREST_VIEW, Any()); }

// This page stays below it.
void OptionUserView::ChoosePicture() {
    SendMessage(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW, Any());
}

void OptionUserView::BackFun() {
    // A copy, because the member goes with the page once the close message is handled.
    Callback<> back = backAct; // this page is gone then
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_User_VIEW);
    if (back)
        back();
    else
        SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
}
