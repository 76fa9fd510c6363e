/*
 * Gives a label its text and then fits the node to it. The text has to be set before the size is
 * read, since the preferred size is that of what the label holds at that moment.
 */
#include "chat/messages/TextSizeChange.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(TextSizeChange, Behaviour, FIELDS(text, textData))

void TextSizeChange::Created() {
    if (!textData.empty())
        SetData_Width(Translated(textData));
}

void TextSizeChange::SetData_Width(const std::string& data) {
    text->SetText(data);
    ThisNode().Rectangle().SetWidth(text->PreferredWidth());
}
void TextSizeChange::SetData_Height(const std::string& data) {
    text->SetText(data);
    ThisNode().Rectangle().SetHeight(text->PreferredHeight());
}
