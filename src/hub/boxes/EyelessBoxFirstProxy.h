// EyelessBoxFirstProxy: asks for surprise boxes: what they cost and hold, and for what is in one.
#pragma once

#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/PROTOCOLS.h"

namespace engine {
class Button;
}

// One opening, for the page that shows the prizes.
class ClickBlindReward final : public Record {
    DESCRIBED(ClickBlindReward)

    Ref<engine::Button> but; // opens as many again
    Text money;              // what that costs
    Text type;               // in coins, "jb", or diamonds, "zs"
    Text count;              // "1" or "10"
    Text activity_id;
    List<Shared<BlindBoxSubReward>> prizes;
};

class EyelessBoxFirstProxy {
public:
    static constexpr const char *blindboxEnter = "activity/blindboxEnter",
                                *blindboxDraw = PROTOCOLS::blindboxDraw;
    using Prizes = List<Shared<BlindBoxSubReward>>;

    // Asks once, and keeps the answer with what was won since, until Forget.
    static void GetBlindInfos(const std::string& activity_id,
                              const Callback<Shared<MainHomeActivitySubExtend>>& callback);
    static void Forget() { sublist->clear(); }
    // The text that comes with the prizes is the price of the next one.
    static void GetRewardData(const Shared<ClickBlindReward>& opening,
                              const Callback<Prizes, std::string>& callback,
                              const Callback<>& failed);

    static void TellOfBag();                 // where a prize is that the page couldn't show
    static std::string Converted(int money); // says that things the user had became so much

    // Tells the user, and what to do about it, when not.
    static bool BoolCharge(const std::string& type, const std::string& price);
    static void Tell(const char* event, const std::string& activity_id); // to the statistics

private:
    static std::string KeyOf(const std::string& activity_id);
    static inline PerWorld<Map<std::string, Shared<MainHomeActivitySubExtend>>> sublist;
};
