// The tour through the pages that a plain message opens, the other way round: in a room on an upright screen, and over the
// hub on a wide one. Each of their buttons must be on the screen; how they look is for somebody to see.
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/MessageForms.h"

#include <regex>

using brask::uikit::BaseView, brask::uikit::Emvc;

static std::vector<Ref<BaseView>> Shown() {
    std::vector<Ref<BaseView>> shown;
    for (const auto& view : Emvc::Inst()->ViewMgr()->Shown())
        if (view && view->IsShow())
            shown.push_back(view.As<BaseView>());
    return shown;
}

// What scrolls comes into sight by itself.
static std::string Outside(const BaseView& page) {
    const Vector2 screen = engine::Device::ScreenSize();
    std::string outside;
    for (const auto& button : page.Frame()->GetAllBelow<engine::Button>()) {
        const Node& node = button->ThisNode();
        if (node.GetAbove<engine::ScrollView>())
            continue;
        const Vector2 middle = engine::Canvas::ToPixel(node, node.Rectangle().Area().Centre());
        if (middle.x < 0 || middle.y < 0 || middle.x > screen.x || middle.y > screen.y)
            outside += node.Name() + " ";
    }
    return outside;
}

// But for those that lead elsewhere.
static void OpenAll(Tour& tour, const std::regex& messages) {
    static const std::regex elsewhere(
        "LOGIN|LOAD|PTK|DDT|RunBall|GAME|SCENEHOME|RTC|REFRESH|UIANIMAKER|"
        "Decoration|RoleCreate|HOME|GUCCREATE|MAIN|PHOTOGRAPH|RECORDVIDEO|"
        "MASKGUIDE|SCENEPRE|CHARACTER|CUSTOMROLE|LRS|SK|DAN|SOULMATCH|"
        "EDITORICON|ENTER_|VIDEO|ZLDynamic|CLOSE|RELEASESCENE|DrawGuess",
        std::regex::icase);
    const bool isWide = *LandScapeChange::isLandscape;
    for (const auto& [message, name] : NamesOf(GameCustomEvent()).Values()) {
        if (FormOfMessage(int(message)) != MessageForm::Plain ||
            !std::regex_search(std::string(name), messages) ||
            std::regex_search(std::string(name), elsewhere) ||
            !Emvc::Inst()->EventBus()->HasEventType(int(message)))
            continue;
        const auto before = Shown();
        SendMessage(GameCustomEvent(message));
        tour.Wait(1.2);
        for (const auto& page : Shown()) {
            if (std::ranges::find(before, page) != before.end())
                continue;
            tour.Picture(name);
            if (std::string outside = Outside(*page); !outside.empty())
                tour.Miss(std::string(name) + " has buttons beyond the screen: " + outside);
            Emvc::Inst()->ViewMgr()->CloseView(page);
        }
        if (*LandScapeChange::isLandscape != isWide) // a page that turns the screen for itself
            LandScapeChange::ScreenOrientation(isWide);
        tour.Wait(0.3);
    }
}

void TourTurned(Tour& tour) {
    SignInAsJuno(tour);
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(1);
    OpenAll(tour,
            std::regex(
                "^(Open_AddFriendView|Open_QRCodeView|QRCodeScanView|MyQRCodeView|MakingFriendView|"
                "OPEN_MyMess.*|OPEN_UIOPTION_.*|PayMoneyView|OPEN_Task_VIEW)$"));
    GoTo(tour, "moon-garden");
    tour.Arrive("UIRefreshScene");
    tour.Wait(3);
    LandScapeChange::ScreenOrientation(false);
    tour.Wait(1);
    OpenAll(tour, std::regex("^(OPEN_.*|.*_Open|.*View)$"));
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(2);
    LeaveRoom(tour);
}
