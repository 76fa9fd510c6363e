/*
 * Plays one seat of the starship game for a walk of the tour. What goes on is read from the game's
 * own controllers, while nearly all that is done goes through touches on the page. A walk calls
 * GetReady first and then lets time pass with PlayUntil, calling DoTask to get on with its tasks.
 * Newest and Answer are what the base class gets from here: the current event, and the reaction to
 * whatever the page asks for. Vote and Teach report whether they tapped something, so that one
 * call of Answer does one thing at a time.
 */
#include "tour/games/AboardShip.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/panels/SKUserItem.h"
#include "games/spacewolf/tasks/SKStudent.h"
#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/CameraController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#define PAGE "UGUI/UILayerPop/SKView/UISpaceKill/"

AboardShip::AboardShip(Tour& tour, std::function<void(double)> live)
    : PlayerByTaps(tour, std::move(live), PAGE) {}

// -- Into the game ---------------------------------------------------------------------------------------

void AboardShip::GetReady(eSKIdentity role) {
    // The wish has to be known before the tap on the ready button, since roles are given out when
    // the game begins.
    SKSync::Want(role);
    tour_.Arrive(PAGE "SKreadyplane/un/readytrue", 60);
    if (There("CarouselChart")) { // the first time aboard
        live_(0.5);
        tour_.Snap("what-to-do");
        SendMessage(GameCustomEvent::CLOSE_UICAROUSEL_CHART_VIEW);
        live_(0.5);
    }
    tour_.Tap(PAGE "SKreadyplane/un/readytrue");
    PlayUntil([] { return bool(SKUserCtr::Instance()->selfUser); }, 20, "nobody gets a seat");
    tour_.Snap("ready");
}

// Searches all events so far, not just the current one. With round 2, an event of round 3 counts
// and one of round 1 doesn't; the default 0 leaves the round open.
bool AboardShip::Has(eSKEvent topic, int round) const {
    return std::ranges::any_of(SKEventCtr::Instance()->skevents, [&](const auto& event) {
        return event->topic == topic && event->round >= round;
    });
}

bool AboardShip::IsOver() const { return bool(SKController::GetInstance()->resultView); }

// False as long as there is no seat, so it can be asked before the game.
bool AboardShip::IsOut() const {
    auto self = SKUserCtr::Instance()->selfUser;
    return self && self->IsDead();
}

// The address goes along with the name, so two events of the same topic can be told apart.
AboardShip::Event AboardShip::Newest() const {
    auto event = SKEventCtr::Instance()->curskevent;
    return event ? Event{event.Get(), EnumName(event->topic)} : Event();
}

// -- What the page asks ------------------------------------------------------------------------------------------------

void AboardShip::Answer() {
    if (Vote() || Teach() || TapIf(PAGE "SKOperaPlane/talknode/talkoverbtn"))
        return;
    TapIf(PAGE "SKreadyplane/un/readytrue"); // a lost link costs the seat before a game
}

void AboardShip::Write(std::string_view text) {
    tour_.Tap(PAGE "SKInputPlane/inputnode/inputField");
    tour_.Type(text);
    tour_.Tap(PAGE "SKInputPlane/inputnode/sendBtn");
}

// A vote takes two taps, on a seat and on the button that confirms it. The confirmation is looked
// for first, so a vote left half done by an earlier call is finished before anything else.
bool AboardShip::Vote() {
    const char* sure = PAGE "SKOperaPlane/votesurenode/Box/Buttons/surevotebtn";
    if (TapIf(sure))
        return true;
    if (!There(PAGE "SKOperaPlane/voteNode"))
        return false;
    for (const char* side : {PAGE "SKuserplane/plane/leftnode", PAGE "SKuserplane/plane/rightnode"})
        if (auto seats = There(side))
            for (Node* node : seats->Children()) {
                auto seat = node->Get<SKUserItem>();
                if (seat && seat->User() && seat->User()->UserId == suspect &&
                    engine::Touch::Tap(Ref<Node>(node))) {
                    live_(0.2); // a picture in between may take all the time there is
                    // If the confirmation isn't there yet, this is false and a later call finds
                    // it.
                    return TapIf(sure);
                }
            }
    // Nobody is suspected, or the suspect has no seat that can be tapped, so the vote is given up.
    return TapIf(PAGE "SKOperaPlane/voteNode/votegiveBtn");
}

// Who gives a wrong verdict is asked again.
static bool IsRightAnswer() {
    // The page shows only texts, so the question is found in the table by its translated text and
    // the answer on show is compared with the right one. The right one is an index from 0 into a
    // list split at semicolons: with "a;b;c" and 1 it is "b".
    auto plane = Node::FindInWorld(PAGE "SKTaskTeacherPlane");
    auto shows = [&](const char* path, const std::string& text) {
        return plane->Find(path)->Get<engine::Label>()->Text() == Translated(text);
    };
    auto task = SKTaskCtr::Instance()->FirstTask();
    for (const auto& row : CfgManager::Instance().GetTaskQandA(task ? task->qanda_type : ""))
        if (shows("question/question_content", row->qanda_content))
            return shows("answercontentnode/answercontenttext",
                         engine::Split(row->qanda_answer_list,
                                       ";")[std::size_t(engine::ToInt(row->qanda_answer))]);
    // A question that isn't in the table counts as answered wrongly.
    return false;
}

bool AboardShip::Teach() {
    if (TapIf(PAGE "SKTaskTeacherPlane/clickbg"))
        return true;
    if (There(PAGE "SKTaskTeacherPlane/answer"))
        return TapIf(IsRightAnswer() ? PAGE "SKTaskTeacherPlane/answer/dui"
                                     : PAGE "SKTaskTeacherPlane/answer/cuo");
    // Nothing is being asked, so the first student with a hand up is called.
    for (const auto& student : Node::FindBehaviours<SKStudent>()) {
        if (!student->IsHand())
            continue;
        // Students stand in the scene and not on the page, so a point at this height above their
        // position is turned into a pixel to touch.
        constexpr float chest = 0.9f;
        auto camera = CameraController::GetInstance()->GetCamera();
        const Vector3 pixel =
            camera->WorldToScreen(student->ThisNode().Position() + Vector3{0, chest, 0});
        PictureOnce("class");
        engine::Touch::Down({pixel.x, pixel.y});
        // Time has to pass between down and up, so that the game sees the finger on the student.
        live_(0.1);
        engine::Touch::Up();
        return true;
    }
    return false;
}

// -- Tasks -------------------------------------------------------------------------------------------------------------

int AboardShip::TaskId() const {
    auto task = SKTaskCtr::Instance()->FirstTask();
    return task ? task->taskid : 0;
}

// One call makes one step, so walks call it again and again. It keeps still in a meeting and while
// there are students, whom Teach looks after.
void AboardShip::DoTask() {
    auto task = SKTaskCtr::Instance()->FirstTask();
    if (!task || SKEventCtr::Instance()->IsMeeting() || Node::FindBehaviour<SKStudent>())
        return;
    auto to = task->Finish ? SKTaskCtr::Instance()->GetNpcGirl() : task->Getnearest(Place());
    if (!to)
        return;
    const std::string name = "task-" + ToText(task->taskid); // it may be handed in meanwhile
    // Stands 0.6 away along z and turns by 180 degrees, which is to look back at the target.
    StandAt(to->Position() + Vector3{0, 0.05f, 0.6f}, 180);
    live_(0.5);
    // Without the button nothing is done, and the next call tries again.
    if (TapIf(PAGE "SKOperaPlane/_operabtnNode/_shiyongBtn")) {
        live_(0.3);
        PictureOnce(name);
    }
}
