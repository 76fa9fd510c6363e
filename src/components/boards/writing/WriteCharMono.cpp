#include "components/boards/writing/WriteCharMono.h"

#include "components/boards/BoardComponent.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(WriteCharMono, Behaviour, FIELDS(m_content_input),
         METHODS(ClearContent, Issue, OnClose, OnTyped))

void WriteCharMono::Enabled() {
    Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may still be on the joystick
    room_.HideButtons();
}
void WriteCharMono::Disabled() {
    room_.Show();
    HintBillboard::TakeBack({this, &WriteCharMono::OnAnswer});
}

void WriteCharMono::SetData(const std::string& text, float fontSize,
                            const Callback<std::string>& whoGetsIt) {
    callback = whoGetsIt;
    isOpen_ = true;
    auto label = m_content_input->ThisNode().FindDeep("Text")->Get<engine::Label>();
    auto style = label->Style();
    style.lineHeight *= fontSize / style.size;
    style.size = fontSize;
    label->SetStyle(style);
    m_content_input->SetText(text);
    m_content_input->SetWrong("");
    before_ = m_content_input->Text();
}

void WriteCharMono::ClearContent() {
    m_content_input->SetText("");
    m_content_input->Activate();
}

void WriteCharMono::OnTyped() { m_content_input->SetWrong(""); }

void WriteCharMono::Issue() {
    if (!isOpen_)
        return;
    const std::string text = m_content_input->Text();
    if (CustomUtils::Sensitive_Word_Replace(text) != text)
        return m_content_input->SetWrong(Translated("这些话不能给大家看，请换个说法"));
    callback(text);
    Close();
}

void WriteCharMono::OnClose() {
    if (!isOpen_)
        return;
    if (m_content_input->Text() == before_)
        return Close();
    HintBillboard::Show("提示", "不保留刚写的内容吗？", {this, &WriteCharMono::OnAnswer});
}
void WriteCharMono::OnAnswer(bool isSure) {
    if (isSure)
        Close();
}
void WriteCharMono::Ask(const Callback<>& agreed) {
    HintBillboard::TakeBack({this, &WriteCharMono::OnAnswer}); // who stays has answered that, too
    LeaveQuestion::Ask(agreed);
}
void WriteCharMono::Leave(const Callback<>& left) {
    Close();
    left();
}
Ref<Whereabouts> WriteCharMono::Touched() {
    auto page = BoardComponent::Newest<WriteCharMono>();
    return page && page->isOpen_ && page->m_content_input->Text() != page->before_ ? page : nullptr;
}
void WriteCharMono::Close() {
    isOpen_ = false;
    SendMessage(GameCustomEvent::WriteCharView_Close);
}
