/*
 * Runs the page where the user writes and where texts fly past. The input field hands its text to
 * SKInputTalkCtr, which answers with a message that makes ShowFly start a text, be it the user's
 * own or another's. In meetings the page also has a heading and, in its place, the list of
 * meetings. Messages from outside open and close these parts, while LateFrame keeps the input line
 * above the keyboard.
 */
#include "games/spacewolf/meeting/SKInputPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/InputField.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKInputInfoPlane.h"
#include "games/spacewolf/meeting/SKInputTalkCtr.h"
#include "games/spacewolf/meeting/SKInuptFly.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"

#include <algorithm>

DESCRIBE(SKInputPlane, Behaviour,
         FIELDS(topnode, inputnode, topdes, inputField, skinputinfoplane, flyitem),
         METHODS(JianTouClick, SendClick))

using M = SKmessages;

void SKInputPlane::Created() {
    // Must be read before LateFrame first moves the line; later it could be a height that the
    // keyboard has caused.
    foot_ = inputnode->Rectangle().AnchoredPosition().y;
    // The text is kept in the controller as it is typed, and ShowInput puts it back into the
    // field, even on a new page.
    inputField->changed.Add(
        [](const std::string& text) { SKInputTalkCtr::Instance()->unsent = text; });
    inputField->submitted.Add({this, [this](const std::string&) { SendClick(); }});
    Listen();
}

void SKInputPlane::Listen() {
    Hearing hears(this);
    hears(M::SKshowinputplane, &SKInputPlane::ShowInputPlane);
    hears(M::SKshowinput, &SKInputPlane::ShowInput);
    hears(M::SKshowinputtopnode, &SKInputPlane::ShowInputTopNode);
    hears(M::SKshowflytext, &SKInputPlane::ShowFly);
}

// -- Writing ----------------------------------------------------------------------------------------------------------

void SKInputPlane::ShowInput(bool show) {
    inputnode->SetActive(show);
    inputField->SetText(SKInputTalkCtr::Instance()->unsent);
}

void SKInputPlane::SendClick() {
    const std::string text = inputField->Text();
    // Trimming serves the test alone: a text of mere spaces isn't sent, but " hi " goes out with
    // its spaces.
    if (engine::Trim(text).empty())
        return;
    Log::Info("发送:" + text);
    SKInputTalkCtr::Instance()->Send(text);
    inputField->SetText("");
}

// The line stands on the keyboard.
void SKInputPlane::LateFrame() {
    if (!inputnode->IsActive())
        return;
    // The higher of the two wins. With foot_ at 40, a keyboard height of 0 leaves the line at 40,
    // and 300 lifts it to 300. x stays as it is.
    const Vector2 place{inputnode->Rectangle().AnchoredPosition().x,
                        std::max(foot_, engine::AboveKeyboard::Over(ThisNode()))};
    // This runs each frame, so the position is set just when it differs.
    if (inputnode->Rectangle().AnchoredPosition() != place)
        inputnode->Rectangle().SetAnchoredPosition(place);
}

void SKInputPlane::ShowFly(const Shared<SKInputData>& data) {
    // A fly that has crossed the screen switches itself off and may be taken again. A copy is made
    // when all are under way, so there are no more of them than once flew together.
    auto fly =
        std::ranges::find_if(sKInuptFlies, [](const auto& one) { return !one->GetEnable(); });
    if (fly != sKInuptFlies.end())
        return (*fly)->StartInfo(data);
    auto made = flyitem->ThisNode().Copy(&ThisNode())->Get<SKInuptFly>();
    made->ThisNode().SetFirstSibling(); // behind the list
    sKInuptFlies.push_back(made);
    made->StartInfo(data);
}

// -- Meetings ---------------------------------------------------------------------------------------------------------

void SKInputPlane::ShowInputPlane(bool show) {
    // Opening needs nothing here, since the other messages show the parts. Closing shuts the list
    // and stops the flies, which makes them free for later texts.
    if (show)
        return;
    skinputinfoplane->SetActive(false);
    for (const auto& fly : sKInuptFlies)
        fly->SetActive(false);
}

void SKInputPlane::ShowInputTopNode(bool show) {
    // Whoever reads the list isn't interrupted when the next one talks.
    topnode->SetActive(show && !skinputinfoplane->ThisNode().IsSwitchedOn());
    if (!show)
        return;
    auto number = [](int n) { // the text's own red can't be read on a plate
        return Format("<color=white>{0}</color>", n);
    };
    const std::string round = number(SKEventCtr::Instance()->GetRound());
    // There may be no alarm, as after a reset, or its caller may not be known; the heading then
    // gives the number of the meeting without a name.
    auto alarm = SKTalkCtr::Instance()->sK;
    auto caller = alarm ? SKUserCtr::Instance()->GetData(alarm->FirstUser()) : nullptr;
    if (caller)
        ShowTranslated(topdes,
                       "第<color=#FF0000>{0}</color>次会议,发起人:<color=#63FF00>{1}</color>号",
                       {round, number(int(caller->Sit))});
    else
        ShowTranslated(topdes, "第<color=#FF0000>{0}</color>次会议", {round});
}

void SKInputPlane::JianTouClick() {
    // Read before anything changes, because both lines below depend on it: heading and list take
    // turns. Opening the list also adds the meetings that are new.
    const bool opens = !skinputinfoplane->ThisNode().IsSwitchedOn();
    topnode->SetActive(!opens);
    skinputinfoplane->SetActive(opens);
}
