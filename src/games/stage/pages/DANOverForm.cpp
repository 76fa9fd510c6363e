/*
 * Builds the final ranking anew whenever the page is shown: the scores of the match, sorted by
 * rank, become one row each. On the way it notes the user's own rank, from which Praise picks the
 * title. Both buttons hand over to DANGameMain.
 */
#include "games/stage/pages/DANOverForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/stage/DANGameMain.h"
#include "proto/records/RoomData.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(DANOverForm, MoxForm, FIELDS(List, Row, Title), METHODS(OnGameQuit, OnGameAgain))

using DANGame::DANGameMain;

static std::string Praise(unsigned rank) {
    // 0 means that no score of the user was found, so the title only says that the match is over.
    // From 4 on the text has a {0}, which ShowForm fills with the rank.
    switch (rank) {
    case 0: return "比赛结束";
    case 1: return "第一名！";
    case 2: return "第二名！";
    case 3: return "第三名！";
    default: return "第{0}名";
    }
}

void DANOverForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetWidthOrHeight(1, 1, 1);
    // Rows of an earlier showing go first. They must be gone at once, as the loop ends only when
    // the count of children has fallen to 0.
    while (List->ChildCount() > 0)
        DestroyNow(List->Child(0));
    auto match = DANGameMain::Instance();
    if (!match)
        return;
    auto scores = match->scores();
    std::ranges::sort(scores, {}, [](const auto& score) { return score->Rank; });
    unsigned own = 0;
    for (const auto& score : scores) {
        const bool isOwn = PlayerNames::IsOwn(score->UserID);
        if (isOwn)
            own = score->Rank;
        auto row = Row->Copy(List);
        row->SetActive(true);
        row->Find("Own")->SetActive(isOwn);
        row->Find("Rank")->Get<engine::Label>()->SetText(ToText(score->Rank));
        row->Find("Name")->Get<engine::Label>()->SetText(PlayerNames::NameOf(score->UserID));
        row->Find("Points")->Get<engine::Label>()->SetText(ToText(score->Score));
        PlayerNames::ShowHead(*row, score->UserID);
    }
    Title->SetText(Translated(Praise(own), {ToText(own)}));
}

void DANOverForm::OnGameQuit() {
    if (auto match = DANGameMain::Instance())
        match->GameQuit();
}

void DANOverForm::OnGameAgain() {
    if (auto match = DANGameMain::Instance())
        match->PlayAgain();
}
