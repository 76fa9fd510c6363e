/*
 * Brings six bottles to the user at a shore, fetches their letters and sends the user's own.
 * Arrive fills bottles_ slot by slot: Rise adds the model and BottleBottlePick the letter, in
 * whichever order they come. The page reads these slots through Bottles(). visit_ ties the pending
 * replies to one stay, and ClearAllVBottles ends it. Drafts live in the model instead, so they
 * outlast the bottles.
 */
#include "social/bottles/DriftBottleController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/scene/Tween.h"
#include "media/album/PhotoVideoController.h"
#include "net/http/SharedCall.h"
#include "player/StillFree.h"
#include "social/bottles/DriftBottleThrow.h"
#include "social/bottles/DriftBottleView.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(BottleData, Record, FIELDS(bottle_id, icon, content, master))
DESCRIBE(DriftBottleDataModel, brask::uikit::BaseModel)
DESCRIBE(DriftBottleProxy, brask::uikit::BaseProxy)
DESCRIBE(DriftBottleController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void DriftBottleProxy::BottleBottlePick(const Callback<Json>& success, const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::bottle_bottlePick, {}, success, fail, Asking::Quiet);
}
void DriftBottleProxy::BottleBottleThrow(const std::string& content, const std::string& icon,
                                         const Callback<Json>& success,
                                         const Callback<Json>& fail) {
    SharedCall::Ask(PROTOCOLS::bottle_bottleThrow, {{"content", content}, {"icon", icon}}, success,
                    fail);
}

void DriftBottleController::Init() {
    BaseController::Init();
    // GetInstance gives null until this has run.
    instance = this;
    mDataModel = GetModel(EnumGameModel::DriftBottleDataModel).As<DriftBottleDataModel>();
    BindMsg(GameCustomEvent::OPEN_DriftBottle_VIEW, {this, &DriftBottleController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_DriftBottle_VIEW, {this, &DriftBottleController::OnCloseView});
}

void DriftBottleController::OnOpenView(const Any&) {
    UIManager::Open(mView, EnumUIView::DriftBottleView);
}
void DriftBottleController::OnCloseView() {
    auto album = PhotoVideoController::GetInstance();
    if (mView && album && album->mDataModel->mPhotoVideoType == PhotoVideoType::DriftBottleAlbum)
        SendMessage(GameCustomEvent::CLOSE_PhotoVideo_VIEW); // its photo would have no letter
    // After Leave the slots hold no models any more, so this doesn't cut short those that are
    // sinking. It still drops the letters and the pending replies.
    ClearAllVBottles();
    UIManager::Close(mView);
}

// -- Coming and going ---------------------------------------------------------------------------------------

void DriftBottleController::Arrive(const Node& who, bool isRandom) {
    // To the right and ahead: near enough to read, far enough apart for their buttons.
    constexpr Vector2 places[] = {{-3.3f, 2.3f}, {-2, 0.7f}, {-1.1f, 3},
                                  {1.1f, 3.1f},  {2, 0.8f},  {3.3f, 2.2f}};
    constexpr float Below = 0.2f; // the feet
    // Comes before the loop, because it starts the new visit to which the callbacks made below
    // belong.
    ClearAllVBottles();
    for (int slot = 0; slot < Count; ++slot) {
        // A draw below 3 gives the first look. When isRandom is false nothing is drawn and all six
        // get that look.
        bool isSecond = isRandom && GameTool::GetRandomInt(0, 9) >= 3;
        const Vector2& place = places[slot];
        // x counts to the right and y ahead of where the user faces. Slot 0 with {-3.3, 2.3} lies
        // 3.3 to the left, 2.3 ahead and 0.2 below the user's position.
        Rise(slot,
             who.Position() + who.Right() * place.x + who.Forward() * place.y +
                 Vector3::Down * Below,
             isSecond ? "piaoliuping02-3_3_10 " : "piaoliuping01-3_3_10");
        // Serves as both success and failure, so an answered slot has a letter object in either
        // case, if only an empty one. The page needs it before it offers a button.
        auto found = visit_.IfWanted([=, this](const Json& reply) {
            auto letter = engine::FromJson<BottleData>(reply["bottle_data"]);
            bottles_[std::size_t(slot)].letter = letter ? letter : Create<BottleData>();
        });
        DriftBottleProxy::BottleBottlePick(found, found); // refused: an empty one, to write in
    }
    SendMessage(GameCustomEvent::OPEN_DriftBottle_VIEW, true);
}

void DriftBottleController::Rise(int slot, Vector3 place, const std::string& look) {
    constexpr float Deep = 0.8f, Rises = 1, Size = 0.2f, Bobs = 0.1f, Swings = 1.5f;
    auto came = [=, this](bool isThere) {
        if (!isThere)
            return;
        auto thing = ResourceManager::GetInstance()->LoadPrefabByBundle(look);
        if (!thing)
            return;
        // Drawn anew for each axis: below 6 the angle keeps its sign, otherwise it flips. The tilt
        // thus lies between (-30, -15, -20) and (30, 15, 20).
        auto tilt = [](float angle) { return GameTool::GetRandomInt(0, 9) < 6 ? angle : -angle; };
        thing->SetAngles({tilt(30), tilt(15), tilt(20)});
        thing->SetLocalScale(Vector3::One * Size);
        // Starts 0.8 under its place and takes 1 second to come up. Then it swings between its
        // place and 0.1 above, 1.5 seconds each way, without end until the tweens are killed or
        // the bottle is destroyed.
        thing->SetPosition(place + Vector3::Down * Deep);
        engine::MoveTo(thing, place, Rises, engine::Ease::OutBack)
            .OnComplete({this, [=] {
                             engine::MoveTo(thing, place + Vector3::Up * Bobs, Swings,
                                            engine::Ease::InOutSine)
                                 .SetLoops(-1, engine::TweenLoop::BackAndForth);
                         }});
        // Set while the bottle is still rising, so its button can show from now on.
        bottles_[std::size_t(slot)].thing = thing;
    };
    // The look may arrive late; IfWanted keeps a bottle from rising after its visit has ended.
    DownLoadController::GetInstance()->Download(look, visit_.IfWanted(came), DownType::SceneDef,
                                                true);
}

static void Sink(const Ref<Node>& thing) {
    constexpr float Deep = 0.8f, Sinks = 0.6f;
    if (!thing)
        return;
    // The endless swing would otherwise go on moving the bottle against the way down.
    engine::KillTweens(thing);
    engine::MoveTo(thing, thing->Position() + Vector3::Down * Deep, Sinks, engine::Ease::InQuad)
        .OnComplete([thing] { Destroy(thing); });
}

void DriftBottleController::Leave() {
    // The slot is emptied as its model goes to Sink, which destroys it when it is down.
    // ClearAllVBottles, run by the closing message, then finds nothing to destroy at once.
    for (Bottle& bottle : bottles_)
        Sink(std::exchange(bottle.thing, nullptr));
    SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
}

void DriftBottleController::ClearAllVBottles() {
    visit_.Next();
    for (Bottle& bottle : bottles_) {
        if (bottle.thing)
            Destroy(bottle.thing);
        // Empties the slot but keeps the vector at Count entries, as the page goes through it by
        // slot number.
        bottle = {};
    }
}

// -- Letters ------------------------------------------------------------------------------------------------

DriftBottleDataModel::Letter& DriftBottleController::DraftFor(const Shared<BottleData>& bottle) {
    // Creates an empty draft if there is none. Bottles without a letter share the key "", so words
    // begun for one turn up in the next empty one.
    return mDataModel->drafts[bottle->bottle_id];
}

// A letter is sent even if the user leaves the shore meanwhile.
void DriftBottleController::Send(const Shared<BottleData>& bottle, const Callback<bool>& done) {
    // A second call during a send hears false and leaves the flag to the first, whose reply clears
    // it.
    if (std::exchange(isSending_, true))
        return done(false);
    const auto& [words, photo] = DraftFor(bottle);
    // StillFree() is called now and asked again when the reply comes: the letter counts as sent
    // either way, but the throw is played only if the user is still free.
    auto sent = [=, this, still = StillFree()](const Json&) {
        isSending_ = false;
        OnSent(bottle, still());
        done(true);
    };
    auto refused = [=, this](const Json& refusal) {
        isSending_ = false;
        SayWhy(refusal, "没有寄出去，信还在这里");
        done(false);
    };
    // An answer goes to the writer as a chat message with the words alone; a new letter goes out
    // with its photo.
    if (bottle->HasLetter())
        ChatController::GetInstance()->ChatSend(bottle->master->user_id, int(ChatType::normal),
                                                words, "", ChatDataModel::FromStrangers,
                                                {this, sent}, {this, refused});
    else
        DriftBottleProxy::BottleBottleThrow(words, photo, {this, sent}, {this, refused});
}

void DriftBottleController::OnSent(const Shared<BottleData>& bottle, bool canThrow) {
    mDataModel->drafts.erase(bottle->bottle_id);
    // Compares the objects, not their ids. If the user has left or come anew, no slot matches and
    // nothing sinks.
    for (Bottle& one : bottles_)
        if (one.letter == bottle) {
            Sink(one.thing);
            one = {};
        }
    if (!bottle->HasLetter()) {
        Toast("漂流瓶出发了");
        if (canThrow)
            DriftBottleThrow::ThrowOwn();
        return;
    }
    Toast("回复成功");
    Deeds::Tell(TaskFunID::ChatWithOther);
}
