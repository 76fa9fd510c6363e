/*
 * Plays one seat at the werewolf table for a walk of the tour. SitDown takes the seat; from then
 * on Answer reacts to what the page asks, one tap at a time, and Newest tells the base class the
 * current event. Whom to pick is settled in Choose, from what PlayerChoice allows and what the
 * walk prefers. A choice and its confirmation are separate taps, made in separate calls of Answer.
 */
#include "tour/games/AtTheFire.h"

#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/views/LRSUserItem.h"
#include "games/werewolf/views/LRSView.h"
#include "games/werewolf/views/LRSuserplane.h"
#include "tour/Tour.h"

#define PAGE "UGUI/UILayerPop/LRSView/UILRS/"

AtTheFire::AtTheFire(Tour& tour, std::function<void(double)> live)
    : PlayerByTaps(tour, std::move(live), PAGE) {}

void AtTheFire::SitDown(int seat, eLRSIdentity card) {
    LRSSync::Want(card);
    // Seats up to 6 are on the left: 6 is Left/Seat6, 7 is Right/Seat7.
    const std::string side = seat <= 6 ? "Left" : "Right";
    const std::string path = PAGE "userPlane/" + side + "/Seat" + ToText(seat);
    // Waits for this one seat; others that are free don't help.
    PlayUntil([&] { return bool(There(path + "/readyBtn")); }, 60, "no seat is free");
    tour_.Tap(path);
    PlayUntil([] { return bool(LRSDataCtr::Instance()->selfUser); }, 20, "nobody may sit down");
}

bool AtTheFire::Has(eLRSEvent topic, int round) const {
    return std::ranges::any_of(LRSEventCtr::Instance()->lRSEvents, [&](const auto& event) {
        return event->topic == topic && event->round >= round;
    });
}

AtTheFire::Event AtTheFire::Newest() const {
    auto event = LRSEventCtr::Instance()->curLrsEvent;
    return event ? Event{event.Get(), EnumName(event->topic)} : Event();
}

void AtTheFire::Answer() {
    if (Choose() || TapIf(PAGE "fangzhuplane/Panel/Foot/Vote") ||
        TapIf(PAGE "jzvoteplane/Panel/Foot/Vote") || TapIf(PAGE "Actions/sureBtn"))
        return;
    auto own = LRSDataCtr::Instance()->selfUser;
    if (There(PAGE "nvplane") && own && (own->Revival == 1 || own->Poison == 1)) {
        // With both left, poisons decides: true takes the poison, false the revival. With just one
        // left it is that one, whatever poisons says.
        const bool saves = own->Revival == 1 && !(poisons && own->Poison == 1);
        TapIf(saves ? PAGE "nvplane/nvjieyaoBtn" : PAGE "nvplane/nvduyaoBtn");
        return;
    }
    // Giving up and ending a talk come last, so that a choice which can still be made isn't passed
    // over.
    for (const char* button :
         {"operaPlane/nvfangqiBtn", "operaPlane/policeplane/fangqijingzhangBtn",
          "operaPlane/talkplane/talkoverbtn"})
        if (TapIf(std::string(PAGE "Actions/") + button))
            return;
}

bool AtTheFire::Choose() {
    auto view = LRSController::View();
    auto offer = PlayerChoice::Instance();
    // Somebody is chosen already, so false lets Answer go on to the button that confirms it.
    if (!view || !offer->Chosen().empty())
        return false;
    // The first seat allowed is kept until a preferred one comes, and a later preferred one
    // replaces it. With 2, 5 and 8 allowed and 5 and 8 preferred it is 8; with none preferred it
    // stays 2.
    Ref<LRSUserItem> choice;
    for (const auto& seat : view->suserplane->Seats())
        if (const auto& user = seat->User(); user && offer->May(user->userid))
            if (!choice || prefers(*user))
                choice = seat;
    if (!choice)
        return false;
    for (const char* panel : {PAGE "fangzhuplane/Panel/People", PAGE "jzvoteplane/Panel/People"})
        if (auto people = There(panel)) { // over the seats
            // Cells are matched by the number at the start of the name. The dot belongs to it, or
            // seat 1 would also match "10." and "12.".
            for (Node* cell : people->Children())
                if (auto name = cell->Find("Texts/Name"); cell->IsActive() && name)
                    if (name->Get<engine::Label>()->Text().starts_with(ToText(choice->User()->sit) +
                                                                       "."))
                        return engine::Touch::Tap(cell).has_value();
        }
    // No panel lists the player, so the seat itself is tapped.
    return engine::Touch::Tap(Ref<Node>(&choice->ThisNode())).has_value();
}
