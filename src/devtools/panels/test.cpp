/*
 * Gives developers' buttons their handlers, many of which send an event with fixed sample values
 * to open a view. On creation the panel notes itself in insten and, three seconds later, moves in
 * front of its siblings. Rank and SocketLoading share testBool, so opening a ranking also decides
 * what the next SocketLoading does.
 */
#include "devtools/panels/test.h"

#include "chat/voice/PersonalChatVoice.h"
#include "editor/cobuild/vote/CommonPk.h"
#include "net/http/SharedCall.h"
#include "server/NetworkController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/ScriptPages.h"

namespace AnimatorEditor {

DESCRIBE(test, Behaviour, FIELDS(),
         METHODS(PkRankTest, PkRankClothingTest, PkRankVideoTest, PKVideo, OPenCommonPK,
                 SocketLoading, LeaveVoice, OpenFriends, OpenHint, TestDanmu))

void test::Created() {
    insten = this;
    StartRoutine(second());
}

// Whatever the start opens comes first.
Routine test::second() {
    co_await Seconds(3);
    ThisNode().SetLastSibling();
}

void test::Rank(const std::string& contest) {
    testBool = true;
    SendMessage(GameCustomEvent::RankingListView, contest);
}
void test::PkRankTest() { Rank("0+moon-garden"); }
void test::PkRankClothingTest() { Rank("1+1"); }
void test::PkRankVideoTest() { Rank("2+1"); }

void test::PKVideo() { CommonPk::LoadCommonPk<AnimatorEditor::PKVideo>(PkType::Video, true, {}); }
void test::OPenCommonPK() {
    Log::Info("广播");
    SendMessage(GameCustomEvent::CommonPK_VIEW, "1+true");
}

void test::SocketLoading() {
    // Acts on the old value and flips it. As testBool starts false, the first press connects and
    // the second closes; after Rank has set it, the next press closes.
    if (std::exchange(testBool, !testBool))
        NetworkController::GetInstance()->CloseServer();
    else
        NetworkController::GetInstance()->ConnectServer({});
}

void test::LeaveVoice() { SendMessage(GameCustomEvent::ZLDynamicView); }
void test::OpenFriends() { SendMessage(GameCustomEvent::MakingFriendView); }

void test::OpenHint() {
    // Serves as the library's callback and is called directly when there is no library, so that
    // the button gives a result there too.
    auto told = [](bool isThere, const List<Shared<SingGroupStruct>>&) {
        Log::Info(Format("返回结果 {0}", isThere));
    };
    if (auto* library = PersonalChatVoice::Instance()->Zego())
        library->CreatMusic(Callback<bool, List<Shared<SingGroupStruct>>>(told));
    else
        told(false, {}); // outside of rooms that have songs
}

void test::WebHttp(const std::string& time, const std::string& sign, const std::string& seedId) {
    // Both callbacks drop what they get, so the caller learns neither of success nor of failure.
    SharedCall::Ask(PROTOCOLS::findRoomSeed, {{"seed_id", seedId}, {"time", time}, {"sign", sign}},
                    &SharedCall::Ignore, &SharedCall::Ignore);
}

void test::TestDanmu() {
    // Asked once per press; the routine doesn't check it again while it runs.
    if (ScriptPages::MayOpen(GameCustomEvent::DanmuView_Open))
        StartRoutine(FeedDanmu());
}
Routine test::FeedDanmu() {
    static constexpr const char* texts[] = {"游戏小猫咪老开心你呢",
                                            "葫芦娃相机新破小火锅======", "我是你爸爸"};
    // Has no end of its own and runs until the routine is stopped. n % 3 takes the texts in turn:
    // 0, 1, 2, then 0 again.
    for (int n = 0;; ++n) {
        // Both values are made std::string first, so that the Any holds that type and not a const
        // char*.
        SendMessage(GameCustomEvent::DanmuView_Open,
                    std::vector<Any>{std::string("uid"), std::string(texts[n % 3])});
        co_await Seconds(0.3);
    }
}

} // namespace AnimatorEditor
