#include "hub/boxes/EyelessBoxFirstProxy.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "net/http/Order.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"

DESCRIBE(ClickBlindReward, Record, FIELDS(money, type, count, activity_id, prizes))

std::string EyelessBoxFirstProxy::Converted(int money) {
    return Translated("已有的物品换成了金币 +{0}", {MainAccountData::MoneyNumShow(money)});
}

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

// The purse tells whether it opened, and how much came back for what one has already. A shelf tells what is gone from it,
// which is enough when all that was drawn is new.
static Order::Trace TraceOf(const ClickBlindReward& opening, const std::set<std::string>& had) {
    const std::string mark = "box " + opening.activity_id + " " + opening.count;
    const SharedCall::Form box = {{"activity_id", std::string(opening.activity_id)}};
    auto what = [=, count = engine::ToInt(opening.count)](const std::optional<Purse::Money>& back,
                                                          const Callback<Json>& found) {
        const int money = back ? int(back->coins + back->diamonds) : 0;
        std::string why = money > 0 ? EyelessBoxFirstProxy::Converted(money) : "";
        if (money == 0 || count != 1)
            why = Translated("盒子打开了，去背包里看看") + (why.empty() ? "" : "\n" + why);
        auto find = [=](const Json& reply) {
            Json won = Json::Array();
            for (Json prize : reply["blind_box"]["list"].Items())
                if (prize["blind_box_draw"].AsInt() != 0 &&
                    !had.contains(prize["blind_box_id"].AsText()))
                    won.Append(prize.Set("exchange_jb", won.Size() == 0 ? money : 0)
                                   .Set("exchange_zs", 0));
            if (!back && int(won.Size()) != count)
                return Json();
            return Json::Object({{"list", won}, {"one", reply["blind_box"]["one"]}, {"why", why}});
        };
        Order::In(mark, EyelessBoxFirstProxy::blindboxEnter, box, find).look(found);
    };
    const int price = engine::ToInt(opening.money);
    const bool isForCoins = opening.type == "jb";
    return Purse::TookForPrize(mark, isForCoins ? price : 0, isForCoins ? 0 : price, what);
}

void EyelessBoxFirstProxy::TellOfBag() { Toast("盒子打开了，去背包里看看"); }

void EyelessBoxFirstProxy::GetRewardData(const Shared<ClickBlindReward>& opening,
                                         const Prizes& known,
                                         const Callback<Prizes, std::string>& callback,
                                         const Callback<>& failed) {
    const std::string key = KeyOf(opening->activity_id);
    std::set<std::string> had;
    for (const auto& prize : known)
        if (prize->blind_box_draw != 0)
            had.insert(prize->blind_box_id);
    // The server may know of prizes that the page doesn't: it is asked anew when it opens again.
    auto fail = [=](const std::string& why) {
        sublist->erase(key);
        SayWhy(why);
        failed();
    };
    auto take = [=](const Json& reply) {
        auto prizes = SharedCall::Rows<BlindBoxSubReward>(reply["list"]);
        if (prizes.empty())
            return fail(reply["why"].AsText());
        if (!callback.IsAlive()) { // the page can't show them
            sublist->erase(key);
            return TellOfBag();
        }
        callback(prizes, reply["one"].AsText());
    };
    auto refused = [=](const Json& reply) {
        if (!reply.IsNull())
            return fail(reply["message"].AsText());
        sublist->erase(key); // no answer, which the user has been told
        failed();
    };
    Order::Send(blindboxDraw,
                {{"activity_id", std::string(opening->activity_id)},
                 {"type", opening->count == "1" ? "1" : "2"}},
                TraceOf(*opening, had), Callback<Json>(take), Callback<Json>(refused));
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
