/*
 * Runs a ring of doors past, brakes it so that the next stage's door stops in the middle, and then
 * starts loading that stage. The distance run is kept in way; OnUpdate() advances it and Place()
 * turns it into positions. StageLoadReady sets the goal, and reaching it leads through Stop() to
 * the load and a countdown. The server hears that loading is complete once both the countdown and
 * the generation have ended, in whichever order.
 */
#include "games/stage/pages/DANLoadSceneForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/stage/DANGameConfig.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/pages/DANGameMapItem.h"

#include <algorithm>
#include <cmath>

DESCRIBE(DANLoadSceneForm, MoxForm,
         FIELDS(content, dots, dot, timeimg, loading, item, Round, timetext, contentspacing),
         METHODS(OnClickBack))

using DANGame::DANGameConfig, DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::HEventMain;

constexpr float Speed = 1750; // units a second
constexpr float Braking = 2;  // seconds until they stand

// -- The doors -------------------------------------------------------------------------------------------------------

void DANLoadSceneForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetWidthOrHeight(0, 0, 0);
    // The page can be shown again for a later stage, so what the last one left behind must not
    // count for this one.
    stagegenerate = isTold = hasCounted_ = false;
    timeimg->SetActive(false);
    RefreshList();
}

void DANLoadSceneForm::RefreshList() {
    constexpr float Wide = 2800; // as wide as any screen, and a door more
    // The list is emptied before the old doors are destroyed, so it holds none of them even if the
    // match is missing and the method returns early.
    for (const auto& door : std::exchange(showitems, {}))
        Destroy(&door->ThisNode());
    auto match = DANGameMain::Instance();
    if (!match || !match->gamemodel)
        return;
    List<Shared<DANGame::DANGameRoomData>> rooms;
    for (const auto& stage : match->gamemodel->roominfor.StageRoom) {
        auto known = DANGameConfig::danroomconfig->find(stage.RoomId);
        if (known == DANGameConfig::danroomconfig->end())
            Log::Error("configerror roomid:" + stage.RoomId);
        // An unknown stage gets a door without a name, since the stages count by their places.
        rooms.push_back(known == DANGameConfig::danroomconfig->end()
                            ? Create<DANGame::DANGameRoomData>()
                            : known->second);
    }
    stages = int(rooms.size());
    // Whole rounds of stages are added, so the order carries on where the ring closes. With 3
    // stages and a spacing of 400, the loop stops at 9 doors, as 6 reach 2400 and 9 reach 3600.
    // The spacing has to be above 0, or the loop would not end.
    while (stages > 0 && float(showitems.size()) * contentspacing < Wide)
        for (const auto& room : rooms) {
            auto door = item->ThisNode().Copy(content)->Get<DANGame::DANGameMapItem>();
            door->ThisNode().SetActive(true);
            door->InitMap(room);
            showitems.push_back(door);
        }
    way = 0;
    // No target yet: the doors run at full speed until OnStageLoadReady() names one.
    targetindex = -1;
    rot = stages > 0;
    Place();
}

// A door that leaves on the left comes back on the right.
void DANLoadSceneForm::Place() {
    const float round = contentspacing * float(showitems.size());
    for (std::size_t i = 0; i < showitems.size(); ++i) {
        // The remainder lies within half a round on either side of the middle. In a round of 3600,
        // with way at 0, the door at 2000 stands at -1600.
        float place = std::remainder(contentspacing * float(i) - way, round);
        showitems[i]->ThisNode().Rectangle().SetAnchoredPosition({place, 0});
    }
}

void DANLoadSceneForm::OnStageLoadReady() {
    if (stages == 0)
        return;
    const int number = int(DANGameMain::Instance()->mstageindex());
    // The match counts stages from 1 and the doors count from 0. The clamp keeps an index outside
    // the list on an existing door.
    targetindex = std::clamp(number - 1, 0, stages - 1);
    Round->SetText(Translated("第{0}关，共{1}关", {ToText(targetindex + 1), ToText(stages)}));
    while (dots->ChildCount() < stages)
        dot->Copy(dots)->SetActive(true);
    for (int i = 0; i < dots->ChildCount(); ++i) {
        dots->Child(i)->Find("Done")->SetActive(i < targetindex);
        dots->Child(i)->Find("Now")->SetActive(i == targetindex);
    }
    // They run on for at least as long as it takes them to stop.
    const float least = way + Speed * Braking / 2, round = contentspacing * float(showitems.size());
    const float door = contentspacing * float(targetindex);
    // Adds as many whole rounds as it takes to get past least. With way at 1000, least is 2750;
    // door 2 at 800 in a round of 3600 needs one round more, so the goal is 4400.
    goal = door + std::ceil((least - door) / round) * round;
}

void DANLoadSceneForm::OnUpdate() {
    if (!rot)
        return;
    // So fast that they stand exactly there, when they brake evenly.
    float speed = Speed;
    // Even braking from 1750 in 2 seconds is 875 a second, and the root gives the speed that still
    // stops in the way left. At 1750 units left it is just 1750, so braking sets in without a
    // jump. The 4 on top keeps the doors moving near the goal, where the root falls to 0.
    if (targetindex >= 0)
        speed = std::min(speed, std::sqrt(2 * (Speed / Braking) * std::max(goal - way, 0.f)) + 4);
    way += speed * Clock::FrameTime();
    if (targetindex >= 0 && way >= goal) {
        // A frame seldom ends exactly on the goal, so the overshoot is cut off before Stop() looks
        // for the door in the middle.
        way = goal;
        Stop();
    }
    Place();
}

void DANLoadSceneForm::Stop() {
    rot = false;
    for (std::size_t i = 0; i < showitems.size(); ++i) {
        // Less than 1 unit from the middle allows for rounding. Other copies of the same stage are
        // at least one run of stages away and stay dim.
        bool isIt = std::abs(std::remainder(contentspacing * float(i) - way,
                                            contentspacing * float(showitems.size()))) < 1;
        showitems[i]->Dim(!isIt);
        if (!isIt)
            continue;
        // In front of the other doors.
        showitems[i]->ThisNode().SetSiblingIndex(content->ChildCount() - 1);
        // Loading begins after the door has grown, and the countdown starts alongside it.
        showitems[i]->ShowInfor({this, [this] {
                                     if (auto match = DANGameMain::Instance())
                                         match->StartLoadStage();
                                     CountDown();
                                 }});
    }
}

// -- Loading ---------------------------------------------------------------------------------------------------------

void DANLoadSceneForm::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::StageLoadReady, &DANLoadSceneForm::OnStageLoadReady);
    change(EventType::StageGenerateEnd, &DANLoadSceneForm::OnStageGenerateEnd);
}

void DANLoadSceneForm::CountDown() {
    timeimg->SetActive(true);
    loading->SetActive(false);
    count_.CountDown(4, {this, [this](int left) { timetext->SetText(ToText(left)); }},
                     {this, &DANLoadSceneForm::OnCounted});
}

// The loading sign returns even if this client has finished, and TryToEnd() settles whether it
// has.
void DANLoadSceneForm::OnCounted() {
    timetext->SetText("");
    loading->SetActive(true); // others may need longer
    hasCounted_ = true;
    TryToEnd();
}

void DANLoadSceneForm::OnStageGenerateEnd() {
    stagegenerate = true;
    TryToEnd();
}

void DANLoadSceneForm::TryToEnd() {
    // None once the match is left: the page closes a moment later.
    auto match = DANGameMain::Instance();
    // Both ends call this, and the later one gets through. The exchange stands last so that isTold
    // is set just when the message really goes out, and a repeated event sends no second one.
    if (match && hasCounted_ && stagegenerate && !std::exchange(isTold, true))
        match->SendLoadComplete();
}

void DANLoadSceneForm::OnClickBack() {
    if (auto match = DANGameMain::Instance())
        match->AskToQuit();
}
