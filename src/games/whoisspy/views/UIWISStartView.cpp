#include "games/whoisspy/views/UIWISStartView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"

DESCRIBE(UIWISStartView, UIWISPanel, FIELDS(Hint, Word, CountDown, Ring))

void UIWISStartView::Show(const std::string& word, int seconds) {
    Appear();
    ShowTranslated(Hint, word.empty() ? "游戏开始" : "你的词");
    ShowTranslated(Word, word.empty() ? "这一局你旁观" : word);
    left_ = std::max(seconds, 1);
    ShowSeconds();
    Ring->RunOut(float(left_));
    step_.Start(float(left_), {this, &UIWISStartView::Hide}, {this, [this] {
                                                                  --left_;
                                                                  ShowSeconds();
                                                              }});
}

void UIWISStartView::ShowSeconds() { CountDown->SetText(ToText(std::max(left_, 1))); }
