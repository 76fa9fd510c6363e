/*
 * Carries written texts between the players as "userid:text" under one shared key. Send shows the
 * user's own text at once and then shares it, while Accepter takes apart what arrives. Both end in
 * Show, which keeps a record for the current turn and tells the pages about it.
 */
#include "games/spacewolf/meeting/SKInputTalkCtr.h"

#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "player/others/AiController.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

DESCRIBE(SKInputData, Record)
DESCRIBE(SKInputTalkCtr, CSingletion<SKInputTalkCtr>)

using M = SKmessages;

static constexpr const char* Key = "SKtalkinput";

SKInputTalkCtr::SKInputTalkCtr() { Watcher::On(M::SKRESETDATA, {this, &SKInputTalkCtr::Reset}); }

void SKInputTalkCtr::Register() {
    SharedKeys::HearText(Key, [](const std::string& text, const SharedBy& by) {
        if (!by.IsOver())
            Instance()->Accepter(text);
    });
}

void SKInputTalkCtr::Reset(const SKReset& reset) {
    // The texts shown go on any reset, but what the user is still writing survives a lost link.
    TalkOver();
    if (reset.why != SKReset::LostLink)
        unsent.clear();
}

void SKInputTalkCtr::Send(const std::string& text) {
    Show(OwnId(), MainAccountData::Instance()->userBase->avatar, text);
    Sharing::PushTextSurely(Key, OwnId() + ":" + text);
}

void SKInputTalkCtr::Accepter(const std::string& value) {
    // The first colon divides, so a text may contain more of them: "1002:see: here" gives "1002"
    // and "see: here". A user id must not contain one.
    const auto end = value.find(':');
    if (end == std::string::npos)
        return Log::Warning("a damaged text: " + value);
    // The limit is applied to texts that arrive; the user's own is shown in full.
    constexpr std::size_t Longest = 60; // characters that one can read as it flies by
    const std::string userid = value.substr(0, end), text = value.substr(end + 1);
    // The user's own text comes back, too, and has no sender here: it shows already.
    if (auto sender = AiController::GetInstance()->GetAIUserInfo(userid))
        Show(userid, sender->GetAvatar(), std::string(engine::SubstringInUtf16(text, 0, Longest)));
}

void SKInputTalkCtr::Show(const std::string& userid, const std::string& url,
                          const std::string& text) {
    auto data = Create<SKInputData>();
    // sit stays -1 for a writer who has no data here.
    if (auto user = SKUserCtr::Instance()->GetData(userid))
        data->sit = user->Sit;
    data->url = url;
    data->value = text;
    data->islef = userid == OwnId();
    // Stored before the messages go out, so that whoever hears them finds the text in the list
    // already.
    sKInputDatas.push_back(data);
    Watcher::Dispatch(M::SKshowflytext, data);
    Watcher::Dispatch(M::SKupdateinputinfo);
}
