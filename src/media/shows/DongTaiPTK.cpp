/*
 * Leads the user into the hall and takes the shows there from post to post. The ways in end in
 * SetUpHall(), which finds the stage, seats and boards and asks for the first page of posts. From
 * then on Step() runs RotateFun(), which clears the old show away, fetches more posts when few are
 * left, moves nowIndex and calls ShowPost(). Answers that come late are dropped through entrance_
 * and post_. Likes, comments and collecting arrive as events, which are written into the listed
 * posts before the buttons are redrawn.
 */
#include "media/shows/DongTaiPTK.h"

#include "chat/heads/DDTMessage.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/controls/Button.h"
#include "engine/draw/Renderer.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "hub/HomeTab.h"
#include "media/shows/HallProxy.h"
#include "media/shows/UIDDTCtr.h"
#include "media/studio/UIPTKEnterEffect.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RoomSceneController.h"
#include "social/feed/DongTaiNewController.h"
#include "social/posts/PinLunSp.h"
#include "social/posts/UIPinLunCtr.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "util/ConstantUtils.h"

DESCRIBE(DongTaiPTK, PTKView,
         FIELDS(Buttons, Side, Next, Last, Love, Collect, Retransmit, Message, dTMessage))

static Ref<brask::uikit::UEventDispatcher> Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void DongTaiPTK::Created() {
    build = {.showOnCreate = false, .clotheffect = false};
    audioSource = ThisNode().GetOrAdd<engine::SoundSource>();
    Next->clicked.Add({this, &DongTaiPTK::NextFun});
    Last->clicked.Add({this, &DongTaiPTK::LastFun});
    Love->clicked.Add({this, &DongTaiPTK::LoveFun});
    Collect->clicked.Add({this, &DongTaiPTK::CollectFun});
    Message->clicked.Add({this, &DongTaiPTK::MessageFun});
    Watcher::On(UIDDTCtr::DDTEnter, {this, &DongTaiPTK::AddData});
    Watcher::On(UIDDTCtr::DDTEnterDDTFun, {this, &DongTaiPTK::EnterDDT});
    Watcher::On(UIDDTCtr::DDTEnterScene, {this, &DongTaiPTK::EnterSceneFun});
    Watcher::On(UIDDTCtr::DDTCloseFun, {this, &DongTaiPTK::CloseFun});
    Watcher::On(PinLunSp::DDTPingLunRefresh, {this, &DongTaiPTK::PingLunNumRefresh});
    Watcher::On(UIPinLunCtr::PinLunId, {this, &DongTaiPTK::TalkAbout});
    Watcher::On(DongTaiNewController::dongtaidianzan, {this, &DongTaiPTK::OnStared});
    Watcher::On(DongTaiNewController::dongtaidianzannum, {this, &DongTaiPTK::OnLiked});
    Watcher::On(DongTaiNewController::dongtaipinglunnum, {this, &DongTaiPTK::OnCommented});
    Watcher::On(DongTaiNewController::PostCollected, {this, &DongTaiPTK::OnCollected});
}

void DongTaiPTK::Destroyed() {
    Bus()->Broadcast(GameCustomEvent::OPEN_PTK_ENTERCLOSE);
    HideHeiYiRen();
    channel_.Leave();
    PTKView::Destroyed();
}

// -- In ------------------------------------------------------------------------------------------------------------

void DongTaiPTK::AddData(const Shared<CircleData>& post) {
    auto known = std::ranges::find_if(
        dongTaiDatas, [&](const auto& other) { return other->id == post->show_id; });
    // For a post not yet in the list this is the list's length, which is just the place that
    // push_back() gives it below.
    const int index = int(known - dongTaiDatas.begin());
    if (known == dongTaiDatas.end())
        dongTaiDatas.push_back(Create<DongTaiData>(post));
    if (hall_) { // chosen on somebody's page, which opened here
        UIDDTCtr::Instance()->HidePages();
        OpenPanel(); // the panel was away under that page
        // From index 2 to a post at 5 this is a step of 3; the post that already plays gives 0 and
        // starts over. Unlike the buttons, this doesn't ask NeedWait(), as Step() replaces a
        // change that is under way.
        return Step(index - nowIndex);
    }
    // No hall stands yet, so there is nothing to turn: SetUpHall() later finds this post through
    // Post() and shows it first.
    nowIndex = index;
    EnterDDT();
}

void DongTaiPTK::EnterDDT() {
    if (RoomSync::GetInstance()->IsInRoom()) { // posts also open on people's pages in rooms
        Toast("请先离开房间");
        return uIDDTView->CloseView();
    }
    entrance_.Next();                        // a later tap has its own answer
    const auto isStill = RoomDoors::Still(); // or the user went elsewhere, to a friend, say
    auto enter = [=, this](const Shared<RoomData>& hall) {
        isStill() ? EnterHouse(hall) : GoBack();
    };
    auto refused = [=, this](const Json&) { isStill() ? StayOut() : GoBack(); };
    // Both answers go through entrance_, so after a second tap neither the hall nor the refusal of
    // the first one counts any more. An answer that is still wanted is checked with isStill() as
    // well, because the user may have gone elsewhere without tapping here again.
    HallProxy::CirclePostShowRoomCreateFun(entrance_.IfWanted(enter), true,
                                           entrance_.IfWanted(refused));
}

void DongTaiPTK::StayOut() {
    Toast("房间错误");
    GoBack();
}
void DongTaiPTK::GoBack() {
    uIDDTView->CloseView();
    UIDDTCtr::BackToPages();
}

static Ref<Node> FindStage() {
    auto scene = Node::FindInWorld("RefreshSceneNode");
    auto stage = scene ? scene->FindDeep("peoplepos") : nullptr;
    return stage ? stage : Node::FindInWorld("peoplepos"); // of a bundle
}

// The callbacks stand in the reverse of the order in which they run: `left` follows the old scene
// and creates the hall, `stands` sets the hall up and creates the user's avatar, and `arrived`
// puts that avatar in its place. If the hall can't be created, StayOut() runs instead of `stands`.
void DongTaiPTK::EnterHouse(const Shared<RoomData>& hall) {
    auto scenes = RoomSceneController::GetInstance();
    auto arrived = [] {
        auto player = PlayerController::GetInstance();
        LoadController::GetInstance()->PreLoadOk(false);
        // The place is set before the character controller is enabled, so that the controller
        // begins from the birth point.
        player->SetRolePosition(RoomSceneController::GetInstance()->BirthPoint());
        Watcher::Dispatch(MessageTypes::camerastartposDDT);
        player->EnableCharacterController(true);
    };
    auto stands = [=, this] {
        // This has to come before SetUpHall(), which throws when there is no stage. Here the pages
        // are still open, so the scene can be left again and StayOut() can tell the user and lead
        // back to them.
        if (!FindStage()) {
            Log::Error("this hall has no stage: " + hall->room_id);
            LoadController::GetInstance()->PreLoadOk(false);
            return scenes->_BackOnlyScene({this, &DongTaiPTK::StayOut}, true);
        }
        UIDDTCtr::Instance()->HidePages();
        SetUpHall();
        PlayerController::GetInstance()->CreateRole({this, arrived});
    };
    auto left = [=, this] {
        scenes->_CreateOnlyScene(hall, {this, stands}, true, false, {this, &DongTaiPTK::StayOut});
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    };
    scenes->_BackOnlyScene({this, left}, true);
}

// Nothing is loaded on this way in, so it goes straight to SetUpHall(). The callback `left` is
// handed over with the scene button and closes the view when it is called.
void DongTaiPTK::EnterSceneFun() {
    auto left = [this] {
        uIDDTView->CloseView();
        Bus()->Broadcast(GameCustomEvent::Home_Change_Tab, HomeTab::dongtai);
    };
    Watcher::Dispatch(RefreshSceneSliderUi::RefreshSceneBtnShow, false, Callback<>(this, left));
    Watcher::Dispatch(MessageTypes::camerastartposDDT);
    UIDDTCtr::Instance()->HidePages();
    SetUpHall();
}

// Who leaves by the panel over the hall has left its scene already. A room around the user is still there.
void DongTaiPTK::CloseFun() {
    uIDDTView->CloseView();
    if (auto room = LightSceneController::GetInstance(); room->IsLightScene())
        return room->GoBackGameScene({}, LightSceneController::WayOut::ToHub);
    UIDDTCtr::BackToPages();
}

// -- The hall --------------------------------------------------------------------------------------------------------

static List<Ref<Node>> Parts(const Ref<Node>& hall, const char* name) {
    List<Ref<Node>> parts;
    if (auto node = hall->Find(name))
        for (Node* part : node->Children())
            parts.push_back(part);
    return parts;
}

void DongTaiPTK::SetUpHall() {
    objPar = FindStage();
    if (!objPar)
        throw Error("this hall has no stage");
    // Once this is set, AddData() takes the hall as open and steps to a chosen post instead of
    // entering again.
    hall_ = objPar->Parent();
    allAudioTrans = Parts(hall_, "viewer");
    heiyiItem = Parts(hall_, "black");
    mloadroad = hall_->Get<engine::Timeline>();
    // The boards are collected anew on each way in. Their order here is the order in which
    // pictures are hung, so the first material found gets a post's first picture.
    banMaterials.clear();
    if (auto boards = hall_->Find("ban")) {
        planeAni = boards->GetBelow<engine::Animator>();
        for (const auto& renderer : boards->GetAllBelow<engine::Renderer>(Inactive::Include))
            for (const auto& material : renderer->OwnMaterials())
                if (material && material->Name().contains("ban"))
                    banMaterials.push_back(material);
    }
    Buttons->SetActive(true);
    ThisNode().Parent()->SetLastSibling();
    OpenPanel();
    SetTyple(0);
    PicChangeClear();
    ShowNumbers();
    // The step buttons stay off until the first page has been answered, even when the chosen post
    // is already playing.
    ShowSteps(false);
    // Remembered before the request, because afterwards the list may hold posts either way. It
    // makes sure that the first post is shown once: now if it was chosen, or in `known` if the
    // user came in without one.
    const bool isChosen = bool(Post());
    if (isChosen) // the post that led here shows before the others come
        ShowPost();
    auto known = [=, this] {
        ShowSteps(true);
        if (!isChosen)
            ShowPost();
    };
    GetNewDataFun({this, known});
}

void DongTaiPTK::OpenPanel() {
    Bus()->Broadcast(GameCustomEvent::OPEN_PTK_ENTER);
    auto toStudio = [view = uIDDTView] { view->CloseView(); };
    Watcher::Dispatch(UIPTKEnterEffect::EnterAction, Callback<>(), Callback<>(toStudio),
                      Callback<>());
}

// -- Posts -----------------------------------------------------------------------------------------------------------

Shared<CircleData> DongTaiPTK::Post() const {
    return nowIndex < int(dongTaiDatas.size()) ? dongTaiDatas[nowIndex]->dongtaiData : nullptr;
}

// Calls `then` in each case: at once when there are no more posts, after a page has come, and
// after a refusal. RotateFun() relies on that, since it waits until `then` has run.
void DongTaiPTK::GetNewDataFun(const Callback<>& then) {
    if (noNextData)
        return then();
    auto known = [=, this, asked = page](const List<Shared<CircleData>>& posts) {
        DongTaiNewController::GetInstance()->CatchUp(posts);
        // Two requests for one page can be on their way, one from SetUpHall() and one from a step.
        // Only the first answer is added. The second would hold nothing but known posts, and
        // AddPage() would take that for the end of the list.
        if (asked == page) {              // the page may have come already
            // Page 0 is followed by 2, as is page 1; page 2 is followed by 3.
            page = std::max(page, 1) + 1; // page 0 stands for the first one, or for all
            AddPage(posts);
        }
        then();
    };
    auto refused = [then](const Json&) { then(); }; // the next step asks again
    const bool isWaiting = dongTaiDatas.empty();    // with nothing to look at
    HallProxy::CircleShowCreateFun(Callback<List<Shared<CircleData>>>(this, known), isWaiting, page,
                                   {this, refused});
}

void DongTaiPTK::AddPage(const List<Shared<CircleData>>& posts) {
    // Stays true unless the page brings at least one new post, so an empty page and one with known
    // posts alone both end the asking.
    noNextData = true;
    for (const auto& post : posts) {
        auto isIt = [&](const auto& known) { return known->id == post->show_id; };
        if (std::ranges::any_of(dongTaiDatas, isIt)) {
            DongTaiNewController::Renew(*post); // the known record may be older
            // Comes back to OnCollected(), which writes the value into the known record and
            // redraws the button.
            Watcher::Dispatch(DongTaiNewController::PostCollected, post->post_id, post->collected);
            continue;
        }
        dongTaiDatas.push_back(Create<DongTaiData>(post));
        noNextData = false;
    }
}

void DongTaiPTK::ShowPost() {
    // Pictures still loading for the post before this one are dropped when they come, so they
    // can't land on this one's boards.
    post_.Next();
    ChangeRole();
    ShowNumbers();
    PicChange();
    SetTyple(0);
    auto post = Post();
    Side->SetActive(bool(post));
    if (!post)
        return Toast(noNextData ? "暂无数据" : "加载失败");
    EnterFun(post->show_id, post->master ? std::string(post->master->user_id) : "");
    ReadMusicClip(post->album_wav);
    ComeIn();
}

void DongTaiPTK::ChangeRole() {
    auto post = Post();
    // Without an author the panel keeps what it shows; after a step that is the empty text sent by
    // RotateFun().
    if (!post || !post->master)
        return;
    const MasterData& author = *post->master;
    Watcher::Dispatch(UIPTKEnterEffect::RefreshRole, std::string(author.user_id),
                      std::string(post->show_id), std::string(author.nickname),
                      std::string(author.avatar));
    Watcher::Dispatch(UIPTKEnterEffect::RoleData, post->master);
}

// -- From one to the next --------------------------------------------------------------------------------------------

bool DongTaiPTK::NeedWait() const { return pause_.IsRunning(); }

void DongTaiPTK::NextFun() {
    if (!NeedWait())
        Step(dongTaiDatas.empty() ? 0 : 1); // the first posts may not have come
}
void DongTaiPTK::LastFun() {
    if (nowIndex > 0 && !NeedWait())
        Step(-1);
}
void DongTaiPTK::Step(int way) {
    // Stopped first, so that two changes never move nowIndex side by side. A change that is cut
    // short before its end leaves nowIndex as it was.
    StopRoutine(rotating_);
    rotating_ = StartRoutine(RotateFun(way));
    pause_ = StartRoutine(IEPause());
}

// The steps stay off for four seconds at least, and longer if the change takes longer: one of two
// seconds frees them after four, one of seven after seven. NeedWait() tells by this routine
// whether a tap counts.
Routine DongTaiPTK::IEPause() {
    ShowSteps(false);
    co_await Seconds(4);
    co_await engine::Until([this] { return !rotating_.IsRunning(); });
    ShowSteps(true);
}

void DongTaiPTK::ShowSteps(bool open) {
    Next->SetInteractable(open);
    // There is nothing before the first post, so Last stays off there even when Next is free.
    Last->SetInteractable(open && nowIndex > 0);
}

Routine DongTaiPTK::RotateFun(int way) {
    // Called here and not just in ShowPost(), so that no late picture appears on the boards while
    // they turn.
    post_.Next();
    const std::string none;
    Side->SetActive(false); // its buttons already mean the next show
    Watcher::Dispatch(UIPTKEnterEffect::RefreshRole, none, none, none, none);
    isStop = true;
    HideHeiYiRen();
    ClearPlayers();
    StopMusic();
    if (mloadroad) {
        // An earlier step may have been cut short with the timeline still running, so it is
        // stopped before it plays again.
        mloadroad->Stop();
        mloadroad->Play();
        co_await Seconds(mloadroad->Length());
    }
    if (planeAni) {
        SetTyple(1);
        // Gives the animator a frame to take up the new number; before that, Now() could still
        // tell the length of the state it is leaving.
        co_await NextFrame();
        co_await Seconds(planeAni->Now().length);
    }
    PicChangeClear();
    constexpr int Ahead = 5; // so many posts are loaded beforehand
    // With 20 posts this asks from index 14 on, as 14 + 5 reaches 19, and not yet at 13. A step
    // back never asks. The change waits for the answer, so that nowIndex is compared with the
    // longer list.
    if (way >= 0 && nowIndex + Ahead >= int(dongTaiDatas.size()) - 1) {
        isAsking_ = true;
        GetNewDataFun({this, [this] { isAsking_ = false; }});
        co_await engine::Until([this] { return !isAsking_; });
    }
    nowIndex += way;
    // Past the last post it goes round to the first: with 20 posts, 19 + 1 becomes 0. If the list
    // is still empty, the index also ends at 0, and ShowPost() then finds no post and says so.
    if (nowIndex >= int(dongTaiDatas.size())) {
        nowIndex = 0;
        if (!noNextData) // more posts were to come, and didn't
            Toast("加载失败");
    }
    ShowPost();
}

// -- Pictures on the boards ------------------------------------------------------------------------------------------

static std::string FlagOf(int board) { return "Pic" + ToText(board); }

void DongTaiPTK::SetTyple(int typle) {
    if (planeAni)
        planeAni->SetInt("Typle", typle);
}

void DongTaiPTK::ShowBoard(int board, const Ref<engine::Texture>& picture) {
    const auto& material = banMaterials[board];
    material->SetTexture("_BaseMap", picture);
    if (picture) { // the picture's middle, since boards are square
        const float width = float(picture->Width()), height = float(picture->Height());
        // A picture of 1600 by 900 uses 0.5625 of its width and its full height. The offset of
        // 0.21875 leaves out the same strip on the left and on the right.
        const Vector2 part{std::min(1.0f, height / width), std::min(1.0f, width / height)};
        material->SetTextureScale("_BaseMap", part);
        material->SetTextureOffset("_BaseMap", {(1 - part.x) / 2, (1 - part.y) / 2});
    }
    // Without a picture the board is wholly transparent, and its flag in the animator is true: the
    // flag marks empty boards, not filled ones.
    material->SetColour("_BaseColor", picture ? Colour::White : Colour{0, 0, 0, 0});
    if (planeAni)
        planeAni->SetBool(FlagOf(board), !picture);
}

void DongTaiPTK::PicChangeClear() {
    for (int board = 0; board < int(banMaterials.size()); ++board)
        ShowBoard(board, nullptr);
}

void DongTaiPTK::PicChange() {
    PicChangeClear();
    auto post = Post();
    if (!post)
        return;
    int board = 0;
    // An empty name takes no board: "a,,b" hangs a on board 0 and b on board 1. Names beyond the
    // last board are left out.
    for (const std::string& name : engine::Split(std::string(post->img_extra), ",")) {
        if (name.empty())
            continue;
        if (board >= int(banMaterials.size()))
            break;
        // Keeps its own copy of `board`, so pictures hang in the order of their names, whichever
        // of them loads first.
        auto came = [=, this](bool, const Ref<engine::Texture>& picture) {
            if (hall_)
                ShowBoard(board, picture);
        };
        StartRoutine(ConstantUtils::GetTexture(name, post_.IfWanted(came), false, DownType::Album));
        ++board;
    }
}

// -- Buttons -----------------------------------------------------------------------------------------------------------

void DongTaiPTK::LoveFun() {
    if (auto post = Post())
        DongTaiNewController::GetInstance()->DianZan(post);
}

// The post may show on a page over the hall, too.
void DongTaiPTK::SetInPost(const std::string& id, int CirCleShowBase::* field, int value) {
    // Goes through the whole list instead of stopping at the first match, because the list is kept
    // free of doubles by show_id, while this looks for post_id.
    for (const auto& known : dongTaiDatas)
        if (const auto& post = known->dongtaiData; post->post_id == id)
            (*post).*field = value;
}
void DongTaiPTK::OnStared(const std::string& post, const int& stared) {
    SetInPost(post, &CirCleShowBase::stared, stared); // an event of its own brings the number
}
void DongTaiPTK::OnLiked(const std::string& post, const int& likes) {
    SetInPost(post, &CirCleShowBase::star_num, likes);
    // Redraws the mark along with the number, and so also shows what OnStared() only stored.
    ShowLoveNum();
}
void DongTaiPTK::OnCommented(const std::string& post, const int& comments) {
    SetInPost(post, &CirCleShowBase::comment_num, comments);
    ShowMessageNum();
}

void DongTaiPTK::OnCollected(const std::string& post, const int& collected) {
    SetInPost(post, &CirCleShowBase::collected, collected);
    ShowCollectNum();
}

static bool IsOwn(const CircleData& post) { return post.master && post.master->user_id == OwnId(); }

void DongTaiPTK::CollectFun() {
    auto post = Post();
    if (!post || IsOwn(*post))
        return;
    // Holds the post's id and not this object, so the answer is still announced if the hall's page
    // has gone by then. The button here changes through the same event, in OnCollected().
    auto known = [id = std::string(post->post_id)](int collected) {
        Watcher::Dispatch(DongTaiNewController::PostCollected, id, collected);
    };
    // Asks for the opposite of the present state: 1 gives false, any other value true.
    HallProxy::PostCollect(post->post_id, post->collected != 1, known);
}

void DongTaiPTK::MessageFun() {
    if (auto post = Post())
        Bus()->Broadcast(GameCustomEvent::OPen_PinLun_View, std::string(post->post_id));
}

// PingLunNumRefresh() gets a number without a post, so the post has to be remembered from here.
void DongTaiPTK::TalkAbout(const std::string& post) { talkedAbout_ = post; }

// `num`: how many comments are on the first page.
void DongTaiPTK::PingLunNumRefresh(const int& num) {
    for (const auto& known : dongTaiDatas)
        if (const auto& post = known->dongtaiData; post->post_id == talkedAbout_)
            post->comment_num = std::max(num, post->comment_num);
    ShowMessageNum();
}

void DongTaiPTK::ShowNumbers() {
    ShowLoveNum();
    ShowCollectNum();
    ShowMessageNum();
}

// Also marks buttons that don't show yet, while the hall still loads.
static void Mark(const Ref<engine::Button>& button, bool isOn, const std::string& icon) {
    auto mark = button->ThisNode().GetBelow<engine::Icon>(Inactive::Include);
    mark->SetIcon(isOn ? icon + "-on" : icon);
    mark->SetColour(engine::Theme::Current().colours[isOn ? "accent" : "on_night"]);
}
static void ShowNumber(const Ref<engine::Button>& button, int number) {
    button->ThisNode()
        .GetBelow<engine::Label>(Inactive::Include)
        ->SetText(ConstantUtils::SetLargeNumber(number)); // as in the feed
}

void DongTaiPTK::ShowLoveNum() {
    // With no post the button keeps its last look; ShowPost() hides the whole side then. The same
    // goes for the other two.
    if (auto post = Post()) {
        Mark(Love, post->stared == 1, "like");
        ShowNumber(Love, post->star_num);
    }
}
void DongTaiPTK::ShowCollectNum() {
    if (auto post = Post()) {
        Collect->SetInteractable(true); // first, or the mark keeps the faded colour
        Mark(Collect, post->collected == 1, "star");
        // Nobody collects a post of their own; CollectFun() checks the same again.
        Collect->SetInteractable(!IsOwn(*post));
    }
}
void DongTaiPTK::ShowMessageNum() {
    if (auto post = Post())
        ShowNumber(Message, post->comment_num);
}
