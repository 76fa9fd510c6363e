/*
 * Turns the purse's wishes into questions to the server and hands the answers to callbacks.
 * GetPaymentList keeps the last list in paymentStruct, from which the purse draws its packs and
 * FindPack looks them up. A free pack changes that list at once and then has it fetched again.
 * Paying takes two calls here: PaymoneyChargIDOrder gets an order from the server, and PayFun
 * passes an order to the platform's SDK.
 */
#include "commerce/payment/PayMoneyProxy.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "core/util/LastChosen.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "tasks/reward/ShowReward.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(PayMoneyProxy, brask::uikit::BaseProxy)

using SharedCall::Ask;
using SharedCall::Ignore;
using SharedCall::Read;

// Numbers the questions for the list, so that a slow answer can't replace a newer one.
static PerWorld<LastChosen> lists;

// The number and the user's VIP time are both taken when the question is sent, and compared when
// its answer comes. If that fails, paymentStruct keeps the list from before.
void PayMoneyProxy::GetPaymentList(const Callback<bool>& callback, Asking how) {
    auto keep = [=, number = lists->Choose(),
                 before = VipFuntion::Own()](const Shared<PaymentStruct>& list) {
        // Still true: the newer list is in paymentStruct already, and the caller can show that.
        if (!lists->Takes(number)) // a newer list came first
            return callback(true);
        const auto& vip = list->payment_vip;
        const VipFuntion::Time now = VipFuntion::Own();
        // Example: the user had level 1 when asking and has level 2 now. A list that says level 1
        // was made before the change and would undo it below, so the question is put again, with a
        // new number and the new time to compare. A list that says level 2 with the same end
        // agrees and is taken.
        if (vip && now != before && now != VipFuntion::Time{vip->vip_level, vip->vip_etime})
            return GetPaymentList(callback, how); // the VIP time has changed since the question
        *paymentStruct = list;
        if (vip)
            MainAccountData::Instance()->userBase->UpdataVIPInfo(vip->vip_level, vip->vip_etime,
                                                                 vip->vip_growth);
        callback(true);
    };
    Ask(PROTOCOLS::paymentList, {}, Read("", Callback<Shared<PaymentStruct>>(keep)),
        Callback<Json>([callback](const Json&) { callback(false); }), how);
}

static Shared<PaymentStruct::MoneyTable> FindPack(const std::string& id) {
    const auto& all = *PayMoneyProxy::paymentStruct;
    if (!all)
        return nullptr;
    // A copy of the vector, so that the advertisement's pack can be searched too without joining
    // the stored list. The packs themselves are shared: what a caller changes in the result
    // changes in paymentStruct.
    auto packs = all->payment_list;
    if (all->payment_advert)
        packs.push_back(all->payment_advert);
    auto found = std::ranges::find_if(packs, [&](const auto& one) { return one->charge_id == id; });
    return found == packs.end() ? nullptr : *found;
}

void PayMoneyProxy::PaymentFromAdvert(const std::string& charge_id,
                                      const Callback<Shared<RewardData>>& callback,
                                      const Callback<Json>& refused) {
    Ask(PROTOCOLS::paymentFromAdvert, {{"charge_id", charge_id}},
        Callback<Json>([=](const Json& reply) {
            // Callers get a RewardData in either case. Without a "reward" in the reply, one is
            // made from its two amounts, "ajb" for coins and "azs" for diamonds.
            auto reward = engine::FromJson<RewardData>(reply["reward"]);
            if (!reward) { // for packs that are only money
                reward = Create<RewardData>();
                reward->reward_jb = reply["ajb"].AsInt();
                reward->reward_zs = reply["azs"].AsInt();
            }
            // With one clip left this makes 0, and the cell counts as used up when it is next
            // drawn, even if the new list fails to come. A pack that is no longer in the list is
            // passed over.
            if (auto pack = FindPack(charge_id))
                --pack->charge_num_left; // until the list comes: nobody watches the last clip twice
            callback(reward);
            PayMoneyController::RefreshList();
        }),
        refused);
}

void PayMoneyProxy::PaymentFromExchange(const std::string& charge_id) {
    Ask(
        PROTOCOLS::paymentFromExchange, {{"charge_id", charge_id}},
        [](const Json& reply) { ShowReward(reply); }, &Ignore);
}

// -- Ways to coins without paying ----------------------------------------------------------------------------------

void PayMoneyProxy::TurnTableList(const Callback<Json>& callback) {
    Ask("game/turntableList", {}, callback, &Ignore);
}
// The wheel's own `fail` asks TurnTableList how long is left, so the refusal is handed on here
// rather than shown.
void PayMoneyProxy::TurnTableLottery(const Callback<Json>& callback, const Callback<Json>& fail) {
    Ask(PROTOCOLS::turntableLottery, {}, callback, fail);
}
void PayMoneyProxy::RewardJbGameList(const Callback<Json>& callback,
                                     const Callback<Json>& refused) {
    Ask("game/rewardJbGameList", {}, callback, refused);
}
void PayMoneyProxy::RewardJbAddtime(const std::string& game_id, int game_time,
                                    const Callback<>& callback, const Callback<Json>& refused) {
    Ask(PROTOCOLS::rewardJbAddtime, {{"game_id", game_id}, {"game_time", game_time}},
        Callback<Json>([callback](const Json&) { callback(); }), refused, Asking::Quiet);
}
void PayMoneyProxy::RewardJbGame(const std::string& game_id, const Callback<int>& callback,
                                 const Callback<>& refused) {
    // A reply without "reward_jb" counts as refused too, but without a word to the user. Only a
    // real refusal is said first. Exactly one of the two callbacks runs in each case.
    Ask(PROTOCOLS::rewardJbGame, {{"game_id", game_id}}, Callback<Json>([=](const Json& reply) {
            reply.Has("reward_jb") ? callback(reply["reward_jb"].AsInt()) : refused();
        }),
        Callback<Json>([refused](const Json& refusal) {
            SharedCall::SayRefused(refusal);
            refused();
        }));
}
void PayMoneyProxy::GradePrefect(const Callback<Json>& callback) {
    Ask("circle/randCircleJbPost", {}, callback, &Ignore);
}
void PayMoneyProxy::CirclePostComment(const std::string& post_id, const Callback<>& done) {
    // One handler for both outcomes: the caller goes on to its next step whether or not the choice
    // counted.
    Callback<Json> answered = [done](const Json&) { done(); };
    Ask(PROTOCOLS::circlecirclePostComment, {{"post_id", post_id}, {"content", ""}, {"source", 1}},
        answered, answered, Asking::Quiet);
}
void PayMoneyProxy::CommentCircleJb() {
    auto refused = [](const Json& reply) { SayFailed(reply, "领取失败"); };
    Ask(PROTOCOLS::commentCircleJb, {}, [](const Json& reply) { ShowReward(reply); }, refused);
}

// -- VIP -----------------------------------------------------------------------------------------------------------

void PayMoneyProxy::VipInfoList(const Callback<Json>& callback) {
    Ask(PROTOCOLS::vipInfoList, {}, callback, &Ignore);
}
void PayMoneyProxy::VipFetSign(const Callback<>& callback) {
    Ask(PROTOCOLS::vipSign, {}, Callback<Json>([callback](const Json& reply) {
            ShowReward(reply);
            callback();
        }),
        Callback<Json>([](const Json& refusal) {
            // This code means that today's present has been taken, which gets a plain notice in
            // place of the server's refusal. The callback isn't called for any refusal, so the
            // caller can take it as a sign that the present came just now.
            const bool isTaken = refusal["code"].AsText() == "110192";
            isTaken ? Toast("今日已签到") : SharedCall::SayRefused(refusal);
        }));
}

// -- Paying --------------------------------------------------------------------------------------------------------

void PayMoneyProxy::PaymoneyChargIDOrder(const std::string& chargeid, int charge_num,
                                         const Callback<Json>& success, const Callback<Json>& fail,
                                         const std::string& uid, const std::string& message) {
    SharedCall::Form form = {{"charge_id", chargeid}, {"charge_num", charge_num}};
    // Left out of the form when empty: an order for oneself has neither field, and one for a
    // friend may come without a message.
    if (!uid.empty())
        form["uid"] = uid;
    if (!message.empty())
        form["message"] = message;
    Ask(PROTOCOLS::payment_paymentOrder, form, success, fail);
}

// The order goes to the SDK unchanged, along with a description of the user's role. That is read
// from the account at this moment, so userBase must be there. The balance is the number of
// diamonds, as text. Exactly which of the three callbacks runs is up to the SDK.
void PayMoneyProxy::PayFun(const Shared<tolvasdk::OrderInfo>& order, const Answer& success,
                           const Answer& cancel, const Answer& fail) {
    const auto& user = *MainAccountData::Instance()->userBase;
    auto role = Create<tolvasdk::RoleInfo>();
    role->roleBalance = ToText(user.zs);
    role->roleId = user.user_id;
    role->roleName = user.nickname;
    role->roleLevel = role->vipLevel = role->serverId = "1";
    role->serverName = "火星服务器";
    role->partyName = "同济会";
    PalluPlatformSDK::GetInstance()->Play(order, role, success, cancel, fail);
}
