// The tour through private chats: a long one is read back to its beginning, something is said in words and emoji, and
// one line is refused. Then somebody else's chat opens over it.
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/input/Touch.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "net/http/WebManager.h"
#include "room/RoomSync.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatShow.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string page = "UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/";

// Goes past the inbox, straight to the controller, so it also works over a chat that is already
// open. Then the view is there from the start and Arrive can't tell the two apart: the second of
// waiting is what gives the new lines time to come.
static void Open(Tour& tour, const std::string& userId) {
    ChatController::Open(userId, ChatDataModel::FromFriends, "");
    tour.Arrive("MyMessHaoYouView");
    tour.Wait(1);
}

// People answer at any time.
static void TapBelowBanners(Tour& tour, const std::string& node) {
    // The node is looked up anew at each try, so it may also appear, or be replaced, while one
    // waits.
    tour.Until([&] { return bool(engine::Touch::CanReach(Node::FindInWorld(node))); },
               "a banner stays");
    tour.Tap(node);
}

// Doesn't wait for the server. Whoever needs to know that a line has arrived asks Kept.
static void Say(Tour& tour, const std::string& text) {
    tour.Tap(page + "Write/Bar/Words/Field");
    tour.Type(text);
    tour.Tap(page + "Write/Bar/Send");
}

// Makes a call with a later answer into one that waits. The answer begins as something other than
// an object, which is how the wait knows that nothing has come. Errors are ignored, so a refusal
// ends with the same words as silence.
static Json Ask(Tour& tour, const char* path, const SharedCall::Form& form) {
    Json answer;
    SharedCall::Ask(
        path, form, [&](const Json& reply) { answer = reply; }, &SharedCall::Ignore, Asking::Quiet);
    tour.Until([&] { return answer.IsObject(); }, "the server doesn't answer");
    return answer;
}

// Looks for the exact title among the first 20 rows. Somebody further down counts as missing, and
// whoever is missing has an empty id.
static std::string Find(Tour& tour, const std::string& name) {
    Json rows =
        Ask(tour, PROTOCOLS::message_messageMine, {{"source", 1}, {"page", 1}, {"pageSize", 20}});
    for (const Json& row : rows["message_list"]["list"].Items())
        if (row["title"] == name)
            return row["user_id"].AsText();
    return "";
}

// What the server has of it: the newest lines.
static std::string Kept(Tour& tour, const std::string& userId) {
    // A bar ends each line, so "One" and "Two" become "One|Two|". That lets callers look for the
    // end of a line and compare which came first.
    std::string kept;
    Json page = Ask(tour, PROTOCOLS::message_messagePrivateList,
                    {{"uid", userId}, {"source", 1}, {"page", 1}, {"pageSize", 20}});
    for (const Json& line : page["message_list"]["list"].Items())
        kept += line["content"].AsText() + "|";
    return kept;
}

// Sets how the server treats private messages from now on. It waits for the answer, so that the
// next line said already meets the trouble. An empty text takes the trouble back.
static void Refuse(const std::string& how) {
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                 PROTOCOLS::message_messagePrivateSend,
                             how, "application/x-www-form-urlencoded")
        ->SendAndWait();
}

// Goes on one letter behind each find, so matches that overlap count too: "aa" is twice in "aaa".
static int CountOf(const std::string& text, const std::string& part) {
    int count = 0;
    for (std::size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1))
        ++count;
    return count;
}

// Somebody with presents and plans, and a film for them.
static void ShowCards(Tour& tour) {
    // Speaks to the server on her own, without a second game, so that her cards come to Juno as
    // anybody's would.
    auto cleo = Create<Guest>(*PROTOCOLS::URL, "Cleo");
    // A message has either words in content or a card's data as JSON text in extend. The other one
    // stays empty.
    auto send = [&](const char* kind, const char* content, const char* extend) {
        cleo->Ask("message/messagePrivateSend",
                  {{"uid", OwnId()}, {"sub_type", kind}, {"content", content}, {"extend", extend}});
    };
    send("1", "Come along, all of you!", "");
    send("12", "", R"({"TeamId": 7, "SceneName": "Lantern Lake",
                       "SceneIcon": "rooms/lantern-lake.webp", "num": 2, "numMax": 8})");
    send("11", "", R"({"count": 2})");
    send("10", "", R"({"count": 50})");
    // After all was sent, so that the chat has the cards from the beginning.
    Open(tour, cleo->id);
    // Set by the answer to the upload, which comes later. The album mustn't be read before.
    bool isThere = false;
    WebManager::GetInstance()->UploadFileVideo(
        PROTOCOLS::uploaduploadAlbum, "slow-train",
        engine::Content::Read("films/slow-train.mp4").value(),
        engine::Content::Read("pictures/rooms/evening-way.webp").value(),
        [&](const Json&) { isThere = true; }, {});
    tour.Until([&] { return isThere; }, "the film isn't in the album");
    // Takes the first film of the album for the one just uploaded, which holds as long as the
    // server lists the newest first.
    Json film = Ask(tour, "album/albumList",
                    {{"page", 1}, {"pageSize", 5}, {"type", 2}})["album"]["list"][0];
    // The film's entry goes into the message as it is, as text.
    Node::FindBehaviours<UIChatShow>().front()->ChatMessage(ChatType::video, "", film.Write());
    tour.Picture("cards");
    tour.Tap(page + "Lines/Viewport/Content/theirs-gift(Clone)/Row/Box/btn_get");
    tour.Arrive("UICommonGet");
    tour.Picture("taken");
    // The window with the present has to go first, since it lies over the chat with the film.
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Tap(page + "Lines/Viewport/Content/mine-photo(Clone)/Row/Box");
    tour.Arrive("PhotoVideoShowView");
    tour.Picture("film");
    SendMessage(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW); // Mia's answer may lie over the button
}

void TourPrivateChat(Tour& tour) {
    SignInAsJuno(tour);
    tour.Wait(1);
    const std::string mia = Find(tour, "Mia"), theo = Find(tour, "Theo");
    // A guest made just now has said nothing to Juno yet, so this chat is empty.
    Open(tour, Create<Guest>(*PROTOCOLS::URL, "Bea")->id);
    tour.Expect(bool(Node::FindInWorld(page + "Lines/hello")), "an empty chat says nothing");
    tour.Picture("nothing-said");
    Open(tour, mia);
    tour.Picture("chat");

    auto list = Node::FindBehaviours<UIChatShow>().front()->Get<engine::ListView>();
    // The walk needs a chat with more than 200 lines; with fewer the loop below would never get
    // there and the wait would fail.
    auto hasAll = [&] { return list->Count() > 200; };
    while (!hasAll()) {
        tour.Drag(page + "Lines", {0, -1200});
        // Older lines are put in before the others. If 20 come, the line that was row 0 becomes
        // row 20, and the new row 0 lies out of sight and has no node. Where the drag hasn't
        // reached the top yet, row 0 has none either, and the loop just drags again.
        tour.Until([&] { return hasAll() || !list->Row(0); }, "the older messages don't come");
    }
    tour.Picture("older");
    list->MoveTo(0);
    tour.Picture("oldest");

    engine::Device::Pretend().keyboardHeight = 860;
    tour.Tap(page + "Write/Bar/Words/Field");
    tour.Type("The lanterns are in the boat, all six of them. ");
    tour.Picture("keyboard");
    tour.Tap(page + "Write/Bar/Send");
    // Taken back at once, or everything after this would be laid out above a keyboard.
    engine::Device::Pretend().keyboardHeight = 0;
    tour.Picture("said");
    tour.Tap(page + "Write/Bar/Words/Smile");
    tour.Picture("emoji");
    tour.Tap("<sprite=1>");
    tour.Tap("<sprite=26>");
    tour.Picture("picked");
    tour.Tap(page + "Write/Bar/Send");
    tour.Tap("Let's dance");
    tour.Wait(6);
    tour.Picture("answered");
    // The first tap opens the panel and the second closes it, so it has to be closed before. The
    // pause keeps them two separate taps.
    for (int taps = 0; taps < 2; ++taps) {
        tour.Tap(page + "Write/Bar/Words/Smile");
        tour.Wait(0.5);
    }
    tour.Expect(!Node::FindInWorld(page + "Write/Panel"), "the smile doesn't close its panel");

    // Without a number of times this lasts until it is taken back below.
    Refuse("refuse=1");
    Say(tour, "Did you get this?");
    tour.Picture("refused");
    // Has to come before the tap that sends the line again, or that would be refused as well.
    Refuse("");
    tour.Tap("Why");
    tour.Picture("sent-again");
    auto times = [&] { return CountOf(Kept(tour, mia), "Did you get this?"); };
    tour.Until([&] { return times() > 0; }, "it doesn't arrive");
    // The refused attempt must have left nothing behind, and sending again mustn't double the
    // line.
    tour.Expect(times() == 1, "it arrived more than once");

    // Only the first message is held up. If the second didn't wait for it, the server would have
    // "Two|One|".
    Refuse("delay=1&times=1");
    Say(tour, "One");
    Say(tour, "Two");
    tour.Until([&] { return Kept(tour, mia).contains("Two"); }, "they don't arrive");
    const std::string kept = Kept(tour, mia); // there may be an answer in between
    // A missing "One" fails here too, since find then gives the largest number there is.
    tour.Expect(kept.find("One|") < kept.find("Two|"), "the second one overtook the first");

    tour.Tap(page + "Write/Bar/Words/Field");
    // Left unsent on purpose: opening another chat must neither send it to Mia nor bring it to
    // Theo.
    tour.Type("Half a sentence");
    Open(tour, theo);
    tour.Picture("another-chat");
    // Nothing may point to newer lines below, as the list has to stand at its end already.
    tour.Expect(!Node::FindInWorld(page + "Lines/news"), "it doesn't begin with the newest");
    Say(tour, "Only for Theo");
    tour.Picture("to-theo");
    tour.Expect(Kept(tour, theo).contains("Only for Theo"), "Theo doesn't get it");
    tour.Expect(!Kept(tour, mia).contains("Half"), "half a sentence was sent");

    ShowCards(tour);
    TapBelowBanners(tour, page + "Top/Back");
    tour.Picture("back");

    Open(tour, mia);
    // The place in the head of Mia's chat leads to the room she is in, so she has to be in one.
    TapBelowBanners(tour, page + "Top/Texts/Where/Place");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets to Mia", 30);
    tour.Arrive("UIRefreshScene");
    tour.Wait(2);
    tour.Picture("with-mia");
    tour.Expect(!Node::FindInWorld("MyMessHaoYouView"), "the chat lies over the room");
    LeaveRoom(tour);
}
