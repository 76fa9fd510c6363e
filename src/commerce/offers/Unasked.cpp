#include "commerce/offers/Unasked.h"

#include "app/Host.h"
#include "config/AppSettings.h"
#include "engine/input/Focus.h"
#include "room/RoomSync.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

constexpr double SamePause = 180, AnyPause = 60; // seconds

static PerWorld<Map<int, double>> restsUntil; // by page
static PerWorld<double> allRestUntil;

static bool IsWanted(EnumUIView page) {
    std::string only = AppSettings::Get("unasked");
    return only.empty() ? Host::IsPlayed() : only == EnumName(page);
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
    return !engine::Focus::Current() && !RoomSync::GetInstance()->IsInRoom() &&
           std::ranges::find(places, current) != std::end(places);
}

// What they have a right to doesn't wait behind offers.
static bool Rests(EnumUIView page) {
    const double* rest = restsUntil->Get(int(page));
    double now = Clock::SinceStart();
    return page != EnumUIView::SignInView && (now < *allRestUntil || (rest && now < *rest));
}

bool Unasked::MayShow(EnumUIView page) {
    return IsWanted(page) && IsLookingAround() && !Rests(page);
}

void Unasked::Came(EnumUIView page) {
    Went(page);
    SendMessage(GameCustomEvent::HotLimit);
}

void Unasked::Went(EnumUIView page) { (*restsUntil)[int(page)] = Clock::SinceStart() + SamePause; }
void Unasked::OnHotLimit() { *allRestUntil = Clock::SinceStart() + AnyPause; }
