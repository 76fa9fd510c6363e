// Juno looks for Milo and follows him, and he follows back. They write to each other, also the same words, while her link
// breaks; he posts a photo, and both like it and say something. In the end both see the same chat and the same post.
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/messages/UIChatItem.h"
#include "social/messages/UIChatShow.h"
#include "tour/MakeTrouble.h"
#include "tour/Two.h"

using engine::Touch;

// Has to end in "Page/": Post cuts off these five characters to reach what lies beside the page.
static const std::string Person =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Page/";

static bool Shows(const std::string& path) {
    auto node = Node::FindInWorld(path);
    return node && node->IsActive();
}
// Stricter than Shows: the node must also be within reach of a touch, so one that is covered does
// not count.
static bool CanTap(const std::string& path) {
    auto node = Node::FindInWorld(path);
    return node && Touch::CanReach(node);
}

// Rows are used again, in any order.
template <class T>
static auto FromAbove(std::vector<Ref<T>> rows) {
    // Sorts by height with the highest first, so the result follows what is seen and not the order
    // of the nodes.
    std::ranges::sort(rows, std::ranges::greater(),
                      [](const auto& row) { return row->ThisNode().Position().y; });
    return rows;
}

// What can be read below it.
static std::string Texts(const Ref<Node>& top) {
    // Puts " | " after each text, so labels "3" and "1" give "3 | 1 | ". Hidden and empty labels
    // are left out, and a null node gives an empty text.
    std::string texts;
    if (top)
        for (const auto& label : top->GetAllBelow<engine::Label>())
            if (label->ThisNode().IsActive() && !label->Text().empty())
                texts += std::string(label->Text()) + " | ";
    return texts;
}
// Words inside a longer label are enough here, while TapText wants the whole label to match.
static auto Reads(const std::string& text) {
    return [=] {
        auto labels = Node::FindBehaviours<engine::Label>();
        return std::ranges::any_of(labels, [&](const auto& label) {
            return label->ThisNode().IsActive() && label->Text().contains(text);
        });
    };
}
// The first thing with these words.
static void TapText(Two& two, const std::string& text) {
    // A label often does not take taps itself, so this climbs through its parents until one does.
    // If none does, the next label with the same words is tried.
    auto tap = [&] {
        for (const auto& label : Node::FindBehaviours<engine::Label>())
            if (label->ThisNode().IsActive() && label->Text() == text)
                for (Ref<Node> node = &label->ThisNode(); node; node = node->Parent())
                    if (Touch::Tap(node))
                        return true;
        return false;
    };
    two.Expect("taps " + text, tap);
    two.Live(0.3);
}

// Both roles have to call this with the same name and in the same order, since each round trades
// texts with the other one. The number in the name keeps the rounds apart. Both hold the same pair
// of texts after a trade, so they stop in the same round, and up to four rounds give late changes
// time to arrive.
static void Compare(Two& two, const std::string& what, const std::function<std::string()>& shows) {
    std::string own, others;
    for (int time = 1; time <= 4; ++time) {
        own = shows();
        others = two.Exchange(Format("{0} {1}", what, time), own);
        if (own == others)
            break;
        two.Live(2);
    }
    two.Say(own);
    // The texts no longer change here, so a very short limit will do. Two empty texts are equal
    // but still fail, as they would prove nothing.
    if (!two.Expect(
            what + " is the same for both", [&] { return own == others && !own.empty(); }, 0.1))
        two.Say(Format("{0}: \"{1}\", for the other one \"{2}\"", what, own, others));
}

// -- Friends -----------------------------------------------------------------------------------------------------------

static const std::string Inbox = "UGUI/UGUIRoot/MyMessageView/UIMyMessage/";
static const std::string Chat = "UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/";

static void BecomeFriends(Tour& tour, Two& two) {
    // Each side trades its own id for the other's and stops following. Without this, a follow left
    // from before would hide the NotYet button that the steps below wait for.
    MakingFriendProxy::CancelConcernFriend(two.Exchange("ids", OwnId())); // of another walk
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    two.Live(0.5);
    if (two.isFirst) {
        tour.Tap(Inbox + "Top/Add");
        tour.Arrive("UIAddFriend");
        tour.Tap("ImputID");
        tour.Type("Milo");
        const std::string found = "UGUI/UILayerPop/AddFriendView/UIAddFriend/SearchCenter/List/"
                                  "Viewport/Content/item(Clone)";
        two.Expect("finds him", [&] { return CanTap(found); });
        tour.Tap(found);
        two.Expect("his page", [] { return CanTap(Person + "Known/More/Do/Follow/NotYet"); });
        tour.Tap(Person + "Known/More/Do/Follow/NotYet");
        two.Expect("follows him", [] { return Shows(Person + "Known/More/Do/Follow/Followed"); });
    }
    // Juno stays on Milo's page from here on. He ends on hers, which is where Write begins for
    // both.
    two.Meet("followed");
    if (!two.isFirst) {
        tour.Tap(Inbox + "Tabs/Notices/Tab");
        two.Expect("hears of it", Reads("Juno follows you now"));
        TapText(two, "New fans");
        TapText(two, "Follow back");
        two.Live(0.5);
        tour.Snap("followers");
        // Opens her page from the list of followers, so that he too has the chat button before
        // him.
        TapText(two, "Juno");
        two.Expect("her page", [] { return Shows(Person + "Known/More/Do/Follow/Followed"); });
    }
    two.Meet("friends");
}

// -- Letters -----------------------------------------------------------------------------------------------------------

static std::string ChatLines(const Two& two) {
    std::string lines;
    auto chats = Node::FindBehaviours<UIChatShow>();
    if (chats.empty())
        return "no chat";
    // Rows are used again in any order, so they are sorted by height before they are read.
    for (const auto& item : FromAbove(chats.front()->ThisNode().GetAllBelow<UIChatItem>())) {
        const Node& row = item->ThisNode();
        if (!row.IsActive())
            continue;
        // Rows called "mine" belong to whoever is looking. For Juno "mine" is hers, and for Milo
        // everything else is, so both sides write the same name before the same line.
        bool isJunos = row.Name().starts_with("mine") == two.isFirst;
        // A line with "Hi!" from Juno becomes "Juno: Hi! | / ". Photos are written as plain words,
        // because there is no text in them to compare.
        lines += (isJunos ? "Juno: " : "Milo: ") +
                 (item->HasPhoto() ? "a photo / " : Texts(row.Find("Row/Box")) + "/ ");
    }
    return lines;
}

static void Say(Tour& tour, const std::string& text) {
    tour.Tap(Chat + "Write/Bar/Words/Field");
    tour.Type(text);
    tour.Tap(Chat + "Write/Bar/Send");
}

static void Write(Tour& tour, Two& two) {
    tour.Tap(Person + "Known/More/Do/Chat");
    tour.Arrive("MyMessHaoYouView");
    two.Live(0.5);
    two.Meet("in the chat");
    if (two.isFirst) {
        // The same words twice on purpose: the check further down wants to see both, one right
        // after the other.
        Say(tour, "Hi!");
        Say(tour, "Hi!");
    }
    two.Expect("both are there", [&] { return ChatLines(two).contains("Hi!"); });
    two.Meet("she has written");
    if (!two.isFirst) {
        Say(tour, "Hi!"); // at the same time
        Say(tour, "Look at this");
    } else {
        // The link is broken before she writes, so this line has to get through once the link is
        // back. Milo writes in the meantime, and his lines must reach her as well.
        BreakLink();
        Say(tour, "My link is gone");
    }
    two.Live(1);
    // Only her two greetings have to stand together. The order of the others is left open, since
    // they are written at the same time.
    two.Expect("all are there", [&] {
        const std::string lines = ChatLines(two);
        return lines.contains("Juno: Hi! | / Juno: Hi! | / ") && lines.contains("Milo: Hi!") &&
               lines.contains("My link is gone") && lines.contains("Look at this");
    });
    tour.Snap("chat");
    tour.Tap(Chat + "Top/Back");
    two.Live(0.3);
}

// -- A post ------------------------------------------------------------------------------------------------------------

static const std::string Feed = "UGUI/UGUIRoot/DongTainewView/UIDongTainew/";
static const char* Words = "The lake, last night.";
static const std::string AnyPost = "NewDongTaiItem(Clone)";

// Finds the highest label with exactly these words that lies inside a post, and gives the post.
// The same words elsewhere, outside a row called AnyPost, are passed over. Null if there is none.
static Ref<Node> PostSaying(const std::string& words) {
    for (const auto& label : FromAbove(Node::FindBehaviours<engine::Label>()))
        if (label->ThisNode().IsActive() && label->Text() == words)
            for (Ref<Node> node = &label->ThisNode(); node; node = node->Parent())
                if (node->Name() == AnyPost)
                    return node;
    return {};
}
// A null post never passes, so a caller that found nothing fails here under the name of the path.
static void TapBelow(Two& two, const Ref<Node>& post, const char* path) {
    two.Expect(path, [&] { return post && Touch::Tap(post->Find(path)); });
    two.Live(0.3);
}

static void Comment(Tour& tour, Two& two, const std::string& text) {
    tour.Tap(Feed + "InputNode/Bar/Words/Field");
    tour.Type(text);
    tour.Tap("fasongBtn");
    two.Expect("says " + text, Reads(text));
}

// A banner that comes in just then takes the tap.
static void LeavePost(Tour& tour, Two& two) {
    // Stops as soon as the post is closed and gives up after three taps.
    for (int tries = 0; tries < 3 && Shows(Feed + "dongtaidetailNode"); ++tries) {
        tour.Tap(Feed + "dongtaidetailNode/Top/Back");
        two.Live(0.5);
    }
}

static void Post(Tour& tour, Two& two) {
    // Without "Page/" the path leads to the Stage beside the page, where the way back is.
    tour.Tap(Person.substr(0, Person.size() - 5) + "Stage/Over/Back");
    two.Live(0.5);
    while (!CanTap("dongtaiBtn") && Shows("Back")) { // back through the lists that led there
        tour.Tap("Back");
        two.Live(0.3);
    }
    tour.Tap("dongtaiBtn");
    tour.Arrive(AnyPost);
    tour.Tap("guanzhuBtn");
    two.Live(1);
    if (!two.isFirst) {
        // Set before the album is opened, so that the pretended device has a picture ready when it
        // is asked.
        engine::Device::Pretend().pickedPicture =
            engine::Files::ContentFolder() + "/pictures/rooms/lantern-lake.webp";
        // The album button can be folded away. It is unfolded only when it is not shown, as a tap
        // on an open menu could close it.
        if (!Shows("albumBtn"))
            tour.Tap("daohangBtn");
        two.Live(0.4);
        tour.Tap("albumBtn");
        tour.Arrive("RelasePhotoView");
        tour.Tap("photodesc");
        tour.Type(Words);
        tour.Tap("Post");
        two.Expect("posts it", Reads(Words));
    }
    // Juno looks for the post only after it has been published.
    two.Meet("posted");
    if (two.isFirst) {
        // Going to another list and back gives the feed a chance to show the post. Only if it is
        // still missing does she pull the list down.
        tour.Tap("findBtn");
        two.Live(0.5);
        tour.Tap("guanzhuBtn");
        two.Live(1);
        if (!Reads(Words)())
            tour.Drag("dongtainewlist", {0, -700}); // pulls it down, which asks for new posts
        two.Expect("finds his post", Reads(Words));
    }
    two.Live(2);
    tour.Snap("feed");
    // The post is looked up again for each tap, because its row may serve another post by then.
    TapBelow(two, PostSaying(Words), "Actions/Like");
    TapBelow(two, PostSaying(Words), "Actions/Comment");
    tour.Arrive("dongtaidetailNode");
    Comment(tour, two, two.isFirst ? "Was it cold?" : "I was there all night.");
    // Nobody goes back before both comments are shown to their writers, so the comparison later
    // has both to find.
    two.Meet("both have said something");
    LeavePost(tour, two);
}

// What both see of it, likes and comments included.
static void ComparePost(Tour& tour, Two& two) {
    // Both take the same way to the feed and ask for new posts, so that each has the other's like
    // and comment before the texts are traded.
    tour.Tap("dongtaiBtn");
    two.Live(0.5);
    tour.Tap("findBtn");
    two.Live(0.5);
    tour.Tap("guanzhuBtn");
    two.Live(1);
    tour.Drag("dongtainewlist", {0, -700}); // asks for what is new
    two.Live(1);
    // Only the actions below the post are compared here. "no post" on one side shows up as a
    // difference.
    Compare(two, "the post in the feed", [] {
        auto post = PostSaying(Words);
        return post ? Texts(post->Find("Actions")) : "no post";
    });
    TapBelow(two, PostSaying(Words), "Actions/Comment");
    two.Live(1.5);
    Compare(two, "the post", [] {
        auto post = Node::FindInWorld(Feed + "dongtaidetailNode/Page/Viewport/Content");
        std::string all = post ? Texts(post->Find("Post/Actions")) : "no post";
        // Adds the labels called "content" from top to bottom, so the order of the comments is
        // compared along with their words.
        for (const auto& label : FromAbove(Node::FindBehaviours<engine::Label>()))
            if (label->ThisNode().IsActive() && label->ThisNode().Name() == "content")
                all += std::string(label->Text()) + " | ";
        return all;
    });
    tour.Snap("post");
    LeavePost(tour, two);
    tour.Tap("homeBtn");
}

// -- What both are shown ----------------------------------------------------------------------------------------------

static void OpenPage(Tour& tour, Two& two) {
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    tour.Tap(Inbox + "Tabs/Messages/Tab");
    two.Live(0.5);
    // Takes the conversation from the list of messages, so the other one's page is reached in a
    // different way than at the start.
    tour.Tap(Inbox + "Lists/Messages/List/Viewport/Content/item(Clone)/Head");
    two.Expect("the other one's page", [] { return CanTap(Person + "Known/More/Home/Visit"); });
}
static void CompareChat(Tour& tour, Two& two) {
    OpenPage(tour, two);
    two.Expect("they are friends", [] { return Shows(Person + "Known/More/Do/Follow/Followed"); });
    tour.Tap(Person + "Known/More/Do/Chat");
    tour.Arrive("MyMessHaoYouView");
    two.Live(1);
    if (!two.isFirst) { // what he posted is in his album
        tour.Tap(Chat + "Write/Bar/Add");
        two.Expect("the album", [] { return CanTap("Photo1"); });
        tour.Tap("Photo1");
        tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Foot/Done");
    }
    // Both wait for the photo first, or the chats could be compared while it is still on its way
    // to Juno.
    two.Expect("a photo", [&] { return ChatLines(two).contains("a photo"); });
    Compare(two, "the chat", [&] { return ChatLines(two); });
    tour.Snap("chat-at-last");
}

void TourNewFriends(Tour& tour) {
    Two two(tour);
    // Each step starts where the one before it ends: BecomeFriends leaves both on a page, Write
    // goes back to it from the chat, and Post leaves it for the feed. The chat comes last, because
    // the photo Milo sends there is the one from his post.
    BecomeFriends(tour, two);
    Write(tour, two);
    Post(tour, two);
    ComparePost(tour, two);
    CompareChat(tour, two);
    two.Meet("the end");
}
