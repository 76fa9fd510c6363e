// Scripts that packages bring, from their signed file to a page on the screen.
#include "components/rules/EventHandleComponent.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "engine/data/Encode.h"
#include "engine/data/Signature.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "games/scripted/FallCont.h"
#include "games/scripted/HotfixGameProcedure.h"
#include "net/socket/NetDispatcher.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/school.pb.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"
#include "scripts/ScriptDomain.h"
#include "scripts/SignedText.h"
#include "server/NetworkController.h"
#include "server/commands/CommadTable.h"
#include "tests/net/NetworkTest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;

namespace {

// A module with one page of its own, 10001, in a template that every client has.
constexpr std::string_view Module = R"(
local views = {[10001] = "TipView"}
local Helper = class("HotfixUIViewHelper")
function Helper.ValueToName(id) return views[id] or "" end
function Helper.NameToValue(name)
    for id, known in pairs(views) do if known == name then return id end end
    return -1
end

local TipView = class("TipView", BaseView)
function TipView:ParseViewCfgData()
    local settings = self:ViewCfgData()
    settings.mPrefabPath = "Load/UILoadMask"
    settings.mRootNodeLayer = UILayer.Popup
end
function TipView:OnCreate() self.count = 0 end
function TipView:OnActive()
    Watcher.Dispatch("tip", "string int", self:Frame():Name(), self.count)
    self.onMore = function(more) self.count = self.count + more end
    Watcher.On("more", "int", self.onMore)
end
function TipView:OnDeactive() Watcher.Off("more", "int", self.onMore) end
function TipView:OnDestroy() Watcher.Off("more", "int", self.onMore) end
)";

// Runs scripts through the same check of signatures as the client does: texts are sealed here with
// a key made for this run of the tests, and ScriptDomain finds the matching open part in the
// settings. Start brings in a whole module, Told runs a small patch on top of it.
class ScriptsTest : public NetworkTest {
protected:
    // This has to be set before the first Start, since a text sealed with a key that does not
    // match is refused.
    ScriptsTest() { AppSettings::Set("script_key", engine::ToBase64(key.open)); }

    // Starting again with an equal version is allowed, which lets a test load a second module
    // without giving a number. A lower version is refused.
    Result<void> Start(std::string_view text, int version = 1) {
        return ScriptDomain::Start(SignedText::Seal(text, "module", version, key));
    }
    // Gives the value of a Lua expression as text. The patch dispatches it as the event "told" and
    // the listener here catches it before ApplyPatch returns. If the expression fails, nothing is
    // dispatched and the answer is empty. A module has to be started first, as the tests do.
    static std::string Told(const std::string& expression) {
        std::string told;
        Callback<std::string> hear = [&](const std::string& text) { told = text; };
        Watcher::On<std::string>("told", hear);
        ScriptDomain::ApplyPatch(SignedText::Seal(
            "Watcher.Dispatch('told', 'string', tostring(" + expression + "))", "patch", 1, key));
        // The listener writes to a local variable, so it must not outlive this call. Off gets the
        // same Callback that On got, which is why it is kept in a variable.
        Watcher::Off<std::string>("told", hear);
        return told;
    }
    static inline const engine::SigningKey key = engine::SigningKey::New();
};

} // namespace

TEST_F(ScriptsTest, AViewOfTheModuleOpensByItsId) {
    ASSERT_TRUE(Start(Module));
    std::string heard;
    Watcher::On<std::string, int>(
        "tip", [&](const std::string& frame, int count) { heard += frame + ToText(count) + " "; });
    // The id 10001 is known only to the module's HotfixUIViewHelper, which turns it into the name
    // TipView and back.
    auto view = UIManager::Inst()->PushView(10001);
    ASSERT_TRUE(view);
    EXPECT_EQ(view->IntViewId(), 10001);
    // The path shows what ParseViewCfgData chose: the layer Popup, then the view, then the frame
    // made from the template UILoadMask.
    EXPECT_TRUE(At("UGUI/UILayerPop/TipView/UILoadMask"));
    Watcher::Dispatch<int>("more", 2);
    view->Hide();
    Watcher::Dispatch<int>("more", 5); // not heard
    view->Show();
    // OnActive reports the count on each showing: 0 at first, then 2. The 5 is missing because
    // OnDeactive had taken the listener off, and the 2 shows that the hidden view was kept and not
    // created anew.
    EXPECT_EQ(heard, "UILoadMask0 UILoadMask2 ");
    UIManager::Inst()->CloseView(view);
    Run(0.02);
    EXPECT_FALSE(Watcher::IsHeard("more"));
}

TEST_F(ScriptsTest, TheyLetTheAvatarFallWhileARoomLoads) {
    MainAccountData::Instance() = Create<MainAccountData>();
    ASSERT_TRUE(Start(Module));
    // Told serves only to run the call here. What counts is the node that the call leaves in the
    // world.
    Told("UIManager.Inst():PushView(EnumUIView.LoadView):SetFallLoad(true)");
    EXPECT_TRUE(Node::FindInWorld("fall"));
}

TEST_F(ScriptsTest, TheyAskAndTellInTheirOwnWay) {
    ASSERT_TRUE(Start(Module));
    // The second script asks for PromptController.Instance(), so the controller is registered
    // before that script starts.
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::PromptController,
                                                 "PromptController");
    std::string heard;
    Watcher::On<std::string>("told", [&](const std::string& text) { heard += text + " "; });
    // This second Start must leave the listener above in place, since the client registered it and
    // not the scripts.
    ASSERT_TRUE(Start(R"(
        local function Tell(text) Watcher.Dispatch("told", "string", text) end
        HintBillboard.Show("", "A hat?", function(yes) Tell(yes and "bought" or "left") end,
                           true, 0.5, nil, nil, "Buy", "Later")
        local tips = PromptController.Instance()
        tips:OpenPhotoGraph("Look", 2, function() Tell("seen") end)
    )"));
    Run(6);
    EXPECT_EQ(TextAt("UGUI/UILayerPop/hintbillboard/GB/Sure"), "Buy");
    EXPECT_EQ(TextAt("UGUI/UILayerPop/hintbillboard/GB/Cancel"), "Later");
    Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    // "seen" comes first because it was told while time ran, whereas "bought" waits for the tap on
    // Sure.
    EXPECT_EQ(heard, "seen bought ");

    // Here a frame stands between the function and the flag, which moves the later arguments on by
    // one. The billboard then hangs below that frame instead of directly below the layer. The
    // function may be nil.
    Told(R"(HintBillboard.Show("", "A scarf?", nil, UIManager.Inst():PushView(10001):Frame(), true,
                               0.5, nil, nil, "Take", "Leave"))");
    EXPECT_EQ(TextAt("UGUI/UILayerPop/TipView/UILoadMask/hintbillboard/GB/Sure"), "Take");
}

TEST_F(ScriptsTest, OnlyWhatWasSignedRuns) {
    std::string good = SignedText::Seal(Module, "module", 5, key);
    auto changed = good;
    // Blanks the equals sign of the assignment in OnCreate after sealing. The search relies on the
    // script standing as readable text in the sealed form.
    changed[changed.find("= 0")] = ' ';
    auto newer = good;
    // Raises the version from 5 to 6 without sealing again, so the version must be covered by the
    // signature as well as the text.
    newer.replace(newer.find(" 5 "), 3, " 6 ");
    // In turn: a changed text, a changed version, a patch offered as a module, a text without a
    // seal, a seal by another key, and nothing at all.
    for (const std::string& file :
         {changed, newer, SignedText::Seal(Module, "patch", 5, key), std::string(Module),
          SignedText::Seal(Module, "module", 5, engine::SigningKey::New()), std::string()}) {
        EXPECT_FALSE(ScriptDomain::Start(file)) << file.substr(0, 100);
        EXPECT_FALSE(HotUpdateScripts::IsStarted());
    }
    // Version 5 now sets the lower bound. Version 4 is refused although it is properly sealed, but
    // 5 has to pass again, because the same module is loaded at every start.
    EXPECT_TRUE(ScriptDomain::Start(good));
    EXPECT_FALSE(Start(Module, 4)) << "an old one with its known faults";
    EXPECT_TRUE(ScriptDomain::Start(good)) << "the next start";
}

TEST_F(ScriptsTest, TheyPlayRoomsOfTheirOwn) {
    std::string told;
    Watcher::On<std::string>("told", [&](const std::string& text) { told += text + " "; });
    EXPECT_FALSE(HotfixRoomsInfo::IsHotfixRoom(400));
    // The dictionary mixes both kinds of Lua keys: "dominoes" has none of its own and so gets 1,
    // while 400 and 7 are given. That is why 1 is a room of the scripts and 2 is not.
    ASSERT_TRUE(Start(R"(
local function Tell(text) Watcher.Dispatch("told", "string", text) end
local Rooms = class("HotfixRoomsInfo")
function Rooms.ScenePackageDict() return {"dominoes", [400] = "chess", [7] = "draughts"} end
local Game = class("HotfixGameProcedure")
function Game.Init(entry) Tell("into " .. entry.room.room_id) end
function Game.RoomJoinResponse(info) Tell("in " .. info.RoomId) end
Watcher.On("SocketEvent_952", "any", function(push) Tell(push.UserId .. " is ready") end)
local lesson = false
local School = class("SchoolActionSpan")
function School.enterSchool() return lesson end
Watcher.On("lesson", "", function() lesson = true end)
Watcher.On("roomJion", "any", function(info) Tell("also in " .. info.RoomId) end)
Watcher.On("SyncPush", "any", function(push) Tell("shared") end)
)"));
    EXPECT_TRUE(HotfixRoomsInfo::IsHotfixRoom(1));
    EXPECT_FALSE(HotfixRoomsInfo::IsHotfixRoom(2));
    EXPECT_TRUE(HotfixRoomsInfo::ToString().contains("400 chess\n"));

    auto game = HotfixGameProcedure::GetInstance();
    RoomData room;
    room.room_id = "board";
    game->Init(room, false);
    auto info = Create<Protos::RoomInfo>();
    info->RoomId = "board";
    // Without a room type of the scripts, RoomJoinResponse is not called. The event roomJion is
    // still sent, so this adds only "also in board", while the same call with type 400 adds "in
    // board" before it.
    game->RoomJoinOk(info, false); // a room of the client's own, not of the scripts
    info->RoomType = 400;
    game->RoomJoinOk(info, false);
    Protos::PokerPreparePush push;
    push.UserId = "7";
    // Executes the command with serialized bytes, the way a message from the server would reach
    // it. The script hears it as SocketEvent_952.
    for (const CommadRow& row : CommadTable())
        if (row.id == Network::Opcode::PokerPreparePush)
            row.Make()->Execute(push.Serialize());
    EXPECT_EQ(told, "into board also in board in board also in board 7 is ready ");
    told.clear();
    game->SyncPush({});
    EXPECT_EQ(told, "shared ");

    // For the school the answer comes from the script's enterSchool, which is false until the
    // event "lesson" has been heard.
    EXPECT_FALSE(game->IsPlaying(MSceneType::School));
    // A thing in the room asks for the lesson.
    Watcher::Dispatch(EventHandleComponent::EventOf("lesson"));
    EXPECT_TRUE(game->IsPlaying(MSceneType::School));
    // The script's answer about the school must not count for other scenes.
    EXPECT_FALSE(game->IsPlaying(MSceneType::WHOISSPY));
}

TEST_F(ScriptsTest, TheirRoomsMayBeAList) {
    ASSERT_TRUE(Start(R"(
local Rooms = class("HotfixRoomsInfo")
function Rooms.ScenePackageDict() return {"dominoes", "chess"} end
)"));
    // Entries without keys are numbered from 1, in their order in the list.
    EXPECT_EQ(HotfixRoomsInfo::ToString(), "1 dominoes\n2 chess\n");
}

TEST_F(ScriptsTest, TheyFollowAFinger) {
    ASSERT_TRUE(Start(R"(
Watcher.On("page", "any", function(page)
    page:Listen():onDrag(function(event)
        local way = event.delta
        Watcher.Dispatch("dragged", "string string", event.dragged:Name(), way.x .. " " .. way.y)
    end)
end)
)"));
    auto page = Create<Node>("page", At("UGUI/UGUIRoot"));
    page->AddRectangle().Stretch();
    page->Add<engine::Picture>();
    // The script gets the page itself, wrapped in an Any, and sets its drag handler on it before
    // the first touch.
    Watcher::Dispatch<Any>("page", page.As<Object>());
    std::string told;
    Watcher::On<std::string, std::string>(
        "dragged",
        [&](const std::string& what, const std::string& way) { told = what + " " + way; });
    engine::Touch::Down({400, 400});
    engine::Touch::Move({600, 500});
    engine::Touch::Move({610, 480});
    engine::Touch::Up();
    // Each drag replaces told, so only the last move is left: from (600, 500) to (610, 480) is 10
    // and -20. Lua writes them as 10.0 and -20.0 because they are floats.
    EXPECT_EQ(told, "page 10.0 -20.0");
}

TEST_F(ScriptsTest, TheyHearTheAnswersForWhichTheyAsk) {
    std::string told;
    Watcher::On<std::string>("told", [&](const std::string& text) { told += text + " "; });
    ASSERT_TRUE(Start(R"(
Watcher.On("SocketEvent_954", "any", function(cards)
    Watcher.Dispatch("told", "string", #cards.list .. " cards")
end)
)"));
    NetworkController::GetInstance()->Init();
    Protos::PokerDrawCardsResponse cards;
    cards.List.resize(3);
    auto comes = [&] { NetDispatcher::Dispatch<Any>("SocketEvent_954", cards.Serialize()); };
    comes();
    // Listening alone is not enough: until a script registers the command, the message does not
    // reach it.
    EXPECT_EQ(told, "");
    Told("NetworkController.RegisterCommand(954)");
    // Told sends its answer as the same event "told", so the listener above has heard it too.
    told.clear();
    comes();
    // The script reads the message's List under the name list.
    EXPECT_EQ(told, "3 cards ");
    log.clear();
    Told("NetworkController.RegisterCommand(131)"); // what people share is for the client alone
    EXPECT_TRUE(log.back().contains("scripts may not take the message 131")) << log.back();
}

// The classroom's rules are in the scripts, its messages are the client's.
TEST_F(ScriptsTest, TheyTeach) {
    ASSERT_TRUE(Start(R"(
Watcher.On("SocketEvent_899", "any", function() Watcher.Dispatch("told", "string", "the end") end)
)"));
    Connect();
    // The four calls are arguments of the one tostring that Told writes around them. Lua evaluates
    // them all, in this order, and tostring uses only the first.
    Told(R"(NetworkController.CPrepareRequest(2), NetworkController.CCourseRequest(),
            NetworkController.CStudentScoreNotify("7", 5, 3), NetworkController.CStudentOpenMic("7"))");
    Run(0.1);
    using Network::Opcode;
    // This has to stop the test if it fails, since the lines below index into the list.
    ASSERT_EQ(server->received.size(), 4u);
    EXPECT_EQ(Protos::CPrepareRequest::Parse(server->received[0].Message)->RoleId, 2u);
    EXPECT_EQ(server->received[1].Opcode, int(Opcode::CCourseRequest));
    auto score = *Protos::CStudentScoreNotify::Parse(server->received[2].Message);
    // The script passes user, score, course, so 5 is the score and 3 the course.
    EXPECT_EQ(score.ToText(), R"({ "userId": "7", "CourseId": 3, "Score": 5 })");
    // Opening a microphone travels as a SyncRequest.
    EXPECT_EQ(server->received[3].Opcode, int(Opcode::SyncRequest));

    std::string heard;
    // Registered only now, so that the answer of Told above does not land in heard.
    Watcher::On<std::string>("told", [&](const std::string& text) { heard = text; });
    // With 0 seconds the message is empty.
    server->SendAll(Network::MessageInfo(Opcode::CCourseFinishPush));
    Run(0.2);
    EXPECT_EQ(heard, "the end");
}

TEST_F(ScriptsTest, TheyHearWhatOthersShareInTheirGames) {
    // Pairs of the shared key and the event that scripts hear for it. They differ only for the
    // poker table.
    for (const auto& [key, event] : {std::pair("FootballMoveSync", "FootballMoveSync"),
                                     {"FootballUserSyncChange", "FootballUserSyncChange"},
                                     {"PokerTableUserSyncChange", "PokerSyncResponse"}}) {
        std::string heard;
        Callback<std::string> hear = [&](const std::string& text) { heard = text; };
        Watcher::On<std::string>(event, hear);
        SharedKeys::Tell(key, "to seat 3", {});
        EXPECT_EQ(heard, "to seat 3") << key;
        // heard ends with this round, so its listener has to go as well.
        Watcher::Off<std::string>(event, hear);
    }
}

// For those who write the football's scripts.
TEST_F(ScriptsTest, EachPressOfAKeyGivesTheBallItsClass) {
    ASSERT_TRUE(Start("class(\"FootballBase\")"));
    auto ball = Create<Node>("ball");
    // The ball is set by the name of its field, on a FallCont that sits on a node of its own.
    engine::SetField(*Create<Node>()->Add<FallCont>(), "mQiu", ball);
    for (int presses = 1; presses <= 2; ++presses) {
        for (engine::Key key : {engine::Key::A, engine::Key::B})
            engine::Window::Inject({.kind = engine::InputEvent::Kind::KeyDown, .key = key});
        Run(0.1); // held keys count once
        // A and B going down together add one component between them, and the next press adds
        // another beside it: 1, then 2.
        EXPECT_EQ(ball->GetAll<Behaviour>().size(), presses);
    }
}

// What the client tells the scripts needs memory, too. Each call has its own time: large texts take long on a busy
// device.
TEST_F(ScriptsTest, TheClientGoesOnWhenTheyHaveUsedUpTheirMemory) {
    AllowErrors("in the scripts");
    ASSERT_TRUE(Start(R"(
        local kept = {}
        Watcher.On("news", "string", function(text) kept[#kept + 1] = text .. "x" end)
    )"));
    // Each size fills what the larger one left free, until not even a text of 10 letters fits.
    // Handing over the text then needs memory that the scripts no longer have, and the client must
    // survive that too.
    for (std::size_t size : {1'000'000, 100'000, 10'000, 1'000, 100, 10}) {
        // The script keeps every text it hears, so each dispatch uses up more, and the loop ends
        // with the first error in the log.
        for (log.clear(); log.empty();) // until the scripts have no place for it
            Watcher::Dispatch<std::string>("news", std::string(size, 'n'));
        EXPECT_TRUE(log.back().contains("not enough memory")) << log.back();
    }
}

// Mistakes in a script end that script, not the client.
TEST_F(ScriptsTest, ScriptsStayWithinTheirLimits) {
    ASSERT_TRUE(Start(Module));
    // Endless loops must also end inside pcall and coroutines, so a script cannot catch the limit
    // and go on. f() + 1 is no tail call and therefore uses up the stack. The last text makes only
    // 40 small tables, but following every reference would visit 2^40 ends, about a million
    // million.
    for (const char* text :
         {"while true do end", "while true do pcall(function() while true do end end) end",
          "local t = {} while true do t[#t + 1] = ('x'):rep(1 << 20) .. #t end",
          "local function f() return f() + 1 end f()", "nonsense(", "Node.Find(nil, 'x')",
          "UIManager.Inst():PushView('x')", "coroutine.wrap(function() while true do end end)()",
          "while true do pcall(coroutine.wrap(function() while true do end end)) end",
          "local t = {} t.t = t Watcher.Dispatch('a', 'any', t)",
          "local t = 1 for i = 1, 40 do t = {t, t} end Watcher.Dispatch('a', 'any', t)"}) {
        log.clear();
        ScriptDomain::ApplyPatch(SignedText::Seal(text, "patch", 1, key));
        // Stops the test here, because back() on an empty log is undefined.
        ASSERT_FALSE(log.empty()) << text;
        EXPECT_NE(log.back().find("in the scripts: "), std::string::npos) << text;
    }
    // These would reach files, the system or unsigned code, so a script has to find nothing under
    // their names.
    for (const char* name :
         {"io", "os", "debug", "package", "require", "load", "loadfile", "dofile", "string.dump"})
        EXPECT_EQ(Told(name), "nil") << name;
    // A controller that is not there gives nil and no error.
    EXPECT_EQ(Told("Emvc.Inst():ControllerMgr():GetController(EnumUIController.LoadController)"),
              "nil");
    // The module started at the top still answers for its page after all these errors.
    EXPECT_TRUE(UIManager::Inst()->PushView(10001)) << "all else goes on";
}
