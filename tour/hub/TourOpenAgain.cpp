// Each page that a plain message opens over the hub opens again, also when the shop lay over it, and the phone's key leads
// back from it.
#include "engine/input/Pointers.h"
#include "hub/HomeTab.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/MessageForms.h"

#include <regex>
#include <set>

using brask::uikit::Emvc;

// Gathers the names of the views that are shown, leaving out empty entries. It returns a sorted
// set because set_difference and includes below need both sides in the same order.
static std::set<std::string> Shown() {
    std::set<std::string> shown;
    for (const auto& view : Emvc::Inst()->ViewMgr()->Shown())
        if (view && view->IsShow())
            shown.insert(view->ViewName());
    return shown;
}

// Not those that lead into another place, or stand in one.
static bool OpensAPage(int message, const std::string& name) {
    static const std::regex opens(
        "open|^(SystemSetingView|MakingFriendView|QRCodeScanView|MyQRCodeView|"
        "PayMoneyView|ZLDynamicView)$",
        std::regex::icase);
    // These are searched for anywhere in a name and in any case, so short ones reach far: SK also
    // rules out a name with "task" in it. OPEN_SHOP_VIEW passes the first pattern and is dropped
    // by this one.
    static const std::regex elsewhere(
        "LOGIN|LOAD|PTK|DDT|RunBall|GAME|SCENEHOME|RTC|REFRESH|UIANIMAKER|"
        "Decoration|RoleCreate|HOME_VIEW|HOME3D|GUCCREATE|MAIN_VIEW|NEW_MAIN|"
        "PHOTOGRAPH|RECORDVIDEO|MASKGUIDE|SCENEPRE|OPEN_SHOP_VIEW|CHARACTER|"
        "CUSTOMROLE|LRS|SK|DAN|SOULMATCH|EDITORICON|ENTER_|VIDEO",
        std::regex::icase);
    // The message is sent without data, so only plain ones will do, and one that nobody listens to
    // could open nothing.
    return FormOfMessage(message) == MessageForm::Plain && std::regex_search(name, opens) &&
           !std::regex_search(name, elsewhere) && Emvc::Inst()->EventBus()->HasEventType(message);
}

// Such a page is left with its place, or has one way on.
static bool IsPartOfAPlace(const std::string& name) {
    // Unlike in the two patterns above, upper and lower case count here.
    static const std::regex parts(
        "WIS|SUGAR|PET_VIEW|SingleData|StartLearn|UniversalMatch|CREATE_BAG|PLAYMATE_VIEW|"
        "MyMessage_VIEW|NewsFeed|OpenPag|SceneRoleSchedule|JumpToAPP");
    return std::regex_search(name, parts);
}

void TourOpenAgain(Tour& tour) {
    SignInAsJuno(tour);
    int tried = 0;
    for (const auto& [message, name] : NamesOf(GameCustomEvent()).Values()) {
        if (!OpensAPage(int(message), std::string(name)))
            continue;
        // Each message starts from the same hub, so that what an earlier one opened isn't taken
        // for part of it.
        Emvc::Inst()->ViewMgr()->PopAllView(true);
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
        tour.Wait(0.3);
        auto before = Shown();
        SendMessage(GameCustomEvent(message));
        tour.Wait(0.3);
        std::set<std::string> opened;
        // With A and B shown before and A, B and C now, opened holds just C.
        std::ranges::set_difference(Shown(), before, std::inserter(opened, opened.end()));
        // A message that shows nothing new is no miss; it just isn't counted as tried.
        if (opened.empty())
            continue;
        ++tried;
        // The shop is laid over the page and taken away again before the same message is sent a
        // second time.
        SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::shangcheng);
        tour.Wait(0.3);
        SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::home);
        SendMessage(GameCustomEvent(message));
        tour.Wait(0.3);
        // All that opened the first time must be there again; further views do no harm.
        if (!std::ranges::includes(Shown(), opened))
            tour.Miss(std::string(name) + " opens nothing any more");
        for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
            engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
            tour.Wait(0.4);
        }
        // It is a miss only if everything that opened is still shown: of C and D, it is enough
        // that D closes.
        if (!IsPartOfAPlace(std::string(name)) && std::ranges::includes(Shown(), opened))
            tour.Miss("the phone's key leaves open what " + std::string(name) + " opens");
        LandScapeChange::ScreenOrientation(false); // some turn it, since they stand in rooms
    }
    // Messages that are skipped raise no miss, so without this the tour would pass even if nothing
    // opened. At least 41 have to get as far as the second try.
    tour.Expect(tried > 40, "most pages don't open at all");
}
