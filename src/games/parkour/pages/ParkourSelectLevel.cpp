/*
 * Fills a grid of levels page by page from the stage table and the user's own progress, and
 * shrinks the page into its opener on closing. Show keeps progress and opener, then ShowPage gives
 * each cell its number and its entry, or none for a level that isn't open. Pre and Next go through
 * ShowPage too, which holds the page in range. A tap on a cell goes straight to the running game.
 */
#include "games/parkour/pages/ParkourSelectLevel.h"

#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourUserStagesData.h"

#include <algorithm>

DESCRIBE(ParkourLevelButton, Behaviour, FIELDS(LevelNumber, Stars, Lock, Outline), METHODS(Choose))
DESCRIBE(ParkourSelectLevel, Behaviour, FIELDS(mBg, mContent, mBehind, mPre, mNext, mPage),
         METHODS(Pre, Next, Close))

// -- A level -----------------------------------------------------------------------------------------------------------

void ParkourLevelButton::Show(int stage, const Shared<ParkourUserStageData>& entry) {
    auto game = ParkourLevelGame::Running();
    stage_ = stage;
    LevelNumber->SetText(ToText(stage));
    Get<engine::Button>()->SetInteractable(bool(entry));
    Stars->SetActive(bool(entry));
    Lock->SetActive(!entry);
    Outline->SetActive(game && game->curStage == stage);
    // Each child of Stars is a slot whose first child is switched: with star = 2, slots 0 and 1
    // are on.
    for (int i = 0; i < Stars->ChildCount(); ++i)
        Stars->Child(i)->Child(0)->SetActive(entry && i < entry->star);
}

void ParkourLevelButton::Choose() {
    if (auto game = ParkourLevelGame::Running())
        game->SelectStage(stage_);
}

// -- All of them -------------------------------------------------------------------------------------------------------

static int LevelCount() { return int(CfgManager::Instance().dic_vantor_paoku_stage.size()); }

void ParkourSelectLevel::Show(const Shared<ParkourUserStagesData>& stages,
                              const Ref<Node>& opener) {
    data = stages;
    opener_ = opener;
    ThisNode().SetActive(true);
    ShowPage(1);
}

void ParkourSelectLevel::ShowPage(int page) {
    // The template's cells set the page size, so mContent needs at least one. Rounded up: 17
    // levels in 8 cells give (17 + 7) / 8 = 3 pages.
    const int size = mContent->ChildCount(), pages = std::max((LevelCount() + size - 1) / size, 1);
    curPage = std::clamp(page, 1, pages);
    mPage->SetText(Format("{0}/{1}", curPage, pages));
    mPre->SetInteractable(curPage > 1);
    mNext->SetInteractable(curPage < pages);
    for (int i = 0; i < size; ++i) {
        const int at = (curPage - 1) * size + i;
        mContent->Child(i)->SetActive(at < LevelCount());
        // The list counts from 0 and levels from 1: on page 2 with 8 cells, the first cell has at
        // = 8 and shows level 9. Levels past the end of the list are locked.
        const bool isOpen = data && at < int(data->stage_list.size());
        mContent->Child(i)->Get<ParkourLevelButton>()->Show(at + 1, isOpen ? data->stage_list[at]
                                                                           : nullptr);
    }
}

void ParkourSelectLevel::Close() {
    if (!mBehind->IsActive()) // it closes already
        return;
    constexpr float shrinks = 0.2f;
    // The tweens change mBg itself, so its place is kept for the next Show.
    const Vector3 place = mBg->LocalPosition();
    mBehind->SetActive(false);
    engine::MoveTo(mBg, opener_->Position(), shrinks);
    engine::ScaleTo(mBg, {}, shrinks).OnComplete({this, [=, this] {
                                                      mBg->SetLocalPosition(place);
                                                      mBg->SetLocalScale(Vector3::One);
                                                      // Close takes a hidden mBehind as a sign that it
                                                      // runs already, so it has to be back before the page
                                                      // is shown again.
                                                      mBehind->SetActive(true);
                                                      ThisNode().SetActive(false);
                                                  }});
}
