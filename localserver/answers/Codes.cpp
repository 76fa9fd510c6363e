// Codes: everybody's QR code, for others to read with their camera.
#include "engine/image/QrCode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Uploads.h"

// Own puts this before the id and Discern insists on it, so a QR code with other text isn't taken
// for a user's.
static constexpr std::string_view start = "friend:"; // and the user's id

static Json Own(const Question& question) {
    auto code = engine::DrawQrCode(std::string(start) + question.account->Id(), 512);
    std::string picture = code.value().ToPng().value();
    return Json::Object(
        {{"qcode_url", Answers::web + "/content/icon/" + Uploads::Keep("code.png", picture)}});
}

static Json Discern(const Question& question) {
    constexpr const char* toldToTheUser = "999985";
    const std::string code = question["qcode_str"];
    // "friend:1001" leads to the account 1001. Without the beginning nobody is looked up, and an
    // id that finds no account ends in the same refusal.
    auto person = code.starts_with(start) ? Accounts::ById(code.substr(start.size())) : nullptr;
    return person ? Json::Object({{"user_info", Accounts::About(*person, question.account)}})
                  : Refuse(toldToTheUser, "This is nobody's code");
}

const Answers::List codeAnswers = {
    {"user/qcodeMine", &Own},
    {"user/qcodeDiscern", &Discern},
};
