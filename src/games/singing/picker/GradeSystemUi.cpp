/*
 * Turns the score of each sung line into a grade, counts it and shows the word for it for 0.8
 * seconds. Follow has to come first, as Enter and Exit switch the scoring of the followed words on
 * and off.
 */
#include "games/singing/picker/GradeSystemUi.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/singing/ReadKRCFile.h"
#include "util/ConstantUtils.h"

DESCRIBE(GradeSystemUi, Behaviour, FIELDS(Word, Times))

void GradeSystemUi::Follow(const Ref<ReadKRCFile>& words) {
    readKRCFile = words;
    words->callBackScore.Add({this, &GradeSystemUi::GetScore});
}

void GradeSystemUi::Enter() {
    Exit();
    readKRCFile->PushScore = true;
}

void GradeSystemUi::Exit() {
    readKRCFile->PushScore = false;
    sorceTotal.clear();
    counts_ = {};
    streak_ = 0;
    Hide();
}

static GradeSystemUi::Grade GradeOf(int score) {
    // Scores above 100 count as a miss too, so only 30 to 100 earn a word.
    if (score < 30 || score > 100)
        return GradeSystemUi::Miss;
    return score <= 50   ? GradeSystemUi::Good
           : score <= 80 ? GradeSystemUi::Great
                         : GradeSystemUi::Perfect;
}

void GradeSystemUi::GetScore(const int& score) {
    static constexpr const char* words[] = {"", "不错", "很棒", "完美"};
    constexpr float moment = 0.8f;
    sorceTotal.push_back(score);
    const Grade grade = GradeOf(score);
    ++counts_[grade];
    // Good, Good, Great gives 1, 2, 1. Exit leaves last_ alone, which does no harm: with streak_
    // at 0 the next grade gives 1 either way. Misses go through here as well and so end a streak.
    streak_ = grade == last_ ? streak_ + 1 : 1;
    last_ = grade;
    if (grade == Miss)
        return Hide();
    ShowTranslated(Word, words[grade]);
    Times->ThisNode().SetActive(streak_ > 1);
    Times->SetText("x" + ToText(streak_));
    ConstantUtils::SetCanvasGroup(this, false, 1, 0);
    shows_.Start(moment, {this, &GradeSystemUi::Hide});
}

void GradeSystemUi::Hide() {
    shows_.Close();
    ConstantUtils::SetCanvasGroup(this, false, 0, 0);
}
