// Photo mode, as a user has it.
#include "engine/controls/InputField.h"
#include "engine/input/Touch.h"
#include "media/PersonViewConfig.h"
#include "media/photo/PhotoGraphItem.h"
#include "media/photo/PhotoTagBar.h"
#include "room/Whereabouts.h"
#include "tests/SignedIn.h"

// Drives photo mode through its real pages with a signed-in user: a test fills
// PersonViewConfig::photobgdic, opens the page by message, and then touches items and buttons. The
// dictionary is static and has to be filled before the page opens. Pages and pictures come with a
// delay, so most steps repeat inside Await until they succeed.
struct PhotoModeTest : SignedIn {
    // The page must be open and have an item with this id, as the result of the search is used
    // unchecked.
    static Ref<PhotoGraphItem> Item(const std::string& id) {
        auto items = Node::FindBehaviours<PhotoGraphItem>();
        return *std::ranges::find(items, id, &PhotoGraphItem::id);
    }
    // Tries again until the button exists and takes the tap, so it also serves for pages that are
    // still opening.
    static void Tap(const std::string& button) {
        Await([&] {
            auto node = Node::FindInWorld(button);
            return node && engine::Touch::Tap(node);
        });
    }
    static void OpenWithStickers() {
        PersonViewConfig::photobgdic = {{"Stickers", PersonViewConfig::Stickers()}};
        SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    }
    static Ref<PhotoGraphItem> AddSticker() {
        auto item = Item(PersonViewConfig::Stickers().front()->id);
        Await([&] { return bool(item->Shown()); });
        EXPECT_TRUE(engine::Touch::Tap(&item->ThisNode()));
        return item;
    }
};

TEST_F(PhotoModeTest, ABackdropThatCantBeHadIsntChosen) {
    AllowErrors("gone");
    auto gone = PersonViewConfig::Pictures::Empty();
    // One backdrop of each kind, with "gone" in its url, the word that AllowErrors lets pass.
    for (auto kind : {photobgtype::space, photobgtype::plane}) {
        auto place = Create<photobgdata>();
        place->id = place->url = Format("gone{0}", int(kind));
        place->type = ToText(int(kind));
        gone.push_back(place);
    }
    PersonViewConfig::photobgdic = {{"Places", gone}};
    SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    for (const auto& place : gone) {
        auto item = Item(place->id);
        Await([&] { return bool(engine::Touch::Tap(&item->ThisNode())); });
        // The item is marked at the tap and loses the mark when the load fails. Waiting just for
        // the second state could succeed before the tap has worked.
        Await([&] { return item->IsChosen(); });
        Await([&] { return !item->IsChosen(); });
    }
}

TEST_F(PhotoModeTest, AStickerThatNoFingerReachesComesBack) {
    OpenWithStickers();
    auto item = AddSticker();
    Ref<Node> sticker = &Node::FindBehaviour<PhotoTagBar>()->ThisNode();
    auto page = Node::FindInWorld("UGUI/UILayerPop/PhotoGraphView/PhotoGraphView");
    // Puts the sticker under the Close button, where touches no longer get to it. The second tap
    // on its item must then bring this same sticker back.
    sticker->SetPosition(page->Find("Close")->Position());
    ASSERT_FALSE(engine::Touch::CanReach(sticker));
    ASSERT_TRUE(engine::Touch::Tap(&item->ThisNode()));
    EXPECT_TRUE(engine::Touch::CanReach(sticker));
}

TEST_F(PhotoModeTest, StickersGoOnlyWithAYes) {
    OpenWithStickers();
    // An open page without stickers has nothing to lose, so it doesn't hold anybody back.
    EXPECT_TRUE(Whereabouts::IsNowhere());
    AddSticker();

    const std::string page = "UGUI/UILayerPop/PhotoGraphView/PhotoGraphView",
                      question = "UGUI/UILayerPop/LeaveQuestion/Box/Buttons/";
    bool isOnTheWay = false;
    Whereabouts::LeaveFirst([&] { isOnTheWay = true; }); // a friend's invitation asks them to leave
    // The question comes up for two reasons, an invitation and the Close button. Staying must drop
    // the invitation, and keep page and sticker in both cases.
    Tap(question + "Stay");
    Tap(page + "/Close");
    Tap(question + "Stay");
    EXPECT_FALSE(isOnTheWay);
    ASSERT_TRUE(Node::FindBehaviour<PhotoTagBar>());
    Tap(page + "/Close");
    Tap(question + "Leave");
    Await([&] { return !Node::FindInWorld(page); });
}

TEST_F(PhotoModeTest, WhoeverHasWrittenToThePhotoIsAskedOnce) {
    OpenWithStickers();
    AddSticker();
    Tap("UGUI/UILayerPop/PhotoGraphView/PhotoGraphView/Sheet/Take");
    auto words = [] { return Node::FindInWorld("photodesc"); };
    Await([&] { return bool(words()); });
    words()->Get<engine::InputField>()->SetText("Hearts");

    bool isOnTheWay = false;
    Whereabouts::LeaveFirst([&] { isOnTheWay = true; });
    Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    // The sticker is still there below the written words. If it raised a question of its own,
    // nobody would answer it and this wait would fail.
    Await([&] { return isOnTheWay; });
}
