/*
 * Shows the presents of the week, counts down to midnight and collects today's present. SignInView
 * hands the days to UISignIn, which fills one cell for each and keeps today's reward. OnTake uses
 * that reward when the server's answer names none. Closing the page and going on are left to
 * SignInController.
 */
#include "commerce/offers/SignInView.h"

#include "assets/cache/ResourceUtility.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/offers/OwnFigure.h"
#include "commerce/offers/SignInController.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/account/ServerNow.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/DateTime.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/Attach.h"

DESCRIBE(SignListMsg, Record, FIELDS(day, reward))
DESCRIBE(UISignIn, Behaviour,
         FIELDS(node_List, Last, DayNumber, timeCountDown, btn_take, btn_close))
DESCRIBE(SignInView, brask::uikit::BaseView)

// -- The days --------------------------------------------------------------------------------------------------------

std::string UISignIn::UntilMidnight(DateTime now) {
    using namespace std::chrono;
    // At 20:15:48 this gives 24:00:00 - 20:15:48 = 03:44:12. Whole seconds are cut off first, so
    // the text changes exactly with the second.
    auto second = floor<seconds>(now);
    return FormatDate(DateTime(floor<days>(now) + days(1) - second), "HH:mm:ss");
}

void UISignIn::PerFrame() {
    // The server's time counts, shown in the local zone; a wrong clock on the phone doesn't shift
    // the countdown. The text is only set when the second has changed.
    DateTime now = LocalTime(ServerNow());
    if (auto second = std::chrono::floor<std::chrono::seconds>(now); second != second_) {
        second_ = second;
        timeCountDown->SetText(UntilMidnight(now));
    }
}

// The first of what a day brings stands for it.
std::string UISignIn::ShowPresent(const Ref<Node>& cell, const Shared<RewardData>& reward) const {
    // Sets the picture and returns the name for the cell. A thing goes before money, and coins
    // before diamonds. With none of them the name is empty and the picture stays as it was.
    auto picture = cell->FindDeep("Thing")->Get<engine::Picture>();
    const auto& money = Get<Attach>()->sprites;
    auto things = reward ? reward->GetRewardThingDatas() : List<Shared<RewardThingData>>();
    if (!things.empty()) {
        VantaClient::ResourceUtility::SetWebIcon(picture, things[0]->icon);
        return Translated(things[0]->name);
    }
    const int coins = reward ? reward->reward_jb : 0, diamonds = reward ? reward->reward_zs : 0;
    if (coins <= 0 && diamonds <= 0)
        return "";
    // The sprites in Attach must keep this order: coins first, diamonds second.
    picture->SetSprite(money.at(coins > 0 ? 0 : 1));
    return coins > 0 ? Translated("{0}金币", {MainAccountData::MoneyNumShow(coins)})
                     : Translated("{0}钻石", {MainAccountData::MoneyNumShow(diamonds)});
}

void UISignIn::Show(const List<Shared<SignListMsg>>& days, int taken) {
    today_ = nullptr;
    // The list holds every day but the last, which has a cell of its own. With six cells in the
    // list and two presents taken, today is 2 and the heading says day 3 of 7. The clamp keeps
    // today on the last cell when all are taken.
    const int last = node_List->ChildCount(), today = std::clamp(taken, 0, last);
    DayNumber->SetText(Format(Translated("第{0}天，共{1}天"), today + 1, last + 1));
    for (const auto& present : days) {
        // The server counts days from 1, the cells from 0. Days without a cell are skipped, so "0"
        // becomes -1 and is left out.
        const int day = engine::ToInt(present->day) - 1;
        if (day < 0 || day > last)
            continue;
        Ref<Node> cell = day < last ? node_List->Child(day) : Last;
        std::string name = ShowPresent(cell, present->reward);
        auto label = cell->FindDeep("Day")->Get<engine::Label>();
        label->SetText(day == today ? Translated("今天") : Format(Translated("第{0}天"), day + 1));
        if (day == today) {
            label->SetColour(engine::Theme::Current().colours["accent_text"]);
            // OnTake reads this through Today(). It stays null if the list has no entry for today.
            today_ = present->reward;
        }
        cell->FindDeep("Name")->Get<engine::Label>()->SetText(name);
        cell->FindDeep("Today")->SetActive(day == today);
        // Not every cell needs a tick, so a missing one is accepted.
        if (auto tick = cell->FindDeep("Taken"))
            tick->SetActive(day < today);
    }
}

// -- The page --------------------------------------------------------------------------------------------------------

void SignInView::OnCreate() {
    BaseView::OnCreate();
    view = Frame()->Get<UISignIn>();
    view->btn_take->clicked.Add({this, &SignInView::OnTake});
    // Goes through the controller, so that GoOn runs as well; closing the view here would skip it.
    view->btn_close->clicked.Add({this, [this] { SendMessage(GameCustomEvent::CLOSE_SIGN_VIEW); }});
}
void SignInView::OnActive() { OwnFigure::Show(Frame()->GetBelow<AvatarStage>()); }

void SignInView::OnOpen(const List<Shared<SignListMsg>>& days) {
    view->Show(days, MainAccountData::Instance()->userBase->sign_day_num);
}

// -- Taking it -------------------------------------------------------------------------------------------------------

// The answer counts also when this page has gone.
void SignInView::OnTake() {
    // Today's reward is copied at the tap and the lambda doesn't hold the page, so the answer
    // needs neither. Only when the reply has no reward are today's coins and diamonds added to the
    // purse here.
    auto taken = [today = view->Today()](const Json& reply) {
        auto reward = engine::FromJson<RewardData>(reply["reward"]);
        if (!reward && today) // an earlier answer with the reward got lost
            Purse::Receive({today->reward_jb, today->reward_zs});
        SignInController::Instance()->OnTaken(reward ? reward : today);
    };
    SharedCall::Ask(PROTOCOLS::userSign, {}, Callback<Json>(taken), {this, &SignInView::OnRefused});
}

void SignInView::OnRefused(const Json& refusal) {
    // Passing null marks today as taken and closes the page without showing a reward. After any
    // other refusal the page stays open for another try.
    if (refusal["code"].AsText() == "110192") { // taken on another phone
        Toast("今日已签到");
        return SignInController::Instance()->OnTaken(nullptr);
    }
    SayWhy(refusal, "领取失败，请再试一次");
}
