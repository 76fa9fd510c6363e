#include "hub/boxes/EyelessBoxFirstProxy.h"

#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(ClickBlindReward, Record, FIELDS(money, type, count, activity_id, prizes))

static void SayWhy(const std::string& why) {
    Toast(why.empty() ? "盒子没有打开，请再试一次" : why);
}

// Of each user's own, since it says what was won.
std::string EyelessBoxFirstProxy::KeyOf(const std::string& activity_id) {
    return OwnId() + "/" + activity_id;
}

void EyelessBoxFirstProxy::GetBlindInfos(
    const std::string& activity_id, const Callback<Shared<MainHomeActivitySubExtend>>& callback) {
    std::string key = KeyOf(activity_id);
    if (auto known = sublist->find(key); known != sublist->end())
        return callback(known->second);
    auto take = [=](const Shared<MainHomeActivitySubExtend>& box) {
        std::erase(box->list, nullptr);
        if (engine::ParseInteger(box->one)) // a server that sends nonsense is asked again
            (*sublist)[key] = box;
        callback(box);
    };
    SharedCall::Ask(
        blindboxEnter, {{"activity_id", activity_id}},
        SharedCall::Read("blind_box", Callback<Shared<MainHomeActivitySubExtend>>(take)),
        Callback<Json>([](const Json& reply) { SayWhy(reply["message"].AsText()); }));
}

void EyelessBoxFirstProxy::GetRewardData(const std::string& activity_id, const std::string& type,
                                         const Callback<Prizes, std::string>& callback,
                                         const Callback<>& failed) {
    // The server may know of prizes that the page doesn't: it is asked anew when it opens again.
    auto fail = [=, key = KeyOf(activity_id)](const std::string& why) {
        sublist->erase(key);
        SayWhy(why);
        failed();
    };
    auto take = [=, key = KeyOf(activity_id)](const Json& reply) {
        auto prizes = SharedCall::Rows<BlindBoxSubReward>(reply["list"]);
        if (prizes.empty())
            return fail("");
        if (!callback.IsAlive()) // the page can't mark them
            sublist->erase(key);
        callback(prizes, reply["one"].AsText());
    };
    auto refused = [=, key = KeyOf(activity_id)](const Json& reply) {
        if (!reply.IsNull())
            return fail(reply["message"].AsText());
        sublist->erase(key); // no answer, which the user has been told
        failed();
    };
    SharedCall::Ask(blindboxDraw, {{"activity_id", activity_id}, {"type", type}},
                    Callback<Json>(take), Callback<Json>(refused));
}

bool EyelessBoxFirstProxy::BoolCharge(const std::string& type, const std::string& price) {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto needed = engine::ParseInteger(price);
    if (!needed || *needed < 0) {
        SayWhy("");
        return false;
    }
    if ((type == "jb" ? user.jb : user.zs) >= *needed)
        return true;
    PayMoneyController::OpenPayDialog();
    return false;
}

void EyelessBoxFirstProxy::Tell(const char* event, const std::string& activity_id) {
    ConstantUtils::ZsPalluPlatformSDKEvent(event, Json::Object({{"model_id", activity_id}}));
}
