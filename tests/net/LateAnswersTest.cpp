// An answer is as old as its question: what the user has done since then counts more.
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "building/HomeTasks.h"
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "engine/ui/Label.h"
#include "hub/MainProxy.h"
#include "net/http/SharedCall.h"
#include "scene/MoxSceneConfig.h"
#include "scene/RefreshListData.h"
#include "social/friends/MakingFriendProxy.h"
#include "tests/net/Api.h"
#include "tests/tasks/HomeTaskList.h"
#include "ugc/SceneLikes.h"

using Mox_HL::MoxSceneConfig;
using VantaClient::ElementModule;

namespace {

// Checks that an answer which comes in after a newer change by the user doesn't undo that change,
// while an answer to a later question does count. A test puts its replies into answers, lets
// Meanwhile hold back the first one while the change happens, and then reads what the client has
// ended up with. The base fixture's delay, questions and answers are shared by these steps, so the
// replies must be in place before the first question goes out. The other tests use the same means
// for questions that queue up and for deeds counted by the task list.
class LateAnswersTest : public Api {
protected:
    // Of the two answers the first one comes last.
    void Meanwhile(const std::function<void()>& ask, const std::function<void()>& change) {
        // Older questions may still be listed, so only growth shows that this one has gone out:
        // with 3 listed, the wait ends at 4.
        const std::size_t before = questions.size();
        delay = std::chrono::milliseconds(500);
        ask();
        // The question has to leave while the long delay is set. If the delay were cleared
        // earlier, its answer could arrive before the change.
        Await([&] { return questions.size() > before; });
        delay = {};
        change();
        AwaitAnswers();
    }
};

} // namespace

// Each case leaves 1 in result if the user's change has survived the old answer, and 0 if the
// server's word has been taken.
TEST_F(LateAnswersTest, TakeNothingBack) {
    // Both are created before the first dispatch, because the purchase is only announced as an
    // event and the cases read its effect from these two.
    ShopModel::Instance();
    ElementModule::Instance();
    auto buy = [] { Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"hat"}); };
    int result = 0;
    // The returned function keeps copies of path and reader, since each case runs it twice: before
    // the change and after it.
    auto ask = [](const char* path, const std::function<void(const Json&)>& read) {
        return [=] { SharedCall::Ask(path, {}, Callback<Json>(read), {}, Asking::Quiet); };
    };
    // The answer in each row contradicts the row's change, so one field is enough to tell which of
    // the two has won.
    const struct {
        const char *what, *answer;
        std::function<void()> ask, change;
    } cases[] = {
        {"what was bought", R"({"code": "0", "goods_id": "hat", "goods_type_id": "1"})",
         ask("user/userGoods",
             [&](const Json& reply) {
                 result = ShopModel::Instance()->Owns(*engine::FromJson<GoodBase>(reply));
             }),
         buy},
        {"a garment",
         R"({"code": "0", "element": {"element_list": [{"element_id": "5", "goods_id": "hat"}]}})",
         [&] {
             VantaClient::WebRequestUtility::UserMouldElementList(
                 {}, Callback<>([&] { result = ElementModule::Instance()->ClothDic["5"]->haved; }));
         },
         buy},
        {"whom one follows", R"({"code": "0", "follow": 0})",
         ask("user/userInfo",
             [&](const Json& reply) {
                 result = MakingFriendProxy::FollowNow("9", int(reply["follow"].AsInt()));
             }),
         [&] {
             // The last reply is the one for the change itself. The first stays as it is and still
             // says that nobody is followed.
             answers.back() = R"({"code": "0", "follow": 1})";
             MakingFriendProxy::ConcernFriend("9", 0);
         }},
        {"what one likes",
         R"({"code": "0", "data": {"room_list": [{"scene_id": "4", "zan_num": 0}]}})",
         [&] {
             MainProxy::GetRoomListData(1,
                                        Callback<Shared<RefreshListData>>([&](const auto& rooms) {
                                            // The reply says 0 likes. The user's own like, given
                                            // meanwhile, makes it 1; asked afterwards, the 0
                                            // stands.
                                            result = rooms->room_list[0]->zan_num;
                                        }),
                                        "", 0, 10, 0, false);
         },
         [&] {
             answers.back() = R"({"code": "0", "is_stared": 1})";
             SceneLikes::Set("4", true, [](bool) { return 1; });
         }},
        {"a photo on a wall",
         R"({"code": "0", "photo_list": [{"zujian_id": "wall", "album_url": "old"}]})",
         ask("scene/scenePhotoList",
             [&](const Json& reply) {
                 MoxSceneConfig::ScenePhotoInit(reply);
                 result = MoxSceneConfig::photodic->getDataByKey("wall") == "new";
             }),
         [] { MoxSceneConfig::HangUp("wall", "new"); }},
    };
    for (const auto& [what, answer, ask, change] : cases) {
        result = 0;
        questions.clear();
        // The order matters: the held-back question takes the first reply, and a request sent by
        // the change takes the second.
        answers = {answer, R"({"code": "0"})"};
        Meanwhile(ask, change);
        EXPECT_EQ(result, 1) << what;
        answers = {answer};
        ask(); // asked after the change: this answer counts
        AwaitAnswers();
        EXPECT_EQ(result, 0) << what;
    }
}

// A question that waited for its turn is as old as its departure: its answer knows of what was agreed to before.
TEST_F(LateAnswersTest, WhatWaitsForItsTurnIsAskedForWhenItGoes) {
    std::vector<double> asked, answered;
    auto take = [&](const Json&) {
        // Both times are taken inside the callback, so that they belong to the answer being
        // handled.
        asked.push_back(WebManager::AskedAt());
        answered.push_back(Clock::SinceStart());
    };
    delay = std::chrono::milliseconds(100);
    // Both are asked at the same moment for the same path. If the first is answered after 0.1
    // seconds, the second must count as asked at 0.1 or later, not at 0.
    for (int i = 0; i < 2; ++i)
        SharedCall::Ask(PROTOCOLS::sceneStar, {}, Callback<Json>(take), {}, Asking::Quiet);
    Await([&] { return answered.size() == 2; });
    EXPECT_GE(asked[1], answered[0]);
}

TEST_F(LateAnswersTest, EachDeedAtHomeCounts) {
    auto list = [](int finished) {
        return R"({"code": "0", "task_list": [{"task_id": "1", "task_type_id": "150",
            "task_need_num": 4, "task_finish_num": )" +
               ToText(finished) + "}]}";
    };
    const std::string counted = R"({"code": "0"})";
    auto tasks = HomeTaskList(At("UGUI/UILayerSys"));
    auto progress = [&] {
        // Child 0 isn't a task's row, so the first task is child 1 and the second one child 2.
        auto row = tasks->ThisNode().FindDeep("showtaskpan")->Child(1);
        return row->Find("numcontent")->Get<engine::Label>()->Text();
    };
    // Each list knows of one more deed than the list before it: 0, 1, 2. The label must not fall
    // behind when a list is older than the deed.
    answers = {list(0), counted, list(1), counted, list(2)};
    for (const char* shown : {"1/4", "2/4"}) { // before the list is known, and while it comes anew
        Meanwhile([&] { tasks->OpenForm(); }, [] { HomeTasks::Tell(HomeTaskType::PlaceElement); });
        EXPECT_EQ(progress(), shown);
    }
    // Nobody listens at this address, so the deed can't be told. The old address is kept to be put
    // back afterwards.
    const std::string address = std::exchange(*PROTOCOLS::URL, "http://127.0.0.1:1/");
    AllowErrors("127.0.0.1:1");
    AllowErrors(PROTOCOLS::taskRecordForClinet);
    HomeTasks::Tell(HomeTaskType::PlaceElement);
    AwaitAnswers();
    *PROTOCOLS::URL = address;
    // This reply holds no list, so the 3 can only come from the client's own count: 2 and the deed
    // kept back.
    answers = {counted};
    Await([&] { return progress() == "3/4"; }); // what was done without a link is told now
    questions.clear();
    ExpectError("Http request complete error");
    // The reply can't be read, so the client can't know whether the deed was counted. The list
    // asked for next decides, and the label goes back from 3/4 to 2/4.
    answers = {"a page of a server in trouble", list(2)};
    HomeTasks::Tell(HomeTaskType::PlaceElement);
    Await([&] { return progress() == "2/4"; }); // not told again: it might count twice

    auto two = [](int finished) { // two tasks for which the same deed counts
        auto task = [=](const char* id, int need) {
            return Format(R"({"task_id": "{0}", "task_type_id": "150", "task_need_num": {1},
                "task_finish_num": {2}})",
                          id, ToText(need), ToText(finished));
        };
        return R"({"code": "0", "task_list": [)" + task("1", 3) + "," + task("2", 4) + "]}";
    };
    // Gives an empty text until the second row exists, so that it can be polled while the list is
    // being built.
    auto second = [&] {
        auto rows = tasks->ThisNode().FindDeep("showtaskpan");
        return rows->ChildCount() < 3
                   ? std::string()
                   : rows->Child(2)->Find("numcontent")->Get<engine::Label>()->Text();
    };
    answers = {two(0)};
    tasks->OpenForm();
    Await([&] { return second() == "0/4"; });
    // Whatever opening the form has asked must be answered first, or it would use up the replies
    // set next.
    AwaitAnswers();
    answers = {counted, two(1)};
    // The deed is told once, yet the second task has to move as well, from 0/4 to 1/4.
    HomeTasks::Tell(HomeTaskType::PlaceElement);
    Await([&] { return second() == "1/4"; });
}
