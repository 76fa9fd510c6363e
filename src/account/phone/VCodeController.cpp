/*
 * Shows the text of one input field as a row of cells and signs in when the row is full. Every
 * change goes through OnInputValueChanged, which stores the text, clears the error, redraws the
 * cells and, at full length, sends StartLogin.
 */
#include "account/phone/VCodeController.h"

#include "account/LoginInController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"

DESCRIBE(VCodeItemController, Behaviour, FIELDS(Curse, Wrong, Val))
DESCRIBE(VCodeController, Behaviour, FIELDS(InputField, Message, ItemList))

void VCodeItemController::SetSelect(bool isSelected) { Curse->SetActive(isSelected); }
void VCodeItemController::SetNumber(const std::string& number) { Val->SetText(number); }
void VCodeItemController::SetWrong(bool isWrong) { Wrong->SetActive(isWrong); }

void VCodeController::Created() {
    InputField->changed.Add({this, &VCodeController::OnInputValueChanged});
    // Draws the empty state once, with the caret in the first cell.
    OnInputValueChanged("");
}

void VCodeController::Init() {
    InputField->SetText("");
    SetWrong(""); // it was about the last code
    InputField->Activate();
}

void VCodeController::SetWrong(const std::string& message) {
    ShowTranslated(Message, message);
    Message->ThisNode().SetActive(!message.empty());
    for (const auto& item : ItemList)
        item->SetWrong(!message.empty());
}

void VCodeController::OnInputValueChanged(const std::string& text) {
    // Stored before StartLogin goes out, because the event's data doesn't hold the code and
    // GetCode must already return it.
    temp = text;
    SetWrong("");
    for (std::size_t i = 0; i < ItemList.size(); ++i) {
        ItemList[i]->SetSelect(i == text.size());
        // With "12" typed, cells 0 and 1 show digits and cell 2 gets the caret. The min keeps
        // substr from throwing for cells past the end.
        ItemList[i]->SetNumber(text.substr(std::min(i, text.size()), 1));
    }
    if (text.size() != ItemList.size())
        return;
    GameTool::SetString("Login_Read_PhoneNumber", *LoginInController::Login_Read_PhoneNumber);
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::PhoneAndCode;
    SendMessage(GameCustomEvent::StartLogin, data);
}
