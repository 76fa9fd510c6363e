#include "account/panels/UIChangeName.h"

#include "account/ProfileChange.h"
#include "account/panels/RandomName.h"
#include "engine/controls/InputField.h"
#include "room/PlayerSync.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(UIChangeName, Behaviour, FIELDS(minputField), METHODS(Sure, Cancel, Random))

void UIChangeName::Created() { minputField->changed.Add({this, &UIChangeName::OnInput}); }

void UIChangeName::OnShow() {
    changeName = ProfileChange::Draft("nickname", &ProfileChange::User::nickname); // unfiltered
    minputField->SetText(changeName);
}

std::string UIChangeName::Filter(const std::string& name) {
    std::u16string kept;
    int width = 0;
    for (char16_t letter : engine::ToUtf16(name)) {
        width += letter > 254 ? 2 : 1; // letters that are left out count, too
        if (width > 12)
            break;
        bool isChinese = letter > 0x4E00 && letter <= 0x9FA5;
        if (isChinese || (letter < 128 && std::isalnum(letter)))
            kept += letter;
    }
    return engine::FromUtf16(kept);
}

void UIChangeName::OnInput(const std::string& text) {
    if (text == changeName)
        return;
    changeName = Filter(text);
    minputField->SetText(changeName);
}

void UIChangeName::Random() { minputField->SetText(RandomName::GetRandomName()); }

void UIChangeName::Sure() {
    const std::string& name = minputField->Text();
    if (name.empty())
        return CustomUtils::BobAlter("请填入名字");
    // Tells the room the present name after a refusal, too: an earlier answer may have told it the refused one.
    auto tellRoom = [](const Json&) { PlayerSync::ChangeUserBase("", ""); };
    auto refused = [=](const Json& reply) {
        tellRoom(reply);
        if (!reply.IsNull())                         // null: no answer came, and the user knows
            CustomUtils::BobAlter("这个名字不能用"); // somebody else may have it
    };
    ProfileChange::Make("nickname", &ProfileChange::User::nickname, name, Callback<Json>(tellRoom),
                        refused);
    Close(true);
}

void UIChangeName::Cancel() { Close(false); }

void UIChangeName::Close(bool isConfirmed) {
    SendMessage(GameCustomEvent::CLOSE_ChangeName_VIEW, isConfirmed);
}
