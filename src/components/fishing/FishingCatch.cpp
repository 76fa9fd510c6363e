// The cast, the wait, and what comes of it.
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "components/fishing/BuoyRotateGD.h"
#include "components/fishing/FishingBinderComponent.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "inventory/BagList.h"
#include "net/http/SharedCall.h"
#include "player/Belongings.h"
#include "player/Player.h"
#include "player/PlayerAudioMgr.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "server/NetworkController.h"
#include "server/commands/Sharing.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(FishingBinderComponent::RequestFishData, Record,
         FIELDS(fish_id, fish_name, fish_icon, fish_desc, fish_prefab, fish_extend))

using M = MessageTypes;

// type stays empty until the server has answered, so an empty text means neither of these.
constexpr const char *Nothing = "1", *Fish = "2"; // the server's answers

// "[pos:0,0,0.1]+[rot:0,90,0]"
Vector3 FishingBinderComponent::RequestFishData::Extend(std::string_view key) const {
    // For "[pos:0,0,0.1]+[rot:0,90,0]" and the key "rot", the second part becomes "rot:0,90,0";
    // the colon is at 3, and "0,90,0" gives the vector. If a key comes twice, the later one
    // counts.
    Vector3 found;
    for (std::string part : engine::Split(fish_extend, "+")) {
        std::erase_if(part, [](char c) { return c == '[' || c == ']'; });
        auto colon = part.find(':');
        if (colon != part.npos && part.substr(0, colon) == key)
            found = Vector3::Parse(part.substr(colon + 1)).value_or(Vector3());
    }
    return found;
}

// Every sound here goes by the name "fishing", by which ShouYuGanFunction stops the reel.
static void Sound(const char* name) {
    PlayerAudioMgr::instance()->PlayAudio(std::string("Audio/") + name, "fishing");
}

// -- The cast --------------------------------------------------------------------------------------------------------

void FishingBinderComponent::FishThrowPoleEvent() {
    // InDeepWater comes last because it tells the user something; that should happen only when
    // nothing else prevents the cast.
    if (!isEnableControl || line_ != Line::In || isjump || InDeepWater())
        return;
    if (isKeeping_) // the server only knows the last bite
        return Toast("上一个还在处理，请稍等");
    // This may start the idle clip, so it has to come before the throwing clip is chosen below.
    EmbraceFishEnd();
    stick_ = {};
    OwnPlayer()->StopMoveNoAciton();
    // Cast lasts until the clip calls PaoYuGanFunction. The old answer is cleared with it, or it
    // could count for this cast.
    line_ = Line::Cast;
    type = "";
    Watcher::Dispatch(M::fishThrowPoleUI, false);
    FishActionChange(Action::fish_paogan);
}

// Called by the clip at the moment when the line flies.
void FishingBinderComponent::PaoYuGanFunction() {
    // The clip may call when no cast is under way any more; only a line in Cast may fly.
    if (!isEnableControl || line_ != Line::Cast)
        return;
    Sound("cast");
    // Without a float or a tip nothing would ever land, and line_ would stay at Cast and block
    // each further throw.
    if (!ThrowBuoy())
        EndCast();
}

// Serves the user's rod and, through OnLineFlies, those of others, whose line goes from In to Out
// without Cast. A line that is already out is refused: a second throw would save the angles of the
// flying float as its resting ones.
bool FishingBinderComponent::ThrowBuoy() {
    auto hands = Hands();
    auto rod = hands ? hands->fishGame : nullptr;
    auto tip = rod ? rod->FindDeep("rodio") : nullptr;
    if (!tip || !fupiaoGame || line_ == Line::Out)
        return false;
    line_ = Line::Out;
    fupiao_startrotate = fupiaoGame->LocalAngles();
    // Measured before the float moves to the tip, since afterwards it would be 0. With the tip at
    // (0,0,2) and the float at (0,0,0.5) it is 1.5.
    float distance = (tip->LocalPosition() - fupiaoGame->LocalPosition()).Length();
    m_buoyGD = fupiaoGame->GetOrAdd<BuoyRotateGD>();
    fupiaoGame->SetLocalPosition(tip->LocalPosition());
    m_buoyGD->Init(distance, {this, &FishingBinderComponent::OnLanded}, rod);
    return true;
}

// Only the user's own float asks for a catch. Another's stays on the water until WatchClips takes
// it back.
void FishingBinderComponent::OnLanded(bool onWater) {
    if (!isEnableControl) { // another user's float
        if (!onWater)
            TakeBuoyBack();
    } else if (onWater) {
        Watcher::Dispatch(M::fishCollectPoleUI, true);
        AskForCatch();
    } else {
        EndCast();
        Toast("请将鱼竿抛向水面");
    }
}

// The reply only fills type and requestFish; nothing is shown until ShouYuGanFunction reads them,
// when the line is in.
void FishingBinderComponent::AskForCatch() {
    auto answered = [this](const Json& reply) {
        const Json& fishing = reply["fishing"];
        type = fishing["type"].AsText();
        requestFish = engine::FromJson<RequestFishData>(fishing["fish"]);
    };
    catch_.Ask("room/roomFishing", {}, {this, answered});
}

void FishingBinderComponent::TakeBuoyBack() {
    auto hands = Hands();
    // Set before the early return below, so that the line counts as in even if the rod is gone.
    line_ = Line::In;
    if (m_buoyGD)
        m_buoyGD->Exit();
    if (!fupiaoGame || !hands || !hands->fishGame)
        return;
    // The parent comes first, because the resting place and angles are relative to the rod.
    fupiaoGame->SetParent(hands->fishGame);
    fupiaoGame->SetLocalPosition(fupiao_startposition);
    fupiaoGame->SetLocalAngles(fupiao_startrotate);
    fupiaoGame->SetLocalScale(Vector3::One);
}

// Ends a cast that comes to nothing, without reeling: the float had no way to fly or came down on
// land.
void FishingBinderComponent::EndCast() {
    TakeBuoyBack();
    Watcher::Dispatch(M::fishThrowPoleUI, true);
    FishActionChange(Action::fish_nayuguan_idle);
}

// -- Reeling in ------------------------------------------------------------------------------------------------------

void FishingBinderComponent::FishCollectPoleEvent() {
    if (!isEnableControl || line_ != Line::Out || !m_buoyGD)
        return;
    line_ = Line::Pulled;
    Sound("reel");
    FishActionChange(Action::fish_fishing_fished_loop);
    if (!m_buoyGD->IsBitten()) {
        catch_.End(); // without a bite the server's answer doesn't matter
        // ShouYuGanFunction then says that nothing was caught, even if the reply had already
        // brought a fish.
        type = Nothing;
        return ReelIn();
    }
    constexpr float Tugs = 2, Lasts = 2.5f;
    m_buoyGD->Exit(Tugs);
    // line_ stays at Pulled during the wait, so pressing again does nothing.
    engine::CallLater(this, Lasts, {this, &FishingBinderComponent::ReelIn});
}

void FishingBinderComponent::ReelIn() {
    // Asked again because the wait lies in between: the rod may have been put away or its line
    // taken back by then.
    if (line_ != Line::Pulled || !isEnableControl)
        return;
    line_ = Line::Reeled;
    m_buoyGD->Exit();
    Watcher::Dispatch(M::fishCollectPoleUI, false);
    FishActionChange(Action::fish_shougan);
}

// Called by the clip at the moment when the line is in.
void FishingBinderComponent::ShouYuGanFunction() {
    if (!isEnableControl || line_ != Line::Reeled)
        return;
    // Whoever reels in before the reply has come gets no catch: the asking ends here, before type
    // is read.
    catch_.End();
    PlayerAudioMgr::instance()->StopAudio("fishing"); // the reel
    TakeBuoyBack();
    Watcher::Dispatch(M::fishThrowPoleUI, true);
    // "2" with a fish puts it in the hand, "1" gives the idle clip and a line in the chat, and
    // anything else, such as no answer yet, just the idle clip. Emptying type keeps the answer
    // from counting twice.
    const std::string answer = std::exchange(type, "");
    if (answer == Fish && requestFish)
        return HoldFish();
    FishActionChange(Action::fish_nayuguan_idle);
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    if (answer == Nothing && chat)
        chat->PushChatContent(Translated("怎么什么也没有呢?"));
}

// -- A fish ----------------------------------------------------------------------------------------------------------

void FishingBinderComponent::HoldFish() {
    // Has to be set before ShowFish, which shows no model without it.
    isfished = true;
    // A resting thumb doesn't drop it; only setting out does.
    Watcher::Dispatch(M::movehandleholdup);
    Sound("catch");
    FishActionChange(Action::fish_baoyu_idle);
    Vector3 position = requestFish->Extend("pos"), angles = requestFish->Extend("rot");
    OfferFish();
    // The others get the model's name and place ready for use. They compare guid_ with the bagid
    // of the rod they see in this user's hand.
    NetworkController::GetInstance()->FishedModelSync(true, guid_, requestFish->fish_prefab,
                                                      Sharing::Floats(position),
                                                      Sharing::Floats(angles), isDaoju);
    ShowFish(requestFish->fish_prefab, position, angles);
}

// Called for a new catch, and again by Keep when the bag refuses the fish, so that the user can
// choose once more.
void FishingBinderComponent::OfferFish() {
    if (auto hud = *CommonChatMono::Instance)
        hud->ShowFishing(requestFish->fish_name, requestFish->fish_icon,
                         {this, &FishingBinderComponent::Keep},
                         {this, &FishingBinderComponent::EmbraceFishEnd}, "放入背包", "丢弃",
                         requestFish->fish_desc);
}

void FishingBinderComponent::ShowFish(const std::string& name, Vector3 position, Vector3 angles) {
    // The record itself is compared, not its name: if this fish was dropped and another of the
    // same kind caught during the download, the late model must not appear.
    auto show = [=, this, fish = requestFish](bool isThere) {
        auto hands = Hands();
        if (!isThere || !hands || !isfished || fish != requestFish)
            return; // the fish was let go while its model loaded
        Destroy(std::exchange(hands->FishModel, nullptr));
        auto hand = isEnableControl ? hands->HandLeftRoot() : hands->HandRightRoot();
        auto model = ResourceManager::GetInstance()->LoadPrefabByBundle(name, hand);
        if (!model)
            return;
        model->SetLocalPosition(position);
        model->SetLocalAngles(angles);
        Belongings::Keep(model);
        hands->FishModel = model;
    };
    DownLoadController::GetInstance()->Download(name, {this, show}, DownType::SceneDef, true);
}

// The fish stays in the hand until the bag has it; who walks on before drops it.
void FishingBinderComponent::Keep() {
    // The reply may come when the rod is gone, so the callbacks ask self first. The toasts appear
    // even then, since the bag's answer still matters to the user.
    Ref self = this;
    auto isHeld = [=, fish = requestFish] {
        return self && self->isfished && self->requestFish == fish;
    };
    auto answered = [self] {
        if (self)
            self->isKeeping_ = false;
    };
    auto kept = [=](const Json&) {
        // Cleared for either answer and whether or not the fish is still held, or
        // FishThrowPoleEvent would go on refusing to cast.
        answered();
        Toast("放入成功");
        if (isHeld())
            self->EmbraceFishEnd();
    };
    auto refused = [=](const Json& reply) {
        answered();
        SayFailed(reply, "没能放进背包");
        if (isHeld())
            self->OfferFish();
    };
    // Set before asking, so that an answer that comes at once isn't overwritten.
    isKeeping_ = true;
    SharedCall::Ask(PROTOCOLS::bagGet, {{"type", 1}, {"item_id", requestFish->fish_id}},
                    Callback<Json>(kept), Callback<Json>(refused), Asking::Quiet);
}

// The fish leaves the hand: kept, let go, or dropped.
void FishingBinderComponent::EmbraceFishEnd() {
    // Callers needn't know whether there is a fish: without one nothing happens. Clearing the flag
    // also stops a model that is still loading.
    if (!std::exchange(isfished, false))
        return;
    if (auto hands = Hands())
        Destroy(std::exchange(hands->FishModel, nullptr));
    // For another user's rod only the model goes; the dialog, the message and the clip belong to
    // the user's own.
    if (!isEnableControl)
        return;
    if (auto hud = *CommonChatMono::Instance)
        hud->HideFishing();
    NetworkController::GetInstance()->FishedModelSync(false, guid_, "", {0, 0, 0}, {0, 0, 0},
                                                      isDaoju);
    // Any other clip, such as one for walking, goes on undisturbed.
    if (fishActionEnum == Action::fish_baoyu_idle)
        FishActionChange(Action::fish_nayuguan_idle);
}
