// Orders whose answer is lost: each is there once, and the user hears what became of it.
#include "animaker/stage/ShowUpload.h"
#include "avatar/record/WebRequestUtility.h"
#include "commerce/gifts/GiftSendWishData.h"
#include "commerce/gifts/UIGiftSendDetail.h"
#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/files/Files.h"
#include "engine/image/Image.h"
#include "engine/ui/Label.h"
#include "engine/web/WebForm.h"
#include "engine/web/WebRequest.h"
#include "hub/party/PartyProxy.h"
#include "media/publish/Posting.h"
#include "media/publish/RelasePhotoForm.h"
#include "net/http/SharedCall.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/feed/DongTaiNewController.h"
#include "social/settings/SystemProxy.h"
#include "tests/SignedIn.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/ElementReplies.h"
#include "ui/dialogs/UniversalHnit.h"

using VantaClient::WebRequestUtility;

namespace {

// Sends orders to a server that loses, breaks, delays or refuses its answers, and checks that each
// order is there once and was paid for once. The rows of kinds pair a way to order with a way to
// count, so that one long test serves them all, and the counts come from the server through Ask
// rather than from what the client believes. A fault is set with server->Make before the order it
// is meant for, and KillAndStart ends the app so that only what was kept or comes with the login
// is left. The later tests take up single cases: things that cost nothing, likes, gifts of money
// and payments in the store.
Json Ask(const std::string& path, const SharedCall::Form& form = {}) {
    Json answer;
    bool isThere = false;
    SharedCall::Ask(path, form,
                    Callback<Json>([&](const Json& reply) { answer = reply, isThere = true; }),
                    Callback<Json>([&](const Json&) { isThere = true; }));
    // Either callback ends the wait, so a refused question gives back an empty Json at once
    // instead of using up the time limit.
    Await([&] { return isThere; }, 8);
    return answer;
}

class LostOrdersTest : public SignedIn {
protected:
    // The tests bring these errors about on purpose, and an error that isn't allowed here or in
    // the test itself would count as a failure.
    LostOrdersTest() {
        AllowErrors("Transferred a partial file");
        AllowErrors("Server returned nothing");
        AllowErrors("Failure when receiving data");
        AllowErrors("code:404");
        AllowErrors("code:110196"); // the order isn't paid yet
    }
    // In either money: not every server sells for coins.
    static int Purse() {
        // This is the client's own copy, not the server's. Comparing it with a fresh answer shows
        // whether the client has heard of a payment.
        const auto& user = *MainAccountData::Instance()->userBase;
        return int(user.jb + user.zs);
    }
};

// Something that costs or makes something, ordered as its pages do it.
struct Kind {
    // The name becomes part of the test's name. The path says where the fault is put and is also
    // looked for in the log.
    const char *name, *path;
    // The same number means another try at the same thing, a new number a new thing. told gets
    // true only if the client reports success.
    void (*order)(int number, const Callback<bool>& told);
    int (*count)(); // how many there are
};

// Takes the first post nearby whose author is someone else, and there has to be one, as the result
// is used unchecked. The comment order and its count each look it up, so both rely on finding the
// same post.
Shared<CircleData> APost() { // of somebody else
    const Json posts = Ask("circle/circleNear")["post_list"]["list"];
    return engine::FromJson<CircleData>(*std::ranges::find_if(posts.Items(), [](const Json& post) {
        return post["master"]["user_id"].AsText() != OwnId();
    }));
}

const Kind kinds[] = {
    {"Goods", "shop/shopGoodsBuy",
     [](int, const Callback<bool>& told) {
         GoodsOrder::Send(
             GoodsOrder::Of("1"), [=](const auto&) { told(true); },
             [=](const Json&) { told(false); });
     },
     [] {
         return Ask("shop/shopGoodsCart",
                    {{"goods_list", R"([{"goods_id": "1"}])"}})["goods_list"][0]["goods_num"]
             .AsInt();
     }},
    {"Vip", "payment/paymentOrderInfo",
     [](int, const Callback<bool>& told) {
         // This has to be set before the order is sent, so that the store's reply is settled when
         // the order gets there.
         AppSettings::Set("store_answer", "Paid");
         ChargeOrder::Send({.chargeId = "vip_30"},
                           Callback<ChargeOrder::Outcome>([=](const auto& outcome) {
                               // A late outcome counts as not told, which makes the test try again
                               // as a user would.
                               told(outcome == ChargeOrder::Outcome::Paid);
                           }));
     },
     [] {
         const Json user = Ask("user/userInfo")["user_info"];
         const double days =
             (user["vip_etime"].AsInt() - double(MainAccountData::Instance()->ServerTime())) /
             (24 * 3600);
         // A month bought a moment ago has slightly less than 30 days left, about 29.99, and
         // rounding makes that 1. A membership that ended long ago gives a negative number, which
         // becomes 0.
         return std::max(int(std::lround(days / 30)), 0);
     }},
    {"Posts", "circle/circlePublish",
     [](int number, const Callback<bool>& told) {
         auto publish = [=](const std::string& id) {
             Posting::Publish(id, {{"content", "Hello"}, {"source", 1}, {"public", 1}},
                              Callback<Json>([=](const Json&) { told(true); }),
                              [=] { told(false); });
         };
         // As on the page, the next try uses the same file.
         static PerWorld<Map<int, std::string>> uploaded;
         // If the file for this number is already uploaded, only the publishing is repeated, so
         // both tries name the same album id.
         if (const std::string* id = uploaded->Get(number))
             return publish(*id);
         engine::WebForm file;
         file.Add("type", 1);
         // The height depends on the number, so each post has a picture of its own: number 1 is 3
         // by 2, number 2 is 3 by 3.
         file.AddFile("image", *engine::Image(3, number + 1).ToPng(), "pic.png", "image/png");
         Posting::Upload(file, Callback<std::string>([=](const std::string& id) {
                             (*uploaded)[number] = id;
                             // The id is stored before publishing, so that it's there for the next
                             // try even if this call's answer is lost.
                             publish(id);
                         }),
                         [=] { told(false); });
     },
     [] { return int(Ask("circle/circleMine", {{"page", 1}})["post_list"]["list"].Size()); }},
    {"Comments", "circle/circlePostComment",
     [](int number, const Callback<bool>& told) {
         // The text holds the number, so another try sends the same words and the next comment
         // different ones.
         DongTaiNewController::GetInstance()->DongTaiPingLun(
             APost(), "Nice " + ToText(number),
             Callback<Shared<CommentData>>([=](const auto&) { told(true); }),
             Callback<>([=] { told(false); }));
     },
     [] {
         return Ask("circle/circlePostCommentList",
                    {{"post_id", APost()->post_id}})["comment"]["total"]
             .AsInt();
     }},
    {"Garments", "element/elementUgcEnter",
     [](int number, const Callback<bool>& told) {
         // The test uses the numbers 1 to 5, which pick entries 1, 2, 3, 4 and then 0, so no
         // garment is entered for two of them.
         constexpr const char* garments[] = {"fe_top023", "fe_top024", "fe_dr024", "ma_top017",
                                             "ma_top018"};
         UICreateClothProxy::Get()->UGCEnter(
             garments[number % 5], "",
             Callback<Shared<UGCEnterResponse>>([=](const auto&) { told(true); }),
             Callback<Json>([=](const Json&) { told(false); }));
     },
     [] { return Ask("element/elementUgcTimes")["ugc_times_now"].AsInt(); }},
    {"Shows", "show/showSave",
     [](int number, const Callback<bool>& told) {
         engine::WebForm show;
         show.Add("show_json", "{}");
         Create<Node>("show")->Add<ShowUpload>()->Save(
             "show-" + ToText(number) + ".jpg", show,
             Callback<Json>([=](const Json&) { told(true); }),
             Callback<std::string>([=](const std::string& why) {
                 // The reason must be on the screen before told is called, because the test reads
                 // the toast to find out whether the outcome is unknown.
                 Toast(why);
                 told(false);
             }));
     },
     [] { return int(Ask("user/userShow", {{"uid", OwnId()}})["show_list"].Size()); }},
    {"Scenes", "scene/sceneMineCreate",
     [](int, const Callback<bool>& told) {
         OwnScenes::Begin("My hall", Callback<std::string>([=](const auto&) { told(true); }),
                          Callback<Json>([=](const Json&) { told(false); }));
     },
     [] {
         return int(
             Ask("user/userScene", {{"uid", OwnId()}, {"page", 1}})["scene_list"]["list"].Size());
     }},
    {"Parties", "room/roomPartyCreate",
     [](int, const Callback<bool>& told) {
         // The name is compared because the other device opens a party called Cake for the same
         // person, and that one would be the wrong answer.
         PartyProxy::GetCreatePartyHouse(
             1, 1, "Tea", 1, "moon-garden",
             Callback<Shared<RoomData>>([=](const auto& room) { told(room->room_name == "Tea"); }),
             Callback<Json>([=](const Json&) { told(false); }));
     },
     [] {
         // The list holds other people's rooms too, so only those of the user are counted. The
         // large page keeps them from being cut off.
         const Json rooms = Ask("room/roomList", {{"room_type", 9}, {"pageSize", 99}})["data"];
         return int(std::ranges::count_if(rooms["room_list"].Items(), [](const Json& room) {
             return room["user_id"].AsText() == OwnId();
         }));
     }},
};

// The other device of the same person, which buys, uploads and makes things.
void DoMoreElsewhere() {
    auto other = Create<Guest>(*PROTOCOLS::URL, "Juno");
    auto upload = engine::WebRequest::Post(
        *PROTOCOLS::URL + "upload/uploadAlbum",
        engine::WebForm()
            .Add("token", other->token)
            .Add("type", 1)
            .AddFile("image", *engine::Image(9, 9).ToPng(), "pic.png", "image/png"));
    // The upload has to be finished here, as the post below needs the album id from its answer.
    upload->SendAndWait();
    const Json picture = *Json::Parse(upload->Body());
    // None of these is a membership, a comment or a garment. For those kinds only the purse
    // changes, and their count is expected to stay.
    const std::pair<const char*, Map<std::string, std::string>> orders[] = {
        {"circle/circlePublish",
         {{"album_id", picture["upload_info"]["album_id"].AsText()}, {"content", "Hello"}}},
        {"shop/shopGoodsBuy", {{"goods_list", R"([{"goods_id": "1", "goods_num": 1}])"}}},
        {"show/showSave/", {{"show_json", "{}"}, {"image", "other.jpg"}}},
        {"scene/sceneMineCreate",
         {{"scene_name", "Your hall"}, {"scene_x", "20"}, {"scene_y", "20"}, {"type_id", "1"}}},
        {"room/roomPartyCreate", {{"party_name", "Cake"}, {"scene_id", "moon-garden"}}}};
    for (const auto& [path, form] : orders)
        EXPECT_EQ(other->Ask(path, form)["code"], "0") << path;
}

std::string Read() { // what the user reads now
    auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
    return toast ? toast->GetBelow<engine::Label>()->Text() : "";
}
// Compared letter by letter with the toast, so it must change together with the text the client
// shows.
constexpr const char* Unknown = "No answer came. Look whether it worked before you try again.";

const std::string Question =
    "UGUI/UILayerPop/ReLink/GB/"; // asks whether to pay again after a lost answer
// Does nothing while the question isn't on the screen, which allows calling it on every turn of a
// wait.
void Choose(const char* button) {
    if (auto choice = Node::FindInWorld(Question + button))
        choice->Get<engine::Button>()->Click();
}

class AnyOrderTest : public LostOrdersTest, public testing::WithParamInterface<Kind> {};

} // namespace

// The names end up in the test names, as in IsThereOnceAndPaidOnce/Goods, so each must be unique
// and made of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(Of, AnyOrderTest, testing::ValuesIn(kinds),
                         [](const auto& kind) { return kind.param.name; });

// Whatever goes wrong: who tries until they read that it worked has one more, and has paid for one.
TEST_P(AnyOrderTest, IsThereOnceAndPaidOnce) {
    for (const char* trouble :
         {"Couldn't connect to server", "Failure when receiving data", "code:"})
        AllowErrors(trouble);
    const auto& [name, path, order, count] = GetParam();
    int number = 0, before = 0, purse = 0;
    bool isSeen = false; // the user has looked, and found it there
    // Takes the number and the purse as they are before the order. It has to run before send, or
    // the order itself would be part of the starting values.
    auto begin = [&] {
        ++number;
        before = count();
        purse = Purse();
        isSeen = false;
    };
    // Empty means that no word has come yet, which is different from being told that it failed.
    std::optional<bool> told;
    auto send = [&] {
        told.reset();
        order(number, Callback<bool>([&](const bool& isThere) { told = isThere; }));
    };
    auto answer = [&] {
        Await([&] {
            WebManager::GetInstance()->TryAgain(); // if that is asked
            if (Node::FindInWorld(Question + "Sure")) {
                // Does what a careful user does when asked whether to pay again: look first,
                // cancel if the order is there, and pay again only if it isn't.
                isSeen = count() > before;
                Choose(isSeen ? "Cancel" : "Sure");
            }
            return told.has_value();
        });
        // A failure with the text about a missing answer also sends the user to look. The count
        // comes last in the condition, so the server is asked only when the rest holds.
        isSeen |= !*told && Read() == Unknown && count() > before;
        return *told || isSeen;
    };
    // The first call of answer waits for the order already sent, and only a failure leads to
    // another one, five at most. The last call returns without waiting, since told is still set.
    auto insist = [&] {
        for (int tries = 0; !answer() && tries < 5; ++tries)
            send();
        EXPECT_TRUE(answer());
    };
    begin();
    send();
    insist();
    // The first order meets no fault, so what it costs is the measure for all later ones. It may
    // be 0 for things that are free.
    const int price = purse - Purse();
    auto expectOne = [&](const char* trouble) {
        EXPECT_EQ(purse - Purse(), price) << trouble;
        EXPECT_EQ(count(), before + 1) << trouble;
    };
    expectOne("nothing");

    auto pass = [](double seconds) {
        ::Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
    };
    auto sendUntilAsked = [&] { // some ask for other things first, or go to the store
        // Without this, a line left by an earlier order with the same path would end the wait at
        // once.
        log.clear();
        send();
        Await([&] {
            Choose("Sure"); // another one
            return std::ranges::any_of(
                log, [&](const auto& line) { return line.contains("/api/" + std::string(path)); });
        });
    };
    auto sendUntilAtWork = [&] {
        // The answer is held back long enough for the pause below to end while the order is still
        // under way.
        server->Make(path, "delay=2&times=1");
        sendUntilAsked();
        pass(0.8);
    };
    // What has come of it, and nothing else.
    auto has = [] {
        // A separate login asks the server directly, so the client under test doesn't learn of the
        // amount through this.
        auto self = Create<Guest>(*PROTOCOLS::URL, "Juno");
        // Every server tells it at the login, but not every one elsewhere.
        const Json login = self->Ask("user/login", {{"login_type", "6"}, {"token", "guest Juno"}});
        const Json& user = login["user_base"];
        return user["jb"].AsInt() + user["zs"].AsInt();
    };
    const int had = has(), own = count();
    // A trial run measures what the other device spends and makes. If it spends 30 and the order
    // costs 10, the purse must later be 40 lower.
    DoMoreElsewhere();
    const int spentElsewhere = had - has(), madeElsewhere = count() - own;
    for (const char* trouble : {"lose=1&times=1", "break=1&times=1"}) {
        begin();
        // Asked of the server because the client's own purse doesn't know what the other device
        // spends.
        const int purseBefore = has();
        server->Make(path, trouble);
        sendUntilAsked();
        pass(0.2);
        DoMoreElsewhere();
        // The other device's things are added to the starting count, or insist would take one of
        // them for the user's order. With 2 before and 1 made elsewhere it becomes 3, and 4 are
        // expected in the end.
        before += madeElsewhere;
        insist();
        EXPECT_EQ(purseBefore - has(), price + spentElsewhere) << trouble;
        EXPECT_EQ(count(), before + 1) << trouble << " while the other device is at work";
    }
    KillAndStart(); // the login brings what the other device has left

    begin();
    sendUntilAtWork();
    // The order is still at work when this fault hits the whole server. insist may send it again
    // under the same number, and still only one may be there and paid for.
    server->Make("server", "delay=1");
    insist();
    expectOne("the server falls over");

    begin();
    sendUntilAtWork();
    KillAndStart();
    auto isDone = [&] { return count() > before; };
    // Nobody is left to tell the outcome after the restart, so the test only looks and sends
    // nothing. It gives up after 100 looks, about 50 seconds, and the check below then fails.
    for (int tries = 0; tries < 100 && !isDone(); ++tries)
        pass(0.5);
    KillAndStart(); // and the login brings what there is
    expectOne("the phone ends the app");
}

// It may arrive twice without harm, so it is sent again without asking the user.
TEST_F(LostOrdersTest, WhatCostsNothingIsKeptWithoutAQuestion) {
    server->Make("user/mouldSave", "lose=1&times=1");
    WebRequestUtility::Mould mould; // as SelectSystemCardForm makes it: without an id
    mould.mould_wear = "{}";
    std::optional<bool> isSaved;
    // Only the first answer is lost, so success can be reported only if the client has sent it
    // again by itself.
    WebRequestUtility::UserMouldSave(mould, Callback<>([&] { isSaved = true; }),
                                     Callback<Json>([&](const Json&) { isSaved = false; }));
    Await([&] { return isSaved.has_value(); });
    EXPECT_EQ(isSaved, true);

    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    RelasePhotoForm::Instance()->ShowGJRelase(engine::Image(30, 40), "localphoto");
    Node::FindInWorld("photodesc")->Get<engine::InputField>()->SetText("Hello");
    // Set just before the start, so that the upload of this photo is the request that loses its
    // answer.
    server->Make("upload/uploadAlbum", "lose=1&times=1");
    RelasePhotoForm::Instance()->StartRelase();
    // The form has no instance any more once it has closed, and that is taken as the sign that the
    // photo got through.
    Await([] { return !RelasePhotoForm::Instance(); });
}

// The server has taken the money with the first one, and told nobody.
TEST_F(LostOrdersTest, ThePurseShowsWhatASavedSceneCost) {
    const int before = Purse();
    server->Make("scene/sceneMineSave", "lose=1&times=1");
    Ask("scene/sceneMineSave", {{"scene_id", "homescene-" + OwnId()},
                                {"element_ids", "sofa"},
                                {"scene_data", R"({"mbuilds": [[{"id": "sofa"}]]})"}});
    const Json user = Ask("user/userInfo")["user_info"];
    const int left = user["jb"].AsInt() + user["zs"].AsInt();
    // Shows that saving did cost something. With an equal amount the wait below would be over at
    // once and prove nothing.
    EXPECT_LT(left, before);
    Await([&] { return Purse() == left; });
}

// The client asks again by itself, and the server has no such look any more.
TEST_F(LostOrdersTest, WhatWasDeletedIsSaidToBeGone) {
    WebRequestUtility::Mould mould;
    mould.mould_wear = "{}";
    bool isSaved = false;
    // A look has to be saved first so that there is one to delete.
    WebRequestUtility::UserMouldSave(mould, Callback<>([&] { isSaved = true; }));
    Await([&] { return isSaved; });
    std::string id;
    // Looks with status 1 are passed over, and of the others the last one in the list is taken.
    for (const Json& look : Ask("user/mouldUser")["mould_list"].Items())
        if (look["mould_status"].AsText() != "1")
            id = look["mould_id"].AsText();
    server->Make("user/mouldDelete", "lose=1&times=1");
    std::optional<bool> isGone;
    // The first request deletes the look and the repeated one finds nothing. The user has got what
    // they wanted either way, so true is expected.
    SystemProxy::Get()->MouldDelete(id, Callback<bool>([&](const bool& gone) { isGone = gone; }));
    Await([&] { return isGone.has_value(); });
    EXPECT_EQ(isGone, true) << id;
}

// The same request gives a like and takes it back.
TEST_F(LostOrdersTest, ALikeStaysAsItWasTapped) {
    // This object belongs to the client and is changed by the taps. Each later call of APost
    // fetches the server's view to compare it with.
    const auto post = APost();
    const int before = post->stared;
    // Starting from 0, the first tap must leave 1 and the second 0 again. Sending the lost request
    // twice would take the like back and leave 0 after the first tap.
    for (int tap = 0; tap < 2; ++tap) {
        if (tap == 0)
            server->Make("circle/circlePostStar", "lose=1&times=1");
        DongTaiNewController::GetInstance()->DianZan(post);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        EXPECT_EQ(int(post->stared), APost()->stared);
        EXPECT_EQ(post->stared == before, tap == 1);
    }
}

// Twenty coins for Ada.
TEST_F(LostOrdersTest, MoneyThatIsGivenArrivesOnce) {
    AllowErrors("Couldn't connect to server");
    AllowErrors("code:500");
    auto ada = Create<Guest>(*PROTOCOLS::URL, "Ada");
    // Kept apart from the guest, who is created anew after each restart.
    const std::string id = ada->id;
    // A gift shows up as a message in the chat with the user, so the length of that list is the
    // number of gifts that arrived.
    auto got = [&] {
        return int(
            ada->Ask("message/messagePrivateList", {{"uid", OwnId()}})["message_list"]["list"]
                .Size());
    };
    auto own = &Purse;
    auto give = [&] {
        auto whom = Create<GiftSendData>();
        whom->userId = id;
        SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, whom);
        auto page = Node::FindBehaviour<UIGiftSendDetail>();
        page->Choose(20);
        // Nothing is sent yet at this point: a board asks for confirmation, and its button has to
        // be there before it can be clicked.
        page->OnClickSend();
        const char* sure = "UGUI/UILayerPop/hintbillboard/GB/Sure";
        AwaitNode(sure);
        Node::FindInWorld(sure)->Get<engine::Button>()->Click();
    };
    auto reads = [](const std::string& text) { Await([&] { return Read() == text; }); };
    const char* path = "gifts/sendGiftsWishMoney";
    auto giveUntilAtWork = [&] { // the chat is asked for first
        // The log is emptied so that only this gift's request can end the wait, not one from the
        // sections before.
        log.clear();
        give();
        Await([&] {
            return std::ranges::any_of(log, [&](const auto& line) { return line.contains(path); });
        });
        ::Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    };
    // These carry the expected state from one section to the next. With 100 coins left, one gift
    // makes it 80, and a following check for none still wants 80.
    int arrived = got(), left = own();
    auto expectGiven = [&](int times) {
        EXPECT_EQ(got(), arrived += times);
        left -= 20 * times;
        Await([&] { return own() == left; }); // after a lost answer the purse is asked for
    };
    const char* no = "UGUI/UILayerPop/ReLink/GB/Cancel";
    {
        SCOPED_TRACE("the answer is lost");
        server->Make(path, "lose=1&times=1");
        give();
        reads(Unknown);
        expectGiven(1);
        give(); // though it may have worked
        AwaitNode(no);
        Node::FindInWorld(no)->Get<engine::Button>()->Click();
        // Gives a request that shouldn't have been sent the time to show up before the check for
        // none.
        Run(0.2);
        expectGiven(0);
        // The cancelled question has settled the doubt about the earlier gift. This one must go
        // through without being asked about, or the wait for its text would never end.
        give(); // another one
        reads("Given!");
        expectGiven(1);
    }
    {
        SCOPED_TRACE("the server isn't there");
        // A refusal is a clear answer, so the user reads that nothing was given instead of being
        // told to look.
        server->Make(path, "refuse=500&times=1");
        give();
        reads("That didn't work. Nothing was given.");
        expectGiven(0);
    }
    {
        SCOPED_TRACE("the phone ends the app");
        server->Make(path, "delay=1&times=1");
        giveUntilAtWork();
        KillAndStart();
        ada = Create<Guest>(*PROTOCOLS::URL, "Ada");
        // The gift was under way when the app ended. It has to arrive without a new tap before the
        // purse is loaded again.
        Await([&] { return got() > arrived; });
        KillAndStart(); // the login brings what there is
        ada = Create<Guest>(*PROTOCOLS::URL, "Ada");
        expectGiven(1);
    }
}

class StoreTest : public LostOrdersTest {
protected:
    using Outcome = ChargeOrder::Outcome;
    // Counts only the coins that the packs bring, unlike Purse, which adds both kinds of money.
    static int Coins() { return int(MainAccountData::Instance()->userBase->jb); }
    static Outcome Pay(const char* pack = "coins_1") {
        AppSettings::Set("store_answer", "Paid");
        std::optional<Outcome> outcome;
        ChargeOrder::Send({.chargeId = pack},
                          Callback<Outcome>([&](const Outcome& told) { outcome = told; }));
        Await([&] { return outcome.has_value(); });
        return *outcome;
    }
};

TEST_F(StoreTest, TellsTheServerUntilItHasHeardAndIsPaidOnce) {
    const int before = Coins();
    // The file holds the payments the server hasn't confirmed yet, and an empty object means that
    // none is left.
    auto untold = [] { return engine::Files::Read(engine::Files::DataFolder() + "/store.json"); };
    // Without a number of times the refusal goes on, so the payment stays unconfirmed until the
    // fault is replaced.
    server->Make("payment/paymentPaid", "refuse=500");
    EXPECT_EQ(Pay(), Outcome::Late);
    KillAndStart();
    EXPECT_NE(untold(), "{}");
    // The server hears of it, but its answer is lost.
    server->Make("payment/paymentPaid", "lose=1&times=1");
    // No new payment is started here, so the client has to tell the server again by itself.
    Await([&] { return untold() == "{}"; });
    Await([&] { return Coins() > before; });
    // The server gets to hear of the payment twice, as the first answer is lost. One pack is 1000
    // coins, and 2000 would mean it was counted twice.
    EXPECT_EQ(Ask("user/userInfo")["user_info"]["jb"].AsInt() - before, 1000);
}

// The store has taken the money, the server doesn't know of it yet, and the phone ends the app.
TEST_F(StoreTest, WhatWasPaidInTheStoreIsntPaidAgain) {
    const int before = Coins();
    // With this answer lost and the order reported as unpaid below, the client can't get a
    // confirmation from either side.
    server->Make("payment/push", "lose=1");
    server->Make("payment/paymentOrderInfo", "refuse=110196");
    EXPECT_EQ(Pay(), Outcome::Late);
    // The same pack is asked for while the first payment is open. It mustn't be charged again,
    // which the sum further down shows.
    EXPECT_EQ(Pay(), Outcome::Late);
    // Another pack is an order of its own, so two open payments have to be kept through the
    // restart.
    EXPECT_EQ(Pay("vip_30"), Outcome::Late);
    KillAndStart();
    server->Make("payment/paymentOrderInfo", "");
    // Completes the payment made before the restart. Three calls for this pack add 1000 coins in
    // all, not 2000 or 3000.
    EXPECT_EQ(Pay(), Outcome::Paid);
    Await([&] { return Coins() > before; });
    EXPECT_EQ(Coins() - before, 1000) << "paid once";
    EXPECT_EQ(Pay("vip_30"), Outcome::Paid);
    auto account = MainAccountData::Instance();
    // Slightly less than 30 days are left, and the division drops the fraction, which gives 29. A
    // second month would give 59.
    EXPECT_EQ((account->userBase->vip_etime - account->ServerTime()) / (24 * 3600), 29)
        << "one month";
    // Nothing is open any more, so this is a new purchase and brings the total to 2000.
    EXPECT_EQ(Pay(), Outcome::Paid) << "that was another one";
    Await([&] { return Coins() == before + 2000; });
}
