// Gifts: they cost what the designers' table says.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

static Json ListGifts(const Question& question) {
    return Json::Object({{"gifts_list", Page(question, BuiltInTables().value()["vantor_gifts"])}});
}

static Json SendGift(const Question& question) {
    auto to = Accounts::ById(question["uid"]);
    int number = engine::ToInt(question["gifts_num"]);
    Json tables = BuiltInTables().value();
    for (const Json& gift : tables["vantor_gifts"].Items()) {
        if (!to || number < 1 || gift["gifts_id"].AsText() != question["gifts_id"])
            continue;
        Json reply = Json::Object({{"accepter", Accounts::About(*to, question.account)}});
        question.account->Take(reply, number * gift["gifts_jb"].AsInt(),
                               number * gift["gifts_zs"].AsInt());
        return reply;
    }
    return Refuse("404", "No such gift, or nobody to get it");
}

const Answers::List giftAnswers = {
    {"gifts/giftsList", &ListGifts},
    {"gifts/giftsSend", &SendGift},
};
