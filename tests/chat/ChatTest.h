// ChatTest: the fixture of tests with the chat panel of a room, at a game server that passes on what the test
// wants and an API that answers as it says.
#pragma once

#include "chat/panel/ChatFriends.h"
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/TextChatItem.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "proto/msg.pb.h"
#include "proto/records/RoomData.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/CustomSceneInfo.h"
#include "tests/Await.h"
#include "tests/net/NetworkTest.h"
#include "tests/web/TestServer.h"
#include "ui/mvc/EnumgGameProxy.h"

#include <map>
#include <mutex>

// Sets up a room with its chat panel open, between a game server and a small web server that the
// test controls. The constructor registers controllers and proxy, points the API at the web
// server, connects, and broadcasts the opening of the view, from which it takes the parts that
// tests use. Say brings in a message, InSight reads the rows on the screen, and Sent reads what
// reached the game server. Questions to the API are answered from the map of answers and noted for
// Asked; tests that depend on them call AwaitAnswers before they look.
class ChatTest : public NetworkTest {
protected:
    ChatTest() {
        MainAccountData::Instance()->userBase->avatar = ""; // nobody has the picture
        for (auto id :
             {EnumUIController::ChatController, EnumUIController::CommonChatSystemController})
            brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = api_.Address("/api/");
        brask::uikit::Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::CommonChatSystemProxy,
                                                              "CommonChatSystemProxy");
        Connect();
        auto room = Create<RoomData>();
        room->room_id = "garden";
        // User "2", who is also the default speaker of Say, owns the room. This is set before the
        // broadcast hands the info over.
        info->master_uid = "2";
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            brask::events::GameCustomEvent::CommonChatSystemView,
            CommonChatSystemController::Opening{{}, info, room});
        // The view exists as soon as the broadcast returns.
        panel = CommonChatSystemController::GetInstance()->commonChatSystemView;
        people = panel->people;
        microphone = panel->microphone;
        friends = panel->friends;
        panel->Open(true);
        Run(0.5);
        list = panel->Frame()->GetBelow<TextChatScrollList>()->Get<engine::ListView>();
    }

    // Goes straight to the listeners, not over the network. Everybody is called Theo, whatever
    // their id.
    static void Say(const std::string& text, const std::string& userId = "2",
                    bool wasSaidBefore = false) {
        Protos::UserChat message;
        message.Userid = message.Usermouldid = userId;
        message.UserName = "Theo";
        message.Content = text;
        SharedKeys::Tell("ChatContent", message.Serialize(), {"", wasSaidBefore});
    }
    // Each text is followed by a comma, so rows "3" and "Hi" give "3,Hi,". Rows scrolled out of
    // view are left out, and markup reads as it stands in the label.
    std::string InSight() const {
        std::string all;
        for (const auto& row : list->Rows())
            if (list->IsInSight(row->Index()))
                all += row->ThisNode().FindDeep("Says")->Get<engine::Label>()->Text() + ",";
        return all;
    }
    std::string Sent() {
        std::string sent;
        // Taking the messages out leaves the list empty, so each call reports only what came since
        // the last one.
        for (const auto& message : std::exchange(server->received, {}))
            if (message.Opcode == int(Network::Opcode::SyncRequest)) {
                auto request = Protos::SyncRequest::Parse(message.Message);
                // A sync request may carry other keys; without words of the chat it is passed
                // over.
                if (auto* chat = request->UserState->Values.Get("ChatContent"))
                    sent += "room: " + std::string(Protos::UserChat::Parse(*chat)->Content) + " ";
            } else if (message.Opcode == int(Network::Opcode::ChatRequest)) {
                sent += "world: " + std::string(Protos::Msg::Parse(message.Message)->Content) + " ";
            }
        return sent;
    }

    // By their paths, or with a part of the form: "user/list?page=2"; "-" is a broken connection. To anything else the
    // API has nothing to say.
    std::map<std::string, std::string> answers;
    std::string Asked() { // since the last time
        // The handler of the API appends to the same text under this lock.
        std::lock_guard lock(oneByOne_);
        return std::exchange(asked_, {});
    }
    // Of the last question, too.
    void AwaitAnswers() {
        // Handling an answer can lead to another question. So some time runs after each wait, and
        // it starts over if something is under way again.
        do {
            Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
            Run(0.2);
        } while (engine::WebRequest::IsAnyUnderWay());
    }

    // The view gets this same object, so tests can change the room later, for instance its
    // managers.
    Shared<CustomSceneInfo> info = Create<CustomSceneInfo>();
    Ref<CommonChatSystemView> panel;
    Ref<ChatPeople> people;
    Ref<ChatMicrophone> microphone;
    Ref<ChatFriends> friends;
    Ref<engine::ListView> list;

private:
    std::mutex oneByOne_;
    std::string asked_;
    // Declared last, so it is destroyed first, while the lock, the notes and the answers that its
    // handler uses still exist.
    TestServer api_{[this](const TestServer::Question& question) {
        std::lock_guard lock(oneByOne_);
        const std::string path = question.path.substr(std::string("/api/").size());
        // The token is dropped for matching and notes alike, the device only from the notes.
        std::string form = engine::Replace(question.body, "token=secret&", "");
        asked_ += path + "?" + engine::Replace(form, "&device_id=0", "") + " ";
        // For the path "user/list" the key "user/list?page=2" fits if the form contains "page=2".
        // Such a key goes before one with the bare path, which is tried next.
        auto answer = std::ranges::find_if(answers, [&](const auto& one) {
            return one.first.starts_with(path + "?") &&
                   form.contains(one.first.substr(path.size() + 1));
        });
        if (answer == answers.end())
            answer = answers.find(path);
        // Nine bytes are announced but one is sent, so the answer breaks off.
        if (answer != answers.end() && answer->second == "-")
            return std::string("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{");
        return TestServer::Ok(answer == answers.end() ? R"({"code": "0"})" : answer->second);
    }};
};
