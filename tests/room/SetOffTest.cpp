// What somebody has set off in a room, or holds there, ends with their visit.
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/rides/TakeRideComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "core/world/Visit.h"
#include "engine/draw/Particles.h"
#include "engine/templates/Template.h"
#include "engine/video/VideoPlayer.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/SignedIn.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Mia's client leaves it to the server, which tells everything anew when she comes back.
class SetOffTest : public SignedIn {
protected:
    // Gives the first element that carries a video component. The result is empty while the room
    // has none yet, and Plays() turns that into an empty string, so a test may poll from the
    // moment it enters.
    static Ref<VideoBinderComponent> Screen() {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::VideoBinderSave))
            return element->Get<VideoBinderComponent>();
        return {};
    }
    static std::string Plays() {
        auto screen = Screen();
        return screen && screen->currentUrl ? std::string(screen->currentUrl->video_url) : "";
    }
    // Speaks as the guest, through the server, and doesn't touch the user's screen itself. The
    // screen has to exist already, as its guid goes into the message.
    void Choose(const Ref<Guest>& who, const std::string& name) {
        Protos::PushRoomVideo choice;
        choice.Guid = Screen()->selement()->guid;
        choice.VideoUrl = server->Web() + "/content/films/" + name;
        choice.VideoName = name;
        choice.Type = 1;
        choice.Isplaying = true;
        who->SetState("PushRoomVideo", choice);
        // Only the end of the address is compared, as it starts with the local server's own.
        // Without this wait the next step could overtake the choice.
        Await([=] { return Plays().ends_with(name); });
    }
    // Goes by the description of an effect's parts, not by the name of the node. It is empty until
    // the room has loaded that element.
    static Ref<SceneElement> Confetti() {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::EffectBinderSave))
            if (auto effects = element->Get<EffectBinderComponent>())
                for (const auto& effect : effects->data->effectSubitems)
                    if (std::string(effect->fxDesc) == "confetti")
                        return element;
        return {};
    }
    // Adds up the particles of all systems below the confetti. Zero means both "not begun" and
    // "burnt out". Confetti() has to be there, as its result is used unchecked.
    static int Flying() {
        int count = 0;
        for (const auto& particles : Confetti()->ThisNode().GetAllBelow<engine::Particles>())
            count += particles->Count();
        return count;
    }

    // Leaves the entering to ComesBack(), so that a first visit and a later one take the same
    // path.
    Ref<Guest> Comes(const std::string& name, const std::string& room) {
        auto guest = Create<Guest>(*PROTOCOLS::URL, name);
        guest->DressLike("101");
        ComesBack(guest, room);
        return guest;
    }
    static void ComesBack(const Ref<Guest>& who, const std::string& room) {
        who->Enter(room);
        Await([=] { return bool(AiController::GetInstance()->GetAi(who->id)); });
    }
    // Waits until the avatar has gone. Otherwise the wait in a following ComesBack() could be met
    // by the old avatar, before the guest is really back.
    static void Goes(const Ref<Guest>& who) {
        who->Leave();
        Await([=] { return !AiController::GetInstance()->GetAi(who->id); });
    }
};

} // namespace

TEST_F(SetOffTest, WhoComesBackLeavesTheFilmAsItIs) {
    Enter("treetop-cinema");
    // Choose() needs the screen, and a film that plays shows that it is there.
    Await([] { return !Plays().empty(); });
    auto mia = Comes("Mia", "treetop-cinema"), ola = Comes("Ola", "treetop-cinema");
    Choose(mia, "balloons.mp4");
    Goes(mia);
    // Ola chooses after Mia has gone, so Mia's last word, the balloons, is older than what now
    // plays. On her return it must not win.
    Choose(ola, "aquarium.mp4");
    // Gives the film a position that it can lose: one begun anew would be back near 0.
    Await([] { return Screen()->m_videoPlayer->Time() > 1; });
    ComesBack(mia, "treetop-cinema");
    mia->Hold("rose"); // after which the others are told more of her
    // Leaves time for the wrong film to arrive, as a check right after her return would pass too
    // early.
    Run(1);
    EXPECT_TRUE(Plays().ends_with("aquarium.mp4"));
    Goes(ola);
    // Ola's last word names the very film that plays, so its address wouldn't show a restart. Only
    // the time does: it is above 1 here, and a film begun anew some 0.2 seconds ago would fall
    // short of it.
    double before = Screen()->m_videoPlayer->Time();
    ComesBack(ola, "treetop-cinema");
    Run(0.2);
    EXPECT_GE(Screen()->m_videoPlayer->Time(), before) << "her own begins anew for everybody";

    auto others = AiController::GetInstance();
    auto body = others->GetAi(ola->id);
    before = Screen()->m_videoPlayer->Time();
    ola->DressLike("102"); // which gives her another body
    // Nothing here assigns the old reference: it turns empty when that avatar is destroyed. Both
    // halves are needed, since GetAi() alone would be content with the old body.
    Await([&] { return !body && others->GetAi(ola->id); });
    Run(0.2);
    EXPECT_GE(Screen()->m_videoPlayer->Time(), before);
}

TEST_F(SetOffTest, WhoComesBackSetsNothingOff) {
    Enter("playground");
    Await([] { return bool(Confetti()); });
    auto mia = Comes("Mia", "playground");
    // Mia sets the confetti off as a state of her own, which is what could set it off again when
    // she is back.
    Protos::EffectRoomSync on;
    on.Guid = Confetti()->guid;
    on.Isexecute = true;
    mia->SetState("EffectRoomSync", on);
    Await([] { return Flying() > 0; });
    // The first burst has to be over before she goes, or its last particles would be counted as a
    // second one.
    Await([] { return Flying() == 0; });
    Goes(mia);
    ComesBack(mia, "playground");
    // Watches for 100 times 0.05, that is 5 seconds, and keeps the highest count. A burst that
    // came and went in between would escape a single look at the end.
    int most = 0;
    for (int i = 0; i < 100; ++i) {
        Run(0.05);
        most = std::max(most, Flying());
    }
    EXPECT_EQ(most, 0);
}

// One of two copies couldn't be switched off.
TEST_F(SetOffTest, WhatStartsTwiceWhileItLoadsIsThereOnce) {
    Enter("playground");
    Await([] { return bool(Confetti()); });
    auto effects = Confetti()->Get<EffectBinderComponent>();
    // The second start follows after 0.05 seconds, to meet the first one while it still loads.
    for (int i = 0; i < 2; ++i) {
        effects->Play();
        Run(0.05);
    }
    Await([] { return Flying() > 0; });
    // The first particles show that one copy has loaded. Another one gets half a second more to
    // turn up.
    Run(0.5);
    // Counts the copies by name among the direct children, as the number of particles wouldn't
    // tell one copy from two.
    EXPECT_EQ(std::ranges::count(Confetti()->ThisNode().Children(), std::string("confetti"),
                                 [](const Node* part) { return std::string(part->Name()); }),
              1);
}

// The server keeps all that somebody has told, and would show it in the next room.
TEST_F(NetworkTest, WhoLeavesEndsWhatTheyHoldAndWhatTheySetOff) {
    using Told = std::set<std::string>;
    Connect();
    StandOnFloor("FE_standard");
    auto room = Create<Node>("Room");
    // The name serves as the guid too, so the messages expected below can be read by it.
    // Everything hangs below the room and goes with it.
    auto begin = [=](const char* name, const char* component) {
        auto node = Create<Node>(name, room);
        PlaceThing(node, name, component);
        return node;
    };
    begin("balloon", R"({"componentkey": "HoldObjectSave"})")->Get<HoldObjectComponent>()->Play();
    for (auto [name, component] :
         {std::pair{"doorlight", R"({"componentkey": "EffectBinderSave", "playType": 1})"},
          {"sparkler", R"({"componentkey": "EffectBinderSave", "effectTimeSync": 10})"},
          {"candle", R"({"componentkey": "EffectBinderSave", "playType": 0, "ison": true})"}})
        begin(name, component)->Get<EffectBinderComponent>()->Play();
    // Lets the words about the beginning go out and then drops them, so that only what the end of
    // the visit causes is looked at.
    Run(0.2);
    server->received.clear();
    // The visit ends while its things still exist, and only then are they destroyed and the room
    // left. What ends has to be told ahead of the request to leave, which divides the two sets
    // below.
    Visit::End();
    Destroy(room);
    network->RoomLevelRequest({});
    Run(0.2);

    // The pointer names the set that is being filled, and moves on to the second one at the
    // request to leave. Being sets, they ignore order and repetition.
    Told before, after, *told = &before;
    for (const auto& info : server->received) {
        if (info.Opcode == int(Network::Opcode::RoomLeaveRequest))
            told = &after;
        if (info.Opcode != int(Network::Opcode::SetUserRequest))
            continue;
        auto request = *Protos::SetUserRequest::Parse(info.Message);
        for (const auto& [key, value] : Protos::UserInfoExt::Parse(request.UserInfo->Ext)->Values)
            if (key == "HoldComponentSync")
                told->insert(Protos::HoldComponentSync::Parse(value)->ToText());
            else if (key == "EffectRoomSync")
                told->insert(Protos::EffectRoomSync::Parse(value)->ToText());
    }
    // A false "isexecute" isn't written out, so these texts mean "no longer". The candle, with
    // playType 0, isn't among them: nothing is told of it on leaving.
    EXPECT_EQ(before, (Told{R"({ "userid": "7001", "guid": [ "balloon" ] })",
                            R"({ "userid": "7001", "Guid": "doorlight" })",
                            R"({ "userid": "7001", "Guid": "sparkler" })"}));
    // A word without a guid takes back the one before it. Blank words about holding and about
    // effects read alike, so one entry stands for either or both.
    EXPECT_EQ(after, Told{R"({ "userid": "7001" })"});
}

TEST_F(NetworkTest, ALightBurnsUntilTheLastOneHasLeft) {
    Connect();
    StandOnFloor("FE_standard");
    // The user stands there, and Mia comes and goes.
    auto standAt = [this](const char* name, const char* component) {
        auto node = Create<Node>(name);
        PlaceThing(node, name, component);
        auto light = node->Get<EffectBinderComponent>();
        // The user is at the thing first, two seconds ahead of Mia.
        light->Play();
        Run(2);
        Protos::EffectRoomSync mia;
        mia.Guid = name;
        // Mia comes and goes at once, so the latest word about the thing is "off" although the
        // user still stands there.
        for (bool isThere : {true, false}) {
            mia.Isexecute = isThere;
            SharedKeys::Tell("EffectRoomSync", mia.Serialize(), {"8"});
        }
        return light;
    };
    auto light = standAt("door", R"({"componentkey": "EffectBinderSave", "playType": 1})");
    // Nothing is cleared between calls, so this is the latest word on effects of the whole test,
    // not just of the given seconds. It is empty if there was none.
    auto last = [this](double seconds = 0.1) {
        Run(seconds);
        std::string told;
        for (const auto& info : server->received)
            if (info.Opcode == int(Network::Opcode::SetUserRequest)) {
                auto ext = Protos::UserInfoExt::Parse(
                    Protos::SetUserRequest::Parse(info.Message)->UserInfo->Ext);
                if (const std::string* effect = ext->Values.Get("EffectRoomSync"))
                    told = Protos::EffectRoomSync::Parse(*effect)->ToText();
            }
        return told;
    };
    EXPECT_EQ(last(1), R"({ "userid": "7001" })") << "mia would insist on what she has just said";
    // In the first second the user only takes the own word back. By the end of the next one it is
    // given again, now later than Mia's "off", and so the light stays on for others.
    EXPECT_EQ(last(1), R"({ "userid": "7001", "isexecute": true, "Guid": "door" })");
    // Now nobody is left at the door, so "off" is told with its guid.
    light->Stop();
    EXPECT_EQ(last(), R"({ "userid": "7001", "Guid": "door" })");

    standAt("fountain",
            R"({"componentkey": "EffectBinderSave", "playType": 1, "effectTimeSync": 9})");
    EXPECT_EQ(last(), R"({ "userid": "7001" })") << "it would begin anew for the others";
}

// Servers keep the last word of each person, in no order.
TEST_F(NetworkTest, WhoComesLaterIsToldOnlyWhoUsedAThingLast) {
    Connect();
    StandOnFloor("FE_standard");
    // Empties the list as it reads, so each call starts where the last one ended. Effects travel
    // in the user's info and rides in the user's state, hence two kinds of request. A word taken
    // back shows as a name without a guid, "effect ;".
    auto told = [this] { // since the last time
        std::string words;
        for (const auto& info : std::exchange(server->received, {}))
            if (info.Opcode == int(Network::Opcode::SetUserRequest)) {
                auto request = *Protos::SetUserRequest::Parse(info.Message);
                auto ext = *Protos::UserInfoExt::Parse(request.UserInfo->Ext);
                if (const std::string* effect = ext.Values.Get("EffectRoomSync"))
                    words += "effect " + Protos::EffectRoomSync::Parse(*effect)->Guid + ";";
            } else if (info.Opcode == int(Network::Opcode::SyncRequest)) {
                auto request = *Protos::SyncRequest::Parse(info.Message);
                const auto& state = request.UserState.Make().Values;
                if (const std::string* ride = state.Get("TakeRideSync_7001"))
                    words += "ride " + Protos::TakeRideSync::Parse(*ride)->Guid + ";";
            }
        return words;
    };

    auto candle = Create<Node>("candle");
    PlaceThing(candle, "candle",
               R"({"componentkey": "EffectBinderSave", "playType": 0, "ison": true})");
    auto switches = [&](const char* userId) {
        Protos::EffectRoomSync off;
        off.Guid = "candle";
        SharedKeys::Tell("EffectRoomSync", off.Serialize(), {userId});
        Run(0.1);
    };
    // The user and person 8 use the candle at practically the same time. The user doesn't give way
    // but names the candle a second time.
    candle->Get<EffectBinderComponent>()->Play();
    switches("8");
    EXPECT_EQ(told(), "effect candle;effect candle;") << "of two at once one counts for all";
    // Three seconds later it is clear that 8 came last, so the user's word is taken back. That
    // happens once for two switches, as the second finds nothing more to take back.
    Run(3);
    switches("8");
    switches("8");
    EXPECT_EQ(told(), "effect ;");

    auto horse = engine::BuildTemplate("Model/horse");
    PlaceThing(horse, "horse",
               R"({"componentkey": "TakeRideSave", "takeRideAnimatorSegments": [{}]})");
    auto ride = horse->Get<TakeRideComponent>();
    // Getting on and getting off are two words, both with the horse's guid. The second one stays
    // as the user's last word on rides until somebody else rides.
    ride->Play();
    ride->Stop();
    Run(0.1);
    EXPECT_EQ(told(), "ride horse;ride horse;");
    // The rider has to be known in the room before the ride is told.
    auto ola = Create<Protos::RoomUserInfo>();
    ola->UserInfo.Make().UserId = "8";
    AiController::GetInstance()->CreateRoomUser(ola, false);
    Protos::TakeRideSync rides;
    rides.Guid = "horse";
    rides.Isexecute = true;
    rides.Position = {0, 0, 0};
    rides.Rotate = {0, 0, 0, 1};
    // The key ends in the rider's id. It differs from the user's own key, and yet the user's word
    // about the same horse has to go.
    SharedKeys::Tell("TakeRideSync_8", rides.Serialize(), {"8"});
    Run(0.1);
    EXPECT_EQ(told(), "ride ;");
}
