/*
 * Copies the sample item once for each phrase in ShortCutWord, and on a tap only passes the phrase
 * to Chosen, so that sending it is up to whoever listens there.
 */
#include "social/messages/UIChatShortcuts.h"

#include "chat/panel/CommonChatSystemView.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"

DESCRIBE(UIChatShortcuts, Behaviour, FIELDS(ShortcutsItem))

void UIChatShortcuts::Created() {
    for (const std::string& phrase : CommonChatSystemView::ShortCutWord) {
        auto item = ShortcutsItem->CopyAs(phrase, ShortcutsItem->Parent());
        item->SetActive(true);
        item->GetBelow<engine::Label>(Inactive::Include)->SetText(phrase);
        item->Get<engine::Button>()->clicked.Add({this, [=, this] {
                                                      // Hidden before Chosen is called, so listeners find
                                                      // the list closed already.
                                                      ThisNode().SetActive(false);
                                                      Chosen(phrase);
                                                  }});
    }
}
