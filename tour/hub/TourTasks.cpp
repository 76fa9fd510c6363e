// The tour through the tasks: a newcomer finds them in the hub, does them, and takes what they bring, once; then the
// day's tasks come, the older page that opens from the purse, and the goals of a room.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "social/friends/MakingFriendProxy.h"
#include "tasks/TaskRow.h"
#include "tasks/beginner/BeginnerTaskShowData.h"
#include "tasks/older/TaskJumpType.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Three tours of the task pages, all as Tilda, with the purse as their main witness: coins are
// counted before a reward is taken and compared afterwards. In TourTasks the order matters,
// because TakeAll finds only rows that are ready, so a look, a follow and a visit to a room come
// first. MakeTrouble spoils single answers in advance, and double taps show that nothing is paid
// twice. The paths here tell apart nodes that bear the same name on different pages.
static const std::string page =
                             "UGUI/UILayerPop/TaskFunView/ComplexTaskView/Page/Viewport/Content/",
                         older = "UGUI/UILayerSys/TaskView/UITask/",
                         first = "UGUI/UILayerPop/BeginnerTaskView/UIBeginnerTask/",
                         atHome = "UGUI/UILayerPop/UserHomeTaskView/UIUserHomeTask/",
                         goals = "UGUI/UGUIRoot/NewbieSceneTaskView/UINewbieSceneTask/";

// The purse as the client knows it, without asking the server. Somebody must be signed in, since
// there is no account instance otherwise.
static int Coins() { return MainAccountData::Instance()->userBase->jb; }

// The first row whose button for taking is active, or an empty reference, which ends the loop in
// TakeAll.
static Ref<TaskRow> FindReady() {
    for (const auto& row : Node::FindBehaviours<TaskRow>())
        if (row->take->ThisNode().IsActive())
            return row;
    return {};
}

// Closes the page by its event. Waiting until it is gone matters to TakeAll, which takes a visible
// UICommonGet as proof that the reward came.
static void CloseReward(Tour& tour) {
    tour.Arrive("UICommonGet");
    tour.Wait(0.5);
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    tour.Vanish("UICommonGet");
}

// With two taps. Some servers refuse one now and then, which can be tapped again.
static void TakeAll(Tour& tour, int brings) {
    const int before = Coins();
    // Counted over all rows together: the first and second refusal pass, the third fails, as 3 < 3
    // is false.
    int refused = 0;
    while (auto ready = FindReady()) {
        // No frame is waited for between the taps, so the second comes before any answer. A reward
        // paid twice would show in the total at the end.
        engine::Touch::Tap(&ready->take->ThisNode());
        engine::Touch::Tap(&ready->take->ThisNode());
        tour.Wait(2);
        // Without the page the row stays ready if it was refused, and the next turn of the loop
        // finds it again.
        if (Node::FindInWorld("UICommonGet"))
            CloseReward(tour);
        else
            tour.Expect(++refused < 3, "they can't be taken");
    }
    tour.Wait(0.5);
    tour.Expect(Coins() == before + brings,
                "they bring " + ToText(Coins() - before) + " coins, not " + ToText(brings));
}

// Starts from the hub. The extra second after the list has arrived lets it settle before rows are
// looked for.
static void OpenTasks(Tour& tour) {
    tour.Tap("huichengBtn"); // the page with the avatar
    tour.Arrive("UITaskEnter");
    tour.Tap("btn_enter");
    tour.Arrive("node_items");
    tour.Wait(1);
}

void TourTasks(Tour& tour) {
    SignInAs(tour, "Tilda");
    tour.Tap("huichengBtn");
    tour.Arrive("btn_enter");
    tour.Picture("the-way-in");
    // Set before the page is opened and good for one time: the first request is refused, and the
    // button on the failure page then gets the tasks.
    MakeTrouble("task/taskNewer", "refuse=7&times=1");
    tour.Tap("btn_enter");
    tour.Arrive("node_failed");
    tour.Picture("refused");
    tour.Tap(page + "node_failed/Action");
    tour.Arrive("node_items");
    tour.Picture("first-tasks");

    tour.Tap(page + "node_items/node_item(Clone)/Go"); // a new look
    tour.Arrive("UICharacter");
    tour.Wait(2);
    tour.Expect(!Node::FindInWorld("node_items"), "the tasks lie over the way there");
    SignInAs(tour, "Tilda"); // back to the hub
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // Following Mia and visiting a room come before the tasks are opened again, so that more than
    // the new look can be ready.
    MakingFriendProxy::ConcernFriend(mia->id, MakingFriendProxy::None);
    EnterRoom(tour, "moon-garden");
    tour.Wait(2);
    tour.Picture("in-a-room");
    LeaveRoom(tour);

    OpenTasks(tour);
    tour.Picture("done");
    // One answer is lost on the way. The total must still be 120, neither less for the lost answer
    // nor more for another try.
    MakeTrouble("task/taskNewerReceive", "lose=1&times=1");
    TakeAll(tour, 120);
    tour.Picture("taken");
    const int before = Coins();
    // Tapped twice, the gift must bring 300 coins and not 600.
    for (int tap = 0; tap < 2; ++tap)
        engine::Touch::Tap(Node::FindInWorld("img_gift"));
    CloseReward(tour);
    tour.Expect(Coins() == before + 300, "the gift doesn't come once");
    tour.Tap("btn_back");

    // The same way in leads to other tasks now that the first ones and their gift have been taken.
    OpenTasks(tour);
    tour.Picture("of-the-day");
    tour.Tap("btn_grow");
    tour.Picture("long-ones");
    tour.Tap("btn_back");
    tour.Vanish("ComplexTaskView");
}

// Opens its pages by events instead of hub buttons. The jumps between them lead away from the hub
// or over it, so each is followed to where it arrives before the next one is sent.
void TourOlderTasks(Tour& tour) {
    SignInAs(tour, "Tilda");
    SendMessage(GameCustomEvent::OPEN_Task_VIEW);
    tour.Arrive(older + "Days/Page/Viewport/Content/Rows/Row(Clone)");
    tour.Picture("of-the-day");
    tour.Tap(older + "Top/Tabs/Long");
    tour.Arrive(older + "Long/Page/Viewport/Content/Rows/Row(Clone)");
    tour.Picture("long-ones");
    tour.Tap(older + "Top/Tabs/First");
    tour.Picture("first-ones");
    tour.Tap(older + "Top/Back");
    tour.Vanish("UITask");
    SendMessage(GameCustomEvent::Task_Scene_Jump,
                Create<TaskJumpData>(TaskJumpType::MyXingXiangKa_ChuangJianXingXiang, ""));
    const std::string cards = "UGUI/UILayerPop/SystemSetingView/Seting/Top/Back";
    tour.Arrive(cards);
    tour.Tap(cards);
    tour.Tap("myBtn"); // the hub is still there
    tour.Arrive("UIMyCenterView");
    SendMessage(GameCustomEvent::Task_Scene_Jump,
                Create<TaskJumpData>(TaskJumpType::Face_ZhiZuoXinXingXiang, ""));
    tour.Arrive("UICharacter");
    tour.Wait(2);
    tour.Picture("the-way-to-a-look");
    SignInAs(tour, "Tilda"); // back to the hub
    SendMessage(GameCustomEvent::Task_Scene_Jump,
                Create<TaskJumpData>(TaskJumpType::LangRenSha, "enterother|zhuye"));
    tour.Arrive("UIMain"); // whichever room it leads to

    // Each kind is opened over the last without closing it. The list comes at the end, because its
    // Close button is the one tapped below.
    for (auto type : {BeginnerTaskType::TaskGuide, BeginnerTaskType::TaskGuideEnd,
                      BeginnerTaskType::TaskList}) {
        SendMessage(GameCustomEvent::OPEN_BeginnerTask_VIEW, Create<BeginnerTaskShowData>(type));
        tour.Wait(1.5);
        tour.Picture("beginner-" + std::string(EnumName(type)));
    }
    tour.Tap(first + "TaskList/Box/Head/Line/Close");
    tour.Vanish("UIBeginnerTask");
    // This event carries the kind as a plain number, unlike the one above, which takes an object.
    SendMessage(GameCustomEvent::OPEN_UserHomeTask_VIEW, int(BeginnerTaskType::TaskList));
    tour.Wait(1.5);
    tour.Picture("at-home");
    tour.Tap(atHome + "TaskList/Box/Head/Line/Close");
    tour.Vanish("UIUserHomeTask");
}

void TourRoomTasks(Tour& tour) {
    SignInAs(tour, "Tilda");
    EnterRoom(tour, "moon-garden");
    tour.Arrive("SceneTaskBtn");
    tour.Picture("a-flag");
    tour.Tap("SceneTaskBtn");
    tour.Arrive(goals + "Right");
    tour.Picture("goals");
    const int before = Coins();
    const std::string stage = goals + "Right/List/Viewport/Content/mtaskShow/StageItem(Clone)/";
    tour.Tap(stage + "Reward/mlinquBtn");
    tour.Arrive(goals + "Pop/Box");
    tour.Picture("reward");
    tour.Tap(goals + "Pop/Box/Take");
    // The mark has to appear before the purse is compared; until then the coins may not have been
    // added.
    tour.Arrive(stage + "Reward/mokLinqu");
    tour.Expect(Coins() == before + 50, "its coins don't come once");
    tour.Tap(goals + "Right/Head/Line/Close");
    tour.Vanish("UINewbieSceneTask");
    LeaveRoom(tour);
}
