/*
 * Runs the newcomers' lessons: their list, the way to a lesson's place and the fishing lesson
 * itself. A tapped lesson starts at once or first takes the user to its room, where the controller
 * reopens the page and the new panel picks the lesson up from two static fields. Fishing leads
 * along a drawn path to slides, then to the bag and the rod. It ends when TaskComplete asks for
 * the reward or when Leave drops it. guidCurrent is the running lesson, and steps that come back
 * late check it before they go on.
 */
#include "tasks/guide/StartLearnGuider.h"

#include "components/fishing/FishingBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inventory/BagList.h"
#include "inventory/bag/BagView.h"
#include "inventory/bag/BagViewUICenter.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "net/http/SharedCall.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "tasks/carousel/UICarouselChartCtr.h"
#include "tasks/guide/UIGuideHand.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "tasks/scenetasks/CreatGuiderLinerender.h"
#include "tasks/scenetasks/InSceneTaskData.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(StartLearnGuiderItem, Behaviour,
         FIELDS(m_title_text, m_jb_text, m_onclick, m_guidicon_Image, m_jb_game, m_zs_game))
DESCRIBE(StartLearnGuider, Behaviour, FIELDS(m_clickOpen, m_openPlan, parentScroll),
         METHODS(OnOpen, OnClose))
DESCRIBE(StartLearnGuiderView, brask::uikit::BaseView)
DESCRIBE(StartLearnGuiderController, PageController)

PerWorld<Lesson> StartLearnGuider::StaitemData;
PerWorld<Shared<RoomData>> StartLearnGuider::room_;

static bool IsDone(const Lesson& lesson) {
    return MainAccountData::user_guide_newer->Contains(lesson->guide_id);
}

// -- A lesson in the list --------------------------------------------------------------------------------------------

void StartLearnGuiderItem::SetData(const Lesson& lesson, const Ref<StartLearnGuider>& panel) {
    // Has to be set before TaskEnd, which reads it.
    itemData = lesson;
    ShowTranslated(m_title_text, lesson->guide_name);
    PictureLoader::Show(m_guidicon_Image, lesson->guide_icon, DownType::Texture);
    // A lesson shows one of two rewards: reward_jb unless its text is exactly "0", else reward_zs.
    // With "50" the first icon shows and the text is made from 50.
    bool isCoins = lesson->reward_jb != "0";
    m_jb_text->SetText(MainAccountData::MoneyNumShow(
        engine::ToInt(isCoins ? lesson->reward_jb : lesson->reward_zs)));
    m_jb_game->SetActive(isCoins);
    m_zs_game->SetActive(!isCoins);
    m_onclick->clicked.Add({panel, [panel, lesson] { panel->TypeGuider(lesson); }});
    TaskEnd();
}

void StartLearnGuiderItem::TaskEnd() {
    bool isDone = IsDone(itemData);
    m_onclick->SetInteractable(!isDone);
    // Inactive labels are included because MarkDone also refreshes lists that are hidden.
    ShowTranslated(m_onclick->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                   isDone ? "已完成" : "带路");
}

// -- The list --------------------------------------------------------------------------------------------------------

bool StartLearnGuider::IsAnyLeft() {
    // An empty table counts as all done, so the entry button stays hidden then.
    return !std::ranges::all_of(CfgManager::Instance().dic_vantor_Guide_newer, &IsDone);
}
// True only if GoToRoom left a lesson behind, the user's player exists, and the current room is
// both the one entered for it and the lesson's own. If the user ends up in another room, the
// lesson waits without starting.
bool StartLearnGuider::BeginsHere() {
    auto rooms = RoomSync::GetInstance();
    return *StaitemData && OwnPlayer() && rooms->GetRoomData() == *room_ &&
           rooms->curroomid == (*StaitemData)->room_id;
}

void StartLearnGuider::Created() {
    Watcher::On(MessageTypes::OpenStartLeartBut, {this, &StartLearnGuider::ShowEntry});
    OpenPlanCanvas(false);
    NewbieGuide_TitleFun();
    // The exchange empties the static field, so a panel made later doesn't begin the same lesson
    // again.
    if (BeginsHere())
        StartHere(std::exchange(*StaitemData, nullptr));
}

void StartLearnGuider::Destroyed() { Leave(); }

void StartLearnGuider::NewbieGuide_TitleFun() {
    const auto& lessons = CfgManager::Instance().dic_vantor_Guide_newer;
    ShowEntry(IsAnyLeft());
    // Child 0 is the sample: it stays hidden and is copied for each lesson. ShowDone relies on the
    // rows starting at child 1.
    auto sample = parentScroll->Child(0);
    sample->SetActive(false);
    // The loop ends only because DestroyNow lowers the child count at once; a delayed destruction
    // would keep it running.
    while (parentScroll->ChildCount() > 1)
        DestroyNow(parentScroll->Child(1));
    for (const auto& lesson : lessons) {
        auto item = sample->Copy(parentScroll);
        item->SetActive(true);
        item->Get<StartLearnGuiderItem>()->SetData(lesson, this);
    }
}

void StartLearnGuider::ShowEntry(const bool& show) { m_clickOpen->SetActive(show); }

void StartLearnGuider::OpenPlanCanvas(bool open) {
    m_openPlan->SetActive(open);
    if (!open)
        Watcher::Dispatch(MessageTypes::StartLearnGuiderClose);
}

void StartLearnGuider::OnClose() {
    OpenPlanCanvas(false);
    if (!guidCurrent) // while a lesson is learnt, the page stays
        SendMessage(GameCustomEvent::StartLearnGuiderViewClose);
}

void StartLearnGuider::TypeGuider(const Lesson& lesson) {
    OpenPlanCanvas(false);
    // In another room the user is asked first. A refusal goes through OnClose, which keeps the
    // page if a lesson is still running.
    if (RoomSync::GetInstance()->curroomid != lesson->room_id)
        return HintBillboard::Show(
            "提示", "是否跳转场景",
            {this, [=, this](bool isSure) { isSure ? GoToRoom(lesson) : OnClose(); }});
    SendMessage(GameCustomEvent::ON_HIDE_TASK, true); // the tasks' page may lie over the way
    // Tapping the running lesson again keeps its progress; another lesson replaces it.
    if (guidCurrent != lesson)
        StartHere(lesson);
}

// Asks for the room's data and enters the room with it; if the request fails, the list opens
// again. The static fields are written in the `left` handler and not before, so a failed request
// leaves no lesson waiting.
void StartLearnGuider::GoToRoom(const Lesson& lesson) {
    auto go = [lesson](const Shared<RoomData>& room) {
        // The handler holds copies of the lesson and the room and no `this`, since the panel may
        // be gone by the time it runs.
        RoomDoors::Enter(room, {.left = [=] {
                             *StaitemData = lesson;
                             *room_ = room;
                         }});
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", lesson->room_id}},
                   SharedCall::Read("room_data", Callback<Shared<RoomData>>(this, go)),
                   {this, &StartLearnGuider::OnOpen});
}

// -- A lesson --------------------------------------------------------------------------------------------------------

void StartLearnGuider::StartHere(const Lesson& lesson) {
    // One lesson at a time: this drops the old path, the hand and the watchers before the new
    // lesson takes over guidCurrent.
    Leave();
    guidCurrent = lesson;
    enum { Fishing = 1, SpaceWolf, Pets, Race };
    // Only type 1 has steps to follow here. Types 2 to 4 are complete as soon as they start in the
    // right room, and text that is no number becomes 0 and starts nothing.
    switch (engine::ParseInteger(lesson->guide_type).value_or(0)) {
    case Fishing: return StartFishing();
    case SpaceWolf:
    case Pets:
    case Race: return TaskComplete();
    default: return;
    }
}

void StartLearnGuider::StartFishing() {
    Log::Info("钓鱼引导 " + guidCurrent->walk_line);
    auto way = InSceneTaskData::ReadWay(guidCurrent->walk_line);
    if (!OwnPlayer())
        return;
    // The line starts at the player's feet, not at the first point written in the table.
    way.points.insert(way.points.begin(), OwnPlayer()->ThisNode().Position());
    constexpr float Near = 1.5f; // a short way may name no distance
    // A distance of 3 is used as it is; 0 or less becomes 1.5.
    m_creatGuider =
        std::make_unique<CreatGuiderLinerender>(way.points, way.distance > 0 ? way.distance : Near);
}

void StartLearnGuider::PerFrame() {
    // Puts the hand up again whenever it is missing, as a hand destroys itself when the button it
    // points at is gone.
    if (awaitsBag_ && !UIGuideHand_Hand::Instance())
        PointAtBag();
    if (!m_creatGuider || !OwnPlayer())
        return;
    m_creatGuider->SetStartIndexPath(OwnPlayer()->ThisNode().Position());
    if (m_creatGuider->HasArrived())
        OnArrived();
}

void StartLearnGuider::OnArrived() {
    // Dropped first, so PerFrame can't arrive a second time while the slides are open.
    m_creatGuider.reset();
    SendMessage(GameCustomEvent::OPEN_UICAROUSEL_CHART_FOROTHER_VIEW,
                UICarouselChartCtr::Slides{.json = guidCurrent->guide_extend,
                                           .seen = {this, &StartLearnGuider::OnPagesSeen}});
}

void StartLearnGuider::OnPagesSeen() {
    // The lesson may have been left while the slides were open.
    if (!guidCurrent)
        return;
    if (FishingBinderComponent::ReturnBinderFish(OwnPlayer())) // fishes already
        return TaskComplete();
    // With no bag button in the scene there is nothing to point at, so the lesson ends without a
    // reward.
    if (!Node::FindBehaviour<BagEnterView>())
        return Leave();
    // From here PerFrame keeps a hand on the bag button until OnBagOpened.
    awaitsBag_ = true;
    Watcher::On(MessageTypes::OpenBagHandle, {this, &StartLearnGuider::OnBagOpened});
}

// The button is looked for each time, since photo mode replaces it.
void StartLearnGuider::PointAtBag() {
    if (auto bag = Node::FindBehaviour<BagEnterView>())
        PointAt(bag->GetOpenButton());
}

// The user's tap on the bag is only the signal. The watcher comes off before the lesson opens the
// bag on its own terms, so that this second opening can't call the method again.
void StartLearnGuider::OnBagOpened() {
    awaitsBag_ = false;
    SendMessage(GameCustomEvent::CLOSE_GuideHand_VIEW);
    Watcher::Off(MessageTypes::OpenBagHandle, {this, &StartLearnGuider::OnBagOpened});
    // From here the lesson has two ends: CloseTriggerFish completes it, and closing the bag drops
    // it through OnBagClosed.
    Watcher::On(MessageTypes::CloseTriggerFish, {this, &StartLearnGuider::TaskComplete});
    // guide_jump holds JSON with the tab under "bagType"; if it can't be parsed, the tab is left
    // empty.
    const auto tab = Json::Parse(guidCurrent->guide_jump);
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW,
                UIBagCtr::Opening{tab ? (*tab)["bagType"].AsText() : "",
                                  {this, [this] { StartRoutine(OnBagClosed(guidCurrent)); }}});
    // The routine runs on the bag's page, since this one is hidden. The last page is the one that stays open.
    if (auto bags = Node::FindBehaviours<BagView>(); !bags.empty())
        bags.back()->StartRoutine(engine::Resting(PointAtRod(this)));
}

static Ref<Node> FindRod() {
    // Takes the first rod among the cells; empty cells have no thing and are passed over. The
    // result is null while no rod is listed, and PointAtRod then tries again in the next frame.
    for (const auto& cell : Node::FindBehaviours<BagThingItem>())
        if (cell->Thing() && cell->Thing()->bag_type == BagKind::Rod)
            return &cell->ThisNode();
    return nullptr;
}

// Points again when the user comes back from other things.
Routine StartLearnGuider::PointAtRod(Ref<StartLearnGuider> panel) {
    co_await Seconds(0.5f); // the bag fades in, and the one that the tap opened goes
    // The routine runs on the bag's page and may outlast the panel. That is why it is static,
    // holds a Ref and checks both the panel and its lesson in each round.
    while (panel && panel->guidCurrent) {
        // While any hand exists, nothing is added. Once it has gone, the next round looks for a
        // rod again.
        if (auto rod = UIGuideHand_Hand::Instance() ? nullptr : FindRod())
            panel->PointAt(rod);
        co_await NextFrame();
    }
}

// What the user takes from the bag is in use only after it has closed.
Routine StartLearnGuider::OnBagClosed(Lesson lesson) {
    co_await EndOfFrame();
    // By now the lesson may be complete or replaced by another, which must not be dropped in its
    // place.
    if (guidCurrent == lesson)
        Leave();
}

// Ends the lesson, which can be chosen again.
void StartLearnGuider::Leave() {
    m_creatGuider.reset();
    awaitsBag_ = false;
    // Emptied before the rest, so a call without a running lesson stops here and doesn't close a
    // hand that somebody else has opened.
    if (!std::exchange(guidCurrent, nullptr))
        return;
    SendMessage(GameCustomEvent::CLOSE_GuideHand_VIEW);
    Watcher::Off(MessageTypes::OpenBagHandle, {this, &StartLearnGuider::OnBagOpened});
    Watcher::Off(MessageTypes::CloseTriggerFish, {this, &StartLearnGuider::TaskComplete});
}

void StartLearnGuider::PointAt(const Ref<Node>& control) {
    SendMessage(GameCustomEvent::OPEN_GuideHand_VIEW, control);
    // A new hand turns its mask off in Created, so the mask is switched on after the message has
    // made the hand.
    if (auto hand = UIGuideHand_Hand::Instance())
        hand->ShowMask(true);
}

void StartLearnGuider::ShowDone() {
    for (int i = 1; i < parentScroll->ChildCount(); ++i) // the first is the sample
        parentScroll->Child(i)->Get<StartLearnGuiderItem>()->TaskEnd();
}

void StartLearnGuider::MarkDone(const Lesson& lesson) {
    // The id goes in first, because the rows read this list when they refresh.
    MainAccountData::user_guide_newer->push_back(lesson->guide_id);
    for (const auto& list : Node::FindBehaviours<StartLearnGuider>(engine::Inactive::Include))
        list->ShowDone(); // a list may be hidden behind the bag
}

// The answer counts also when the user has left.
void StartLearnGuider::TaskComplete() {
    // Kept here because Leave empties guidCurrent, while the request and its answer still need the
    // lesson.
    Lesson lesson = guidCurrent;
    Leave();
    auto reward = [lesson](const Json&) {
        // A lesson can be chosen again before the answer is in, so two answers may come. The first
        // one shows the reward and the second stops here.
        if (IsDone(lesson))
            return;
        MarkDone(lesson);
        RoomGameRewardCtr::GetInstance()->OnOpenView(engine::ToInt(lesson->reward_jb),
                                                     engine::ToInt(lesson->reward_zs));
    };
    // Nothing is marked as done before the server agrees, so after a refusal the lesson can still
    // be chosen.
    SharedCall::Ask(PROTOCOLS::userNewerGuideComplete, {{"guide_id", lesson->guide_id}},
                    Callback<Json>(reward), Callback<Json>(&SharedCall::SayRefused), Asking::Quiet);
}

// -- Its page --------------------------------------------------------------------------------------------------------

// The room and its page come in any order.
void StartLearnGuiderController::Init() {
    PageController::Init();
    auto begin = [this] {
        if (!StartLearnGuider::BeginsHere())
            return;
        // Closed first, so that Open makes a panel whose Created takes the lesson. That empties
        // StaitemData, and the events that follow find nothing to begin.
        Close();
        Open();
    };
    // Whichever of these comes last finds all of BeginsHere's conditions met.
    for (const auto& step :
         {RefreshSceneController::Refreshscene_sceneloadok,
          RefreshSceneController::Refreshscene_viewloadok, MessageTypes::RoomJoinOK})
        Watcher::On(step, {this, begin});
}
