// Juno becomes a VIP while both are in a room. What she says from then on has a name that moves, for Milo, too.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/TextChatItem.h"
#include "commerce/payment/PayMoneyController.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "engine/ui/MovingLetters.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

// In a row of the chat, or on a plate.
template <class T>
static bool Moves() {
    // One label is enough, but its text has to be exactly "Juno" and its letters must move. With
    // no T in the world the answer is no.
    for (const auto& place : Node::FindBehaviours<T>())
        for (const auto& label : place->ThisNode().template GetAllBelow<engine::Label>())
            if (label->Text() == "Juno" && engine::MovingLetters::Moves(*label))
                return true;
    return false;
}

// Opens the panel, sends and closes it again, so that the next call finds it closed as this one
// did.
static void Say(Tour& tour, const std::string& text) {
    tour.Tap("btn_showkuang");
    tour.Wait(0.4);
    tour.Type(text);
    tour.Tap("btn_send");
    tour.Tap("btn_Pullback");
}

void TourVipName(Tour& tour) {
    Two two(tour, "playground");
    // If a name moved already, the checks at the end would pass without any purchase.
    tour.Expect(!Moves<VoiceUISet>(), "somebody is a VIP already");
    if (two.isFirst) {
        Say(tour, "Just me");
        // A reference and not a copy, so that the wait below sees the level change.
        const auto& user = *MainAccountData::Instance()->userBase;
        SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Vip));
        tour.Arrive("m_activeVip_but");
        two.Live(1);
        tour.Snap("in-a-room");
        // Has to be set before "Pay" is tapped, since it decides what the store answers.
        AppSettings::Set("store_answer", "Paid");
        tour.Tap("m_activeVip_but");
        two.Live(0.6);
        tour.Snap("how-long");
        tour.Tap("Pay");
        two.Expect("VIP time", [&] { return user.vip_level > 0; });
        SendMessage(GameCustomEvent::PayMoneyViewClose);
        two.Live(2);
    }
    // Milo opens his chat before the meeting, and so before she speaks; her row can then appear in
    // it.
    if (!two.isFirst)
        tour.Tap("btn_showkuang");
    two.Meet("she is a VIP");
    if (two.isFirst)
        Say(tour, "Look at my name!");
    else
        two.Expect("her name moves in the chat", &Moves<TextChatItem>);
    two.Expect("and over her head", &Moves<VoiceUISet>);
    two.Live(1);
    tour.Snap("it-moves");
    two.Meet("the end");
}
