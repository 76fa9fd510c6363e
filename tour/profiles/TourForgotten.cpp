// The tour through what somebody sees on a phone where somebody else has signed out: nothing of them. And what they hadn't
// saved themselves is there again.
#include "account/channel/UIChangeAccountControl.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/files/Content.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "hub/HomeTab.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"
#include "tour/profiles/Friends.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Words = "UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/Write/Bar/Words/";

// On all pages there are, also those that don't show.
static std::string TextWith(const std::string& part) {
    // Hidden pages count too, because a text that is still kept there would show again when its
    // page opens. The whole text of the label is returned, which lets a failure say what was
    // found; an empty one means that nothing matches.
    for (const auto& label : Node::FindBehaviours<engine::Label>(Inactive::Include))
        if (label->Text().contains(part))
            return label->Text();
    return "";
}

static void OpenChat(Tour& tour, const std::string& whom) {
    ChatController::Open(whom, ChatDataModel::FromFriends, "");
    tour.Arrive("MyMessHaoYouView");
}

// Opens all that shows something of the user, and calls `look` at each.
static void GoThrough(Tour& tour, const std::string& friendId,
                      const std::function<void(const std::string& page)>& look) {
    using enum GameCustomEvent;
    // The chat stands apart from the pages in the loop because it opens for a certain person and
    // not by a plain event.
    OpenChat(tour, friendId);
    look("chat");
    SendMessage(CLOSE_MyMessHaoYou_VIEW);
    for (auto [page, open, close] :
         {std::tuple{"inbox", OPEN_MyMessage_VIEW, CLOSE_MyMessage_VIEW},
          {"code", Open_QRCodeView, Close_QRCodeView},
          {"album", OPEN_PhotoVideo_VIEW, CLOSE_PhotoVideo_VIEW},
          {"visitors", OPEN_MyMessLaiFang_VIEW, CLOSE_MyMessLaiFang_VIEW}}) {
        // Each page is closed again before the next one opens, and `look` runs while it is still
        // open.
        SendMessage(open);
        tour.Wait(1);
        look(page);
        SendMessage(close);
    }
    SendMessage(Home_Change_Tab, HomeTab::my);
    tour.Arrive("MyCenter");
    look("own page");
    // Ends on the home tab, so that another walk or the plaza can start from the hub.
    SendMessage(Home_Change_Tab, HomeTab::home);
}

// For instance another phone has taken the account.
static void SignOutWhileBuilding(Tour& tour) {
    // Cleo is signed in when this begins and signs in again below, so what she left unsaved is
    // offered to the user it belongs to.
    OpenHome(tour);
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(1);
    // The row may not be there, so it is tested before its node is used.
    tour.Expect(offer && engine::Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    tour.Wait(1);
    // Signs out with the thing still being placed: nothing has been saved, and the home hasn't
    // been left.
    UIChangeAccountControl::Inst()->Logout();
    tour.Arrive("UILogin");
    SignInAs(tour, "Cleo");
    OpenHome(tour);
    tour.Arrive("UGUI/UILayerPop/ReLink");
    tour.Picture("what-was-built");
    // Turns the offer down, and then leaves the home in the usual way.
    tour.Tap("UGUI/UILayerPop/ReLink/GB/Cancel");
    LeaveHome(tour);
}

void TourForgotten(Tour& tour) {
    SignInAsJuno(tour);
    const std::string juno = OwnId();
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::string miaId = mia->id;
    mia->Ask("message/messagePrivateSend",
             {{"uid", juno}, {"sub_type", "1"}, {"content", "A secret"}});
    bool isSent = false;
    // The reply comes later and writes to `isSent` in this function, so the wait below must end
    // before anything else goes on.
    WebManager::GetInstance()->UploadFileImage(
        PROTOCOLS::uploaduploadAlbum, "greenhouse",
        engine::Content::Read("pictures/rooms/greenhouse.webp").value(),
        [&](const Json&) { isSent = true; }, {}, "image");
    tour.Until([&] { return isSent; }, "the album isn't filled");
    // The first walk, as Juno, makes sure that the message and the photo really are on the phone.
    // Without it the second walk could find nothing and would prove nothing. It also leaves the
    // pages filled with what has to be forgotten.
    GoThrough(tour, miaId, [&](const std::string& page) {
        if (page == "album")
            tour.Arrive("Photo1");
        if (page == "chat")
            tour.Until([] { return !TextWith("A secret").empty(); }, "Mia's message doesn't come");
    });
    OpenChat(tour, miaId);
    tour.Tap(Words + "Field");
    // This text is never sent, so it exists on the phone alone, as a draft in the field.
    tour.Type("Another secret");

    UIChangeAccountControl::Inst()->Logout(); // in the middle of writing
    tour.Arrive("UILogin");
    SignInAs(tour, "Cleo");
    // If the id stayed the same, the search for what is left of Juno would be about the wrong
    // user.
    tour.Expect(OwnId() != juno, "the user is still the same");
    auto look = [&](const std::string& page) {
        tour.Picture(page);
        // "secret" finds both Mia's "A secret" and the draft "Another secret". The id is looked
        // for with "ID " before it, so that the same digits elsewhere don't count.
        for (const std::string& part : {std::string("Juno"), std::string("secret"), "ID " + juno})
            tour.Expect(TextWith(part).empty(), page + " still has: " + TextWith(part));
        tour.Expect(page != "album" || !Node::FindInWorld("Photo1"), "the photo is still there");
    };
    // Cleo opens the chat with Mia too, the same person as before, since a chat kept by the other
    // person's id alone would show Juno's messages here.
    GoThrough(tour, miaId, look);
    EnterPlaza(tour);
    look("plaza");
    LeavePlaza(tour);
    SignOutWhileBuilding(tour);
}
