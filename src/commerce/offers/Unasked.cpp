#include "commerce/offers/Unasked.h"

#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Focus.h"
#include "platform/Program.h"
#include "room/Whereabouts.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"
#include "util/GameTool.h"

using brask::uikit::Emvc;

// When something came last, by the server's clock, is kept in the preferences.
static constexpr const char* EveryPage = "unasked";
static std::string KeyOf(EnumUIView page, int kind) {
    return Format("unasked {0} {1}", EnumName(page), ToText(kind));
}
static void Note(const std::string& key) {
    GameTool::SetInt(key, MainAccountData::Instance()->ServerTime());
}
static bool Rests(const std::string& key, int pause) {
    const int since = MainAccountData::Instance()->ServerTime() - GameTool::GetInt(key);
    return GameTool::HasKey(key) && since >= 0 && since < pause;
}

static bool IsWanted(EnumUIView page) {
    std::string only = AppSettings::Get("unasked");
    return only.empty() ? Program::IsPlayed() : only == EnumName(page);
}

// Elsewhere it would come between them and what they do. Two of these are no pages: a button and a bubble, which lie on
// what is there, also in rooms.
static bool IsLookingAround() {
    static constexpr EnumUIView places[] = {
        EnumUIView::HomeView,         EnumUIView::Home3DView,         EnumUIView::MainView,
        EnumUIView::NewMainView,      EnumUIView::DongTainewView,     EnumUIView::ShopView,
        EnumUIView::ShopNewView,      EnumUIView::ShopTwoView,        EnumUIView::PayMoneyView,
        EnumUIView::OnlineRewardView, EnumUIView::PageDescriptionView};
    EnumUIView current{Emvc::Inst()->ViewMgr()->GetCurrentViewId()};
    auto busy = UILoading::Instance();
    bool waits = busy && busy->IsShown(); // for a room, say
    return !waits && !engine::Focus::Current() && Whereabouts::IsNowhere() &&
           std::ranges::find(places, current) != std::end(places);
}

bool Unasked::MayShow(EnumUIView page, int kind) {
    constexpr int day = 24 * 3600, pause = 600; // seconds
    if (!IsWanted(page) || !IsLookingAround())
        return false;
    // What they have a right to doesn't wait behind offers, and of the hub's cards the server says when they come.
    return page == EnumUIView::SignInView || page == EnumUIView::HomeJumpView ||
           !(Rests(EveryPage, pause) || Rests(KeyOf(page, kind), day));
}

void Unasked::Came(EnumUIView page, int kind) {
    Went(page, kind);
    SendMessage(GameCustomEvent::HotLimit);
}

void Unasked::Went(EnumUIView page, int kind) { Note(KeyOf(page, kind)); }
void Unasked::OnHotLimit() { Note(EveryPage); }
void Unasked::GoWithHub(const Callback<>& leave) {
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CLOSE_HOME_VIEW,
                                          Callback<Any>([leave](const Any&) { leave(); }));
}
