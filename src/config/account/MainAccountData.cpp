/*
 * Turns a login's reply into the account that others reach through Instance(), and then keeps its
 * time, money and VIP standing. SignIn checks the reply first, fills a new object and only then
 * makes it the instance, so a refused reply leaves the earlier account in place. The time methods
 * all count on from servertime and curtime, which are taken together at the login. Changes to
 * money and standing are sent out as messages once the fields hold their new values.
 */
#include "config/account/MainAccountData.h"

#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "engine/web/OwnServers.h"
#include "net/ServerDay.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "proto/records/OnlineTimePVE.h"
#include "proto/records/UserClothElementData.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/GameTool.h"

#include <chrono>

DESCRIBE(MainAccountData, Record, FIELDS(token, cdn_url, userBase, userMould))
DESCRIBE(MainAccountData::UserBase, Record,
         FIELDS(user_id, nickname, cnickname, avatar, gender, country, province, city, login_tday,
                login_cday, mould_id, jb, zs, age, birth, pets_id, language, follow_num,
                is_today_sign, sign_day_num, vip_level, vip_etime, vip_growth, user_level,
                total_time))
DESCRIBE(MainAccountData::_UserMould, Record,
         FIELDS(mould_face, mould_body, mould_wear, mould_gender, element_data))
DESCRIBE(MainAccountData::User_Info, Record,
         FIELDS(user_id, nickname, cnickname, avatar, age, gender, country, city, province, follow,
                zan_num, follow_num, fans_num, scene_num, circle_num, zan_num_user, in_black))
DESCRIBE(MainAccountData::ModelSizeData, VantaClient::BaseResponse, FIELDS(model_size))

PerWorld<Shared<MainAccountData>> MainAccountData::instance;

// Both are defined here, where OnlineTimePVE and UserClothElementData are complete types; the
// header only declares them.
MainAccountData::MainAccountData() = default;
MainAccountData::~MainAccountData() = default;

// -- The login's reply -------------------------------------------------------------------------------

// Nothing works without these; whatever else is missing keeps its default.
static Result<void> Check(const Json& reply) {
    for (const char* name : {"app_setting", "user_base", "user_mould"})
        if (!reply[name].IsObject())
            return engine::Failure(Format("the login's reply has no \"{0}\"", name));
    // OwnId() gives "" for nobody, so an account with an empty id would look as if no one were
    // signed in.
    if (reply["token"].AsText().empty() || reply["user_base"]["user_id"].AsText().empty())
        return engine::Failure("the login's reply names no token or no user");
    // Has to read as a whole number, because every server time is counted on from it.
    if (!engine::ParseInteger(reply["t"].AsText()))
        return engine::Failure("the login's reply has no time");
    return {};
}

static List<Text> Texts(const Json& json) {
    List<Text> texts = List<Text>::Empty();
    for (const Json& text : json.Items())
        texts.push_back(text.AsText());
    return texts;
}

Result<void> MainAccountData::SignIn(const Json& reply) {
    if (auto checked = Check(reply); !checked)
        return checked;
    auto account = Create<MainAccountData>();
    // These two belong together: the server's second and the moment on our own clock when it was
    // taken. Work done between them would make server time run late by as much.
    account->servertime = reply["t"].AsInt();
    account->curtime = Clock::SinceStart();
    account->token = reply["token"].AsText();

    const Json& settings = reply["app_setting"];
    account->app_setting = settings;
    account->cdn_url = settings["cdn_url"].AsText();
    engine::OwnServers::Add(account->cdn_url);
    account->scene_special_jump = settings["scene_special_jump"].AsText();
    account->party_rand_each_time = settings["party_rand_each_time"].AsFloat();
    account->party_rand_max_times = settings["party_rand_max_times"].AsInt();

    account->user = reply["user"];
    account->user_base = reply["user_base"];
    account->user_pets = reply["user_pets"];
    engine::FromJson(*account->userBase, reply["user_base"]);
    // Has to follow FromJson, which sets the nickname from the reply.
    account->userBase->nickname = engine::Replace(account->userBase->nickname, "\r", "");
    engine::FromJson(*account->userMould, reply["user_mould"]);
    account->is_new = account->userMould->mould_wear.empty();
    account->day_first = reply["day_first"].AsText() == "1";
    account->first_pay = reply["first_pay"].AsText() == "1";
    account->google_star = reply["google_star"].AsInt();

    // The four values set after this call are static and belong to no account object, so each
    // sign-in has to overwrite what the user before left there. Until the instance is replaced,
    // Instance() still gives the earlier account or none.
    DataController::GameInfo(settings);
    *Gender = account->userBase->gender;
    *guide_home = reply["user_guide_home"].AsText() != "-1";
    *user_guide_newer = Texts(reply["user_guide_newer"]);
    *blockUser = Texts(reply["black"]);
    // Comes last, so whoever asks for the instance finds it filled.
    Instance() = account;
    Log::Info("user_id: " + account->userBase->user_id);
    return {};
}

// -- Time, money and standing ------------------------------------------------------------------------

int MainAccountData::ServerTime() const {
    // A second that has begun counts as a whole one. With servertime 1000 and curtime 20, a clock
    // at 25.3 gives 1006.
    return servertime + int(std::ceil(Clock::SinceStart() - curtime));
}

double MainAccountData::ExactServerTime() const {
    constexpr double Near = 3, Sure = 0.25;
    // Up to a second too little: `servertime` has no fraction.
    double right = servertime + Clock::SinceStart() - curtime;
    auto heard = ServerDay::Time();
    // Otherwise it comes from another clock.
    const bool isHeard = heard && std::abs(*heard - right) < Near;
    if (isHeard)
        right = *heard;
    double here =
        std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
    // Without a heard time the count itself may be up to a second behind, so the device is given 3
    // seconds of room instead of a quarter.
    return std::abs(here - right) < (isHeard ? Sure : Near) ? here : right;
}

// Adds in long long and clamps, since int overflow is undefined: INT_MAX plus 1 stays INT_MAX.
static void Add(int& total, int change) {
    total = int(std::clamp<long long>((long long)total + change, INT_MIN, INT_MAX));
}

// Both arguments are changes, negative when something is spent; the message carries the new
// totals, coins first.
void MainAccountData::CalculateMoney(int jb, int zs) {
    Log::Info(Format("计算金钱 金币:{0} 钻石:{1}", jb, zs));
    Add(userBase->jb, jb);
    Add(userBase->zs, zs);
    SendMessage(GameCustomEvent::CalculateMoneyEvent, std::vector<int>{userBase->jb, userBase->zs});
}

// Cut, not rounded: nobody has more than they read.
static std::string InThousands(long long amount) {
    const bool isLess = std::abs(amount) < 1'000'000;
    // Counts in tenths of the unit, and the division cuts: 123456 gives 1234 and "123.4K", 1999999
    // gives 19 and "1.9M".
    const long long tenths = amount / (isLess ? 100 : 100'000);
    // The sign stays with the whole part only: -123456 gives -1234 tenths and so "-123.4K".
    return Format("{0}.{1}{2}", tenths / 10, std::abs(tenths % 10), isLess ? "K" : "M");
}

std::string MainAccountData::MoneyNumShow(int num) {
    constexpr long long InFull = 99'999;
    // Widened first, because the absolute value of INT_MIN doesn't fit an int.
    if (std::abs((long long)num) > InFull)
        return InThousands(num);
    std::string text = ToText(num);
    // Works from the right, so places further left stay valid after an insertion. For "12480" the
    // only place is 2, which gives "12,480". A minus sign moves the limit to 1, so "-480" gets no
    // comma behind the sign.
    for (int place = int(text.size()) - 3; place > int(num < 0); place -= 3)
        text.insert(std::size_t(place), ",");
    return text;
}

std::string MainAccountData::MoneyNumShow(const std::string& numStr) {
    auto number = engine::ParseInteger(numStr);
    // A number too big for int is refused like a text that is no number: it is logged and shown as
    // "0".
    if (number && std::in_range<int>(*number))
        return MoneyNumShow(int(*number));
    Log::Error("输入的不是数字：" + numStr);
    return "0";
}

static void TellStanding() {
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
}

// Asking may change the account: after the end the level drops to 0 and the change is announced.
// In the very second of vip_etime it still holds. vip_etime itself stays, so later calls return
// true again. Needs an instance for the time, unless it holds for ever.
bool MainAccountData::UserBase::IsVIPEnd() {
    if (vip_etime == -1 || vip_etime >= Instance()->ServerTime())
        return false;
    vip_level = 0;
    TellStanding();
    return true;
}

void MainAccountData::UserBase::UpdataVIPInfo(int level, int etime, int growth) {
    vip_level = level;
    vip_etime = etime;
    vip_growth = growth;
    TellStanding();
}

void MainAccountData::UserOnlineList(const Callback<>& callback, const Callback<>& refused) {
    // Suppose this was asked at 10 and another list was stored at 12: the answer is dropped and
    // the list asked for again, with the same callbacks.
    auto take = [=, this](const Json& reply) {
        // An older answer: a present may have been taken since.
        if (onlineListTime > WebManager::AskedAt())
            return UserOnlineList(callback, refused);
        // Set before the callback, which thus finds the list and its time in step.
        onlineListTime = Clock::SinceStart();
        onlineTime = engine::FromJson<OnlineTimePVE>(reply);
        callback();
    };
    SharedCall::Ask(
        PROTOCOLS::userOnlineList, {}, {this, take}, [refused](const Json&) { refused(); },
        Asking::Quiet);
}
