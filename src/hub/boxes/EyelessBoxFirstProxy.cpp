#include "hub/boxes/EyelessBoxFirstProxy.h"

#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "server/calls/SharedCall.h"
#include "util/ConstantUtils.h"

DESCRIBE(ClickBlindReward, Record, FIELDS(money, type, count, activity_id, prizes))

void EyelessBoxFirstProxy::GetBlindInfos(
    const std::string& activity_id, const Callback<Shared<MainHomeActivitySubExtend>>& callback) {
    std::string key = MainAccountData::Instance()->userBase->user_id + "/" + activity_id;
    if (auto known = sublist->find(key); known != sublist->end())
        return callback(known->second);
    auto take = [=](const Shared<MainHomeActivitySubExtend>& box) {
        std::erase(box->list, nullptr);
        (*sublist)[key] = box;
        callback(box);
    };
    SharedCall::Ask(
        blindboxEnter, {{"activity_id", activity_id}},
        SharedCall::Read("blind_box", Callback<Shared<MainHomeActivitySubExtend>>(take)),
        {&SharedCall::Ignore});
}

void EyelessBoxFirstProxy::GetRewardData(const std::string& activity_id, const std::string& type,
                                         const Callback<Prizes, std::string>& callback,
                                         const Callback<>& failed) {
    auto take = [=](const Json& reply) {
        auto prizes = SharedCall::Rows<BlindBoxSubReward>(reply["list"]);
        if (prizes.empty())
            return failed();
        callback(prizes, reply["one"].AsText());
    };
    SharedCall::Ask(blindboxDraw, {{"activity_id", activity_id}, {"type", type}},
                    Callback<Json>(take), Callback<Json>([=](const Json&) { failed(); }));
}

bool EyelessBoxFirstProxy::BoolCharge(const std::string& type, const std::string& price) {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto needed = engine::ParseInteger(price);
    if (!needed || *needed < 0)
        return false;
    if ((type == "jb" ? user.jb : user.zs) >= *needed)
        return true;
    PayMoneyController::OpenPayDialog();
    return false;
}

void EyelessBoxFirstProxy::Tell(const char* event, const std::string& activity_id) {
    ConstantUtils::ZsPalluPlatformSDKEvent(event, Json::Object({{"model_id", activity_id}}));
}
