/*
 * Makes and removes the bots that this client runs, and hands out the recorded walks they follow.
 * A push creates a node with an SKAi, kept in skaiDic under its id, until DuanXian or a reset on
 * leaving destroys it. GetData draws a name from randomPath and reads that walk from disk, after
 * downloading and unpacking it if the file is missing. Results come through the callback, and null
 * means failure.
 */
#include "games/spacewolf/bots/SKAICtr.h"

#include "assets/download/DownLoadController.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/data/Zip.h"
#include "engine/files/Files.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/bots/SKAi.h"
#include "proto/clients.pb.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "proto/spacewolf.pb.h"
#include "room/RoomSync.h"
#include "util/GameTool.h"

DESCRIBE(SKAICtr, CSingletion<SKAICtr>)

SKAICtr::SKAICtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKAICtr::Reset}); }

// -- They come and go -------------------------------------------------------------------------------------------------

static constexpr const char* Kind = "skrobot:"; // their ids begin so

bool SKAICtr::IsBot(const std::string& userid) { return userid.starts_with(Kind); }

void SKAICtr::CreateAiConnect(const Protos::SRobotCreatePush& push) {
    // A push that arrives outside a room of this game creates nobody.
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room || MSceneType(room->room_type) != MSceneType::TAIKONGSHA)
        return;
    // The time stamp is counted up until the id is free: two pushes at 1000 become skrobot:1000
    // and skrobot:1001.
    auto number = GameTool::GetTimeStamp();
    while (skaiDic.contains(Kind + ToText(number))) // several come at once
        ++number;
    const std::string userid = Kind + ToText(number);
    auto ai = Create<Node>("SKAISocketService:" + userid)->Add<SKAi>();
    // Entered before InitService, because DuanXian finds a bot only through this map.
    skaiDic[userid] = ai;
    ai->InitService(userid, push);
}

void SKAICtr::DuanXian(const std::string& userid) {
    // An id that is not in the map, as on a second call for the same bot, changes nothing.
    const auto* known = skaiDic.Get(userid);
    if (!known)
        return;
    if (auto ai = *known)
        Destroy(&ai->ThisNode());
    skaiDic.erase(userid);
}

void SKAICtr::Reset(bool isdestory) {
    // Walks already taken can be drawn again after any reset, as the next draw refills the list.
    randomPath.clear();
    if (!isdestory) // they notice the end of a game by themselves
        return;
    // The map is emptied before the nodes are destroyed, so a DuanXian called meanwhile cannot
    // change what this loop walks over.
    for (const auto& [userid, ai] : std::exchange(skaiDic, {}))
        if (ai)
            Destroy(&ai->ThisNode());
}

// -- Their ways -------------------------------------------------------------------------------------------------------

static List<std::string> AllPaths() {
    // Gives 34 names: l1 to l5, and 1 to 30 without 20.
    List<std::string> names;
    for (int i = 1; i <= 5; ++i)
        names.push_back("l" + ToText(i));
    for (int i = 1; i <= 30; ++i)
        if (i != 20)
            names.push_back(ToText(i));
    return names;
}

void SKAICtr::GetData(const Path& cont) {
    if (randomPath.empty())
        randomPath = AllPaths();
    // The name is copied before the erase, which makes the iterator invalid.
    auto drawn = randomPath.begin() + GameTool::Random(0, int(randomPath.size()));
    std::string name = *drawn;
    randomPath.erase(drawn);
    GetData(name, cont);
}

// Each is downloaded once.
void SKAICtr::GetData(const std::string& name, const Path& cont) {
    // For the walk "7" the file is path7 in the folder SKpath, and the archive further down is
    // path7.zip.
    const std::string folder = GameDefine::SetDataPath() + "SKpath", file = folder + "/path" + name;
    auto download = DownLoadController::GetInstance();
    // Every branch from here on must end in cont, or the caller would wait for its walk forever.
    auto lost = [=] { cont(nullptr); };
    auto read = [=] {
        auto take = [=](const std::string& bytes) {
            auto path = Protos::PlayerPathRecord::Parse(bytes);
            if (!path) {
                Log::Warning(file + ": " + path.error());
                (void)engine::Files::RemoveFile(
                    file); // removes the damaged file, so that it is downloaded anew
            }
            cont(path ? Create<Protos::PlayerPathRecord>(std::move(*path)) : nullptr);
        };
        download->DownLoadBytes(file, take, false, lost);
    };
    if (engine::Files::IsFile(file))
        return read();
    Log::Info("开始下载zip:" + name);
    auto unpack = [=](const std::string& bytes) {
        auto archive = engine::ZipReader::Open(bytes);
        // An archive that does not open becomes the same kind of failure as one that does not
        // unpack, so both are handled once below.
        auto done = archive ? archive->ExtractTo(folder) : engine::Failure(archive.error());
        if (done)
            return read();
        Log::Warning("[ZipUtility.UnzipFile]: " + done.error());
        cont(nullptr);
    };
    download->DownLoadBytes(MainAccountData::Instance()->cdn_url + "/zip/spacewolf/path" + name +
                                ".zip",
                            {unpack}, false, lost);
}
