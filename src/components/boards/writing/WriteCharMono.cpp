/*
 * Runs the input of the writing page: it takes the present text, checks the new one and hands it
 * back. SetData has to come first, since it sets the callback that Issue calls and the text that
 * IsTouched compares with.
 */
#include "components/boards/writing/WriteCharMono.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Label.h"
#include "util/CustomUtils.h"

DESCRIBE(WriteCharMono, Behaviour, FIELDS(m_content_input),
         METHODS(ClearContent, Issue, OnClose, OnTyped))

void WriteCharMono::SetData(const std::string& text, float fontSize,
                            const Callback<std::string>& whoGetsIt) {
    callback = whoGetsIt;
    Open();
    auto label = m_content_input->ThisNode().FindDeep("Text")->Get<engine::Label>();
    auto style = label->Style();
    // Must come before the size is overwritten: going from 45 to 90 doubles the line height as
    // well.
    style.lineHeight *= fontSize / style.size;
    style.size = fontSize;
    label->SetStyle(style);
    m_content_input->SetText(text);
    m_content_input->SetWrong("");
    // Read back from the field, so a change the field itself makes to the text doesn't count as
    // the user's.
    before_ = m_content_input->Text();
}

void WriteCharMono::ClearContent() {
    m_content_input->SetText("");
    m_content_input->Activate();
}

void WriteCharMono::OnTyped() { m_content_input->SetWrong(""); }

void WriteCharMono::Issue() {
    // Once the page is closed, another press hands over nothing.
    if (!IsOpen())
        return;
    const std::string text = m_content_input->Text();
    // A text that the word filter would alter is refused as a whole; the page stays open with what
    // was written.
    if (CustomUtils::Sensitive_Word_Replace(text) != text)
        return m_content_input->SetWrong(Translated("这些话不能给大家看，请换个说法"));
    callback(text);
    Close();
}

bool WriteCharMono::IsTouched() const { return m_content_input->Text() != before_; }
