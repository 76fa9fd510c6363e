/*
 * Shows how far an endless run came, who came farthest, and the ways to go on. Whenever the page
 * is enabled it writes the score and asks for the ranking, and OnRanking builds the rows once that
 * arrives. Again restarts the running game, while Revive has it start once an advert was watched
 * to the end.
 */
#include "games/parkour/pages/ParkourRankingList.h"

#include "commerce/adverts/AdController.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/match/RankSyncHttp.h"
#include "games/parkour/ParkourEndlessGame.h"
#include "games/parkour/ParkourProxy.h"
#include "hub/HomeController.h"
#include "social/ShareManager.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(ParkourRankingList, Behaviour, FIELDS(mScore, mContent, mItem),
         METHODS(Again, Revive, Leave, Share))

void ParkourRankingList::Created() { Destroy(mContent->Find("Sample")); }

void ParkourRankingList::Enabled() {
    if (auto game = ParkourEndlessGame::Running())
        mScore->SetText(ToText(game->CurLevel()));
    mContent->GetAbove<engine::ScrollView>()->SetOffset({}); // the best, wherever it was left
    ParkourProxy::GetRoomPaokuRank(best_, ParkourProxy::Rank::Position,
                                   {this, &ParkourRankingList::OnRanking});
}

void ParkourRankingList::OnRanking(const Shared<RankSyncHttp>& ranking) {
    // Rows of an earlier ranking stay until the new one is there, and are cleared only now.
    ConstantUtils::DestroyAllChildren(mContent);
    for (const auto& entry : ranking->rank_list) {
        if (!entry || !entry->master)
            continue;
        auto row = mItem->Copy(mContent);
        auto write = [&](const char* name, const std::string& text) {
            row->Find(name)->Get<engine::Label>()->SetText(text);
        };
        // The rank comes from the entry and isn't counted here, so skipped entries don't shift the
        // numbers.
        write("Number", ToText(entry->user_rank));
        write("Name", engine::PeersText(entry->master->nickname));
        write("Score", ToText(entry->user_pos));
        PictureLoader::ShowHead(row->Find("Head")->Get<engine::Picture>(), entry->master->avatar);
        // Shown last, when its texts are written, whether or not the pattern itself is visible.
        row->SetActive(true);
    }
}

void ParkourRankingList::Again() {
    ThisNode().SetActive(false);
    if (auto game = ParkourEndlessGame::Running())
        game->Restart();
}

void ParkourRankingList::Revive() {
    // The page stays open during the advert, so after a failure or an early close the user still
    // has every choice.
    Callback<> failed{this, [] { Toast("广告加载失败"); }};
    AdController::GetInstance()->ShowAd(MediationAdType::RewardVideo, "", {}, failed,
                                        {this, &ParkourRankingList::OnAdvertClosed}, failed);
}

// Meanwhile the user may have chosen something else.
void ParkourRankingList::OnAdvertClosed(bool isWatched) {
    // Without this, somebody who has pressed Again in the meantime would have Start() called on
    // their new run.
    if (!ThisNode().IsActive())
        return;
    if (!isWatched)
        return Toast("未观看完整广告视频");
    ThisNode().SetActive(false);
    if (auto game = ParkourEndlessGame::Running())
        game->Start();
}

void ParkourRankingList::Leave() { HomeController::GetInstance()->BackHome(); }
void ParkourRankingList::Share() { ShareManager::GetInstance()->ShareUser(""); }
