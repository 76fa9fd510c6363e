/*
 * Asks the server for boxes and for what is in them, and keeps each box under the user's id and
 * the activity's. Pages call BoolCharge before GetRewardData. A draw that fails, or whose page is
 * gone, drops the kept box, so that the next GetBlindInfos asks the server again.
 */
#include "hub/boxes/EyelessBoxFirstProxy.h"

#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(ClickBlindReward, Record, FIELDS(money, type, count, activity_id, prizes))

std::string EyelessBoxFirstProxy::Converted(int money) {
    return Translated("已有的物品换成了金币 +{0}", {MainAccountData::MoneyNumShow(money)});
}

constexpr const char* NotOpen = "盒子没有打开，请再试一次";

// The answers are kept for each user, since they say what was won.
std::string EyelessBoxFirstProxy::KeyOf(const std::string& activity_id) {
    return OwnId() + "/" + activity_id;
}

void EyelessBoxFirstProxy::GetBlindInfos(
    const std::string& activity_id, const Callback<Shared<MainHomeActivitySubExtend>>& callback) {
    std::string key = KeyOf(activity_id);
    // A known box is answered before this returns, and with the same shared record, so a prize
    // marked as won or a new price is still there when the page opens again.
    if (auto known = sublist->find(key); known != sublist->end())
        return callback(known->second);
    auto take = [=](const Shared<MainHomeActivitySubExtend>& box) {
        // Empty rows go out here, so the pages can use each entry without a test.
        std::erase(box->list, nullptr);
        if (engine::ParseInteger(box->one)) // nonsense isn't kept, so the server is asked again
            (*sublist)[key] = box;
        // The page opens even when the price is unreadable; BoolCharge then stops the draw with a
        // message.
        callback(box);
    };
    SharedCall::Ask(
        blindboxEnter, {{"activity_id", activity_id}},
        SharedCall::Read("blind_box", Callback<Shared<MainHomeActivitySubExtend>>(take)),
        Callback<Json>([](const Json& reply) { SayWhy(reply, NotOpen); }));
}

void EyelessBoxFirstProxy::TellOfBag() { Toast("盒子打开了，去背包里看看"); }

// The server may give prizes that the page doesn't know. Then the page asks anew when it opens again.
void EyelessBoxFirstProxy::GetRewardData(const Shared<ClickBlindReward>& opening,
                                         const Callback<Prizes, std::string>& callback,
                                         const Callback<>& failed) {
    // The key is made before asking, so it stays that of the user who asked.
    const std::string key = KeyOf(opening->activity_id);
    auto refused = [=](const Json& reply) {
        // The box must be forgotten before `failed` runs: the shelf calls GetBlindInfos from there
        // and would get the old record otherwise.
        sublist->erase(key);
        SayWhy(reply, NotOpen);
        failed();
    };
    auto take = [=](const Json& reply) {
        const auto prizes = SharedCall::Rows<BlindBoxSubReward>(reply["list"]);
        // No prizes counts as a refusal, so the callback gets at least one; the shelf reads
        // prizes[0] without a test.
        if (prizes.empty())
            return refused(Json::Object());
        if (callback.IsAlive())
            return callback(prizes, reply["one"].AsText());
        // No page has marked these prizes as won, so the kept box is out of date.
        sublist->erase(key);
        TellOfBag(); // the page can't show them
    };
    // The server's type is "1" for one box and "2" for ten, whereas count says "1" or "10".
    SharedCall::Ask(
        blindboxDraw,
        {{"activity_id", opening->activity_id}, {"type", opening->count == "1" ? "1" : "2"}},
        Callback<Json>(take), Callback<Json>(refused));
}

bool EyelessBoxFirstProxy::BoolCharge(const std::string& type, const std::string& price) {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto needed = engine::ParseInteger(price);
    if (!needed || *needed < 0) {
        Toast(NotOpen);
        return false;
    }
    // Having just enough will do: at a price of 60, a balance of 60 passes and 59 opens the pay
    // dialog. Nothing is deducted here.
    if ((type == "jb" ? user.jb : user.zs) >= *needed)
        return true;
    PayMoneyController::OpenPayDialog();
    return false;
}

void EyelessBoxFirstProxy::Tell(const char* event, const std::string& activity_id) {
    ConstantUtils::ZsPalluPlatformSDKEvent(event, Json::Object({{"model_id", activity_id}}));
}
