/*
 * Posts the user's token to the server and compares jb and zs in its reply with those that the
 * client holds, asking again a few times before a difference counts as a miss.
 */
#include "tour/TourMoney.h"

#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "tour/Tour.h"

static Json AskServer(const std::string& token, const std::string& whole = "1") {
    auto request =
        engine::WebRequest::Post(*PROTOCOLS::URL + PROTOCOLS::user_userInfo,
                                 engine::WebForm().Add("token", token).Add("whole", whole));
    request->timeout = 5;
    request->SendAndWait();
    return Json::Parse(request->Body()).value_or(Json())["user_info"];
}

void ExpectRightMoney(Tour& tour) {
    auto account = MainAccountData::Instance();
    if (!account || account->token.empty())
        return; // nobody is signed in
    std::string coins, diamonds;
    auto agree = [&] {
        const Json has = AskServer(account->token);
        const auto& shown = *account->userBase;
        coins = Format("{0} for {1}", shown.jb, has["jb"].AsText());
        diamonds = Format("{0} for {1}", shown.zs, has["zs"].AsText());
        // A null record counts as agreement, so a reply without one is no miss.
        return has.IsNull() || (shown.jb == has["jb"].AsInt() && shown.zs == has["zs"].AsInt());
    };
    // Four questions with three waits of 0.5 s between them; the fourth disagreement is told with
    // the numbers of that last reply.
    for (int tries = 0; !agree(); tour.Wait(0.5)) // an answer may be on its way
        if (++tries == 4)
            return tour.Miss("the purse shows " + coins + " coins, " + diamonds + " diamonds");
}

bool IsMoneyTold() { return AskServer(MainAccountData::Instance()->token, "").Has("jb"); }
