#include "commerce/offers/Unasked.h"

#include "config/AppSettings.h"
#include "engine/input/Focus.h"
#include "platform/Program.h"
#include "room/Whereabouts.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"

#include <map>

using brask::uikit::Emvc;

// Until when they rest: each of the pages by itself, and all of them.
static PerWorld<std::map<std::pair<EnumUIView, int>, double>> ownRests;
static PerWorld<double> rest;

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
    bool waits = busy && busy->IsShown(); // the user waits for something, such as a room
    return !waits && !engine::Focus::Current() && Whereabouts::IsNowhere() &&
           std::ranges::find(places, current) != std::end(places);
}

bool Unasked::MayShow(EnumUIView page, int kind) {
    if (!IsWanted(page) || !IsLookingAround())
        return false;
    // The present of the day doesn't wait behind offers, and the server says when the hub's cards come.
    return page == EnumUIView::SignInView || page == EnumUIView::HomeJumpView ||
           Clock::SinceStart() >= std::max(*rest, (*ownRests)[{page, kind}]);
}

void Unasked::Came(EnumUIView page, int kind) {
    Went(page, kind);
    SendMessage(GameCustomEvent::HotLimit);
}

void Unasked::Went(EnumUIView page, int kind) {
    (*ownRests)[{page, kind}] = Clock::SinceStart() + 180;
}
void Unasked::OnHotLimit() { *rest = Clock::SinceStart() + 60; }
void Unasked::GoWithHub(const Callback<>& leave) {
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CLOSE_HOME_VIEW,
                                          Callback<Any>([leave](const Any&) { leave(); }));
}
