/*
 * Fills the result panel from the song's scores and the grade counts, then shows it for nine
 * seconds. The button and the end of the countdown both lead to Exit, which can also run when the
 * panel is already closed.
 */
#include "games/singing/picker/MusicProSettlementUI.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MusicProSettlementUI, Behaviour,
         FIELDS(HeadIcon, TxtName, pfIcon, AllSorce, perfectText, greatText, goodText, missText,
                timeTxt),
         METHODS(Exit))

const char* MusicProSettlementUI::AvaScore(int average) {
    // 41 to 70 gives B, 71 to 85 gives A and 86 to 100 gives S. An average out of range falls to C
    // with the low ones.
    if (average <= 40 || average > 100)
        return "C";
    return average > 85 ? "S" : average > 70 ? "A" : "B";
}

void MusicProSettlementUI::Enter(const Scores& scores, const GradeSystemUi& grades) {
    // Stops a countdown that may still run, which would otherwise close the new results too early.
    Exit(); // of the song before
    const auto& user = *MainAccountData::Instance()->userBase;
    PictureLoader::ShowHead(HeadIcon, user.avatar);
    TxtName->SetText(engine::PeersText(user.nickname));
    AllSorce->SetText(ToText(scores.all));
    pfIcon->SetText(AvaScore(scores.average));
    // The counts are read here and not kept, so Enter has to be called before the grades are
    // cleared by their own Exit.
    const auto& counts = grades.Counts();
    perfectText->SetText(ToText(counts[GradeSystemUi::Perfect]));
    greatText->SetText(ToText(counts[GradeSystemUi::Great]));
    goodText->SetText(ToText(counts[GradeSystemUi::Good]));
    missText->SetText(ToText(counts[GradeSystemUi::Miss]));
    ThisNode().SetActive(true);
    constexpr int seconds = 9;
    timer_.CountDown(seconds, {this, &MusicProSettlementUI::ShowLeft},
                     {this, &MusicProSettlementUI::Exit});
}

void MusicProSettlementUI::ShowLeft(const int& seconds) {
    timeTxt->SetText(Format(Translated("确定 ({0}s)"), seconds));
}

void MusicProSettlementUI::Exit() {
    timer_.Close();
    ThisNode().SetActive(false);
}
