/*
 * Shows the word and a countdown, and hides itself when the time is up. An empty word brings the
 * texts for somebody who only watches.
 */
#include "games/whoisspy/views/UIWISStartView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"

DESCRIBE(UIWISStartView, UIWISPanel, FIELDS(Hint, Word, CountDown, Ring))

void UIWISStartView::Show(const std::string& word, int seconds) {
    Appear();
    ShowTranslated(Hint, word.empty() ? "游戏开始" : "你的词");
    ShowTranslated(Word, word.empty() ? "这一局你旁观" : word);
    // 0 or less becomes one second, and ShowSeconds never shows less than 1.
    const int left = std::max(seconds, 1);
    Ring->RunOut(float(left));
    step_.CountDown(left, {this, &UIWISStartView::ShowSeconds}, {this, &UIWISStartView::Hide});
}

void UIWISStartView::ShowSeconds(int left) { CountDown->SetText(ToText(std::max(left, 1))); }
