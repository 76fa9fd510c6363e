/*
 * Turns requests for named files into tasks and hands each to the Downloader of its kind. The
 * usual path is the same: a name that ResourceManager holds is answered with true at once, a
 * request without a name or content server is refused with false, and otherwise Order makes the
 * task that the Downloader carries out. Callbacks can therefore run before the call returns. The
 * list methods send one request per name and share a counter. DownLoadBytes goes round the
 * Downloaders and hands over bytes without keeping them. Created has to run first, as it makes the
 * Downloaders.
 */
#include "assets/download/DownLoadController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/Downloader.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "core/events/LoadWatcher.h"
#include "core/events/Watcher.h"
#include "engine/data/Encode.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/scene/Tween.h"
#include "engine/web/WebRequest.h"

DESCRIBE(DownLoadController, Singleton<DownLoadController>)

using engine::Files;
using engine::WebRequest;

void DownLoadController::Created() {
    Singleton::Created();
    abDown = Create<Downloader>(DownloadKind::Bundle);
    textureDown = Create<Downloader>(DownloadKind::Texture);
    videoAlbumDown = Create<Downloader>(DownloadKind::AlbumVideo);
    downAudio = Create<Downloader>(DownloadKind::Music);
    downVoice = Create<Downloader>(DownloadKind::Voice);
    downHeadIcon = Create<Downloader>(DownloadKind::HeadIcon);
    downVideoCache = Create<Downloader>(DownloadKind::VideoCache);
    downIRC = Create<Downloader>(DownloadKind::IRC);
    downobj = Create<Downloader>(DownloadKind::Obj);
    downJson = Create<Downloader>(DownloadKind::Json);
    downBinary = Create<Downloader>(DownloadKind::Binary);
}

// -- Addresses -----------------------------------------------------------------------------------------

static std::string ContentServer() {
    // There may be no account yet. The empty string then stands for "not known", which GetDownUrl
    // and IsRefused test for.
    auto account = MainAccountData::Instance();
    return account ? account->cdn_url : "";
}

// Each result ends in a slash, because Order puts the name straight behind it. Files built for one
// system get a folder more: Fx gives server/fx/system/, while Texture gives server/icon/.
std::string DownLoadController::GetDownUrl(DownType type) {
    std::string server = ContentServer();
    if (server.empty())
        return "";
    auto forSystem = [&](std::string_view folder) {
        return Format("{0}/{1}/{2}/", server, folder, engine::Device::System());
    };
    switch (type) {
        using enum DownType;
    case SceneDef:
    case Editor: return forSystem("prefab");
    case Action: return forSystem("action");
    case Fx: return forSystem("fx");
    case Material: return forSystem("caizhi");
    case Lut: return forSystem("photo");
    case Timeline: return forSystem("timeline");
    case BakeScene: return forSystem("baking");
    case Tree: return forSystem("tree");
    case Mask: return forSystem("mask");
    case Texture: return server + "/icon/";
    case Album: return server + "/album/";
    case Music:
    case IRC: return server + "/music/";
    case video: return server + "/video/";
    case Mapping: return server + "/mapping/";
    case voice: return server + "/voice/";
    case Json: return server + "/json/";
    case binary: return server + "/binary/";
    }
    return "";
}

// Without a separator find_last_of gives npos, and npos + 1 wraps to 0, so a bare name comes back
// whole.
static std::string FileName(const std::string& path) {
    return path.substr(path.find_last_of("/\\") + 1);
}

// The folder goes and the ending is replaced: "songs/rain" and "songs/rain.wav" both become
// "rain.mp3". Only what follows the last dot counts as the ending, so "a.b.wav" becomes "a.b.mp3".
static std::string SoundName(const std::string& path) {
    std::string name = FileName(path);
    return name.substr(0, name.rfind('.')) + ".mp3";
}

// Its address is `server`, where files of its type are, with `name`; its copy is `name` in `folder`.
static Shared<TaskInfo> Order(const std::string& name, DownType type, const std::string& server,
                              std::string_view folder) {
    // For the name "x.png" in the folder "Texture" the copy is "Texture/x.png", relative to the
    // data path. Loading after the download is the default here; callers that want the file alone
    // switch downcomtoload off afterwards.
    auto task = Create<TaskInfo>();
    task->abname = name;
    task->downType = type;
    task->address = server + name;
    task->copy = std::string(folder) + "/" + name;
    task->downcomtoload = true;
    return task;
}

// Returns true so that IsRefused can pass it on as its own answer.
static bool Refuse(const std::string& what, const Callback<bool>& callBack) {
    Log::Warning(what);
    callBack(false);
    return true;
}

// Nothing can be downloaded without a name, nor before the content server is known.
static bool IsRefused(const std::string& name, const Callback<bool>& callBack) {
    // When this returns true, callBack has already heard false. The caller must just return, or it
    // would be called twice.
    if (name.empty())
        return Refuse("a download has no name", callBack);
    return ContentServer().empty() && Refuse("no content server has " + name + " yet", callBack);
}

// The callback for each of several downloads; the last one to end, well or not, calls `done`.
static Callback<bool> Counting(std::size_t count, const Callback<bool>& done) {
    // With no downloads nobody would ever count down, so an empty list is done at once. Otherwise
    // each call takes one off: with three names, the third call finds 0 left and reports. The
    // single results are dropped, so done hears true even if some downloads failed; whoever needs
    // to know looks in ResourceManager.
    if (count == 0)
        done(true);
    return [=, left = count](bool) mutable {
        if (--left == 0)
            done(true);
    };
}

// -- Pictures ------------------------------------------------------------------------------------------

void DownLoadController::TextureDown(const std::string& name, const Callback<bool>& callBack,
                                     DownType type, For whom) {
    // What is in memory is answered before the refusals, so it is still to be had while no content
    // server is known.
    if (ResourceManager::GetInstance()->ContainsTexture(name))
        return callBack(true);
    if (IsRefused(name, callBack))
        return;
    auto task = Order(name, type, GetDownUrl(type), EnumName(type));
    task->isWorn = whom == For::Avatar;
    textureDown->Download(task, callBack);
}

// Asks once, and on failure plans the next try with timesAsked one higher, which is what makes the
// pauses depend on the number of tries. Failure is not reported: `there` is called on success or
// not at all.
void DownLoadController::AskForTexture(const std::string& name, const Callback<>& there,
                                       DownType type, int timesAsked) {
    auto came = [=, this](bool isThere) {
        if (isThere)
            return there();
        auto askAgain = [=, this] {
            if (there.IsAlive())
                AskForTexture(name, there, type, timesAsked + 1);
        };
        // PauseAfter may give no pause, and then the asking ends. A refusal can come before
        // TextureDown returns, so going through CallLater also keeps the tries from nesting in one
        // another. Whether somebody still waits is checked after the pause, since the asker can
        // vanish during it.
        if (const auto pause = DownloadKind::PauseAfter(timesAsked))
            engine::CallLater(this, *pause, {this, askAgain});
    };
    TextureDown(name, {this, came}, type);
}

void DownLoadController::TextureRemove(const std::string& name) { textureDown->RemoveHandle(name); }
void DownLoadController::TexTureRemoveAllDown() { textureDown->RemoveAllHandle(); }

// Goes without IsRefused, because a whole address can be fetched before the content server is
// known. The address itself is the name in ResourceManager, so the same picture is found there
// next time.
void DownLoadController::HeadIconDown(const std::string& address,
                                      const Callback<Ref<engine::Texture>>& callBack) {
    auto cache = ResourceManager::GetInstance();
    if (address.empty())
        return callBack({});
    if (cache->ContainsTexture(address))
        return callBack(cache->LoadTexture2D(address));
    bool isWhole = address.contains("://"); // otherwise it is a name on the content server
    // Order joins server and name, so an empty server leaves a whole address as it is. The copy
    // path it makes from the empty folder is replaced by the next line.
    auto task = Order(address, DownType::Texture, isWhole ? "" : GetDownUrl(DownType::Texture), "");
    task->copy = "headicon/" + engine::ToHex(engine::Md5(address)); // addresses make no file names
    downHeadIcon->Download(task, [=](bool isThere) {
        callBack(isThere ? cache->LoadTexture2D(address) : Ref<engine::Texture>());
    });
}

// -- Sounds --------------------------------------------------------------------------------------------

void DownLoadController::AlAudioDown(const std::string& name, const Callback<bool>& callBack,
                                     bool isLoad, DownType type) {
    // An empty name is passed on as it is. SoundName would make ".mp3" of it, and IsRefused would
    // no longer notice that the name is missing.
    VoiceCardDown(name.empty() ? name : SoundName(name), callBack, isLoad, type);
}

// Takes voices and music only; other types are refused with false, as there is no Downloader for
// them here. Names keep their folders, unlike those that come through AlAudioDown.
void DownLoadController::VoiceCardDown(const std::string& name, const Callback<bool>& callBack,
                                       bool isLoad, DownType type) {
    if (ResourceManager::GetInstance()->ContainsAudio(name))
        return callBack(true);
    if (IsRefused(name, callBack))
        return;
    bool isVoice = type == DownType::voice;
    if (!isVoice && type != DownType::Music) {
        Refuse(name + " is no sound", callBack);
        return;
    }
    auto task = Order(name, type, GetDownUrl(type), "audio");
    // Cards are always played. Those that phones record stay files, which MusicPlayer reads.
    bool isCard = isVoice && name.contains('/') && !name.ends_with(".aac");
    // A voice "cards/hi.mp3" is loaded even if isLoad is false, while "cards/hi.aac" is loaded
    // only if isLoad asks for it. Names from AlAudioDown have lost their folder, so they don't
    // count as cards.
    task->downcomtoload = isLoad || isCard;
    (isVoice ? downVoice : downAudio)->Download(task, callBack);
}

void DownLoadController::DownLoadMusicByList(const std::vector<std::string>& names,
                                             const Callback<bool>& callBack) {
    // The counter is made before the first request, because sounds already in memory call it from
    // within the loop.
    auto count = Counting(names.size(), callBack);
    for (const std::string& name : names)
        AlAudioDown(name, count, true, DownType::Music);
}

// Uses the name as it is, without the ".mp3" of AlAudioDown. The copy goes into "music", whereas
// the other sounds are kept in "audio".
void DownLoadController::DownIRCDown(const std::string& name, const Callback<bool>& callBack) {
    if (ResourceManager::GetInstance()->ContainsAudio(name))
        return callBack(true);
    if (!IsRefused(name, callBack))
        downIRC->Download(Order(name, DownType::IRC, GetDownUrl(DownType::IRC), "music"), callBack);
}

// -- Videos --------------------------------------------------------------------------------------------

void DownLoadController::AlbunVideoDown(const std::string& path, const Callback<bool>& callBack,
                                        DownType type) {
    // ResourceManager isn't asked, since films stay files and are not loaded into it.
    if (IsRefused(path, callBack))
        return;
    auto task = Order(path, type, GetDownUrl(type), "video");
    task->downcomtoload = false;
    videoAlbumDown->Download(task, callBack);
}

void DownLoadController::AlbunVideoRemoveDown(const std::string& path) {
    videoAlbumDown->RemoveHandle(path);
}
void DownLoadController::AlbunVideoRemoveAllDown() { videoAlbumDown->RemoveAllHandle(); }

// The film comes from the album folder of the server, but its copy goes into "video" like those of
// AlbunVideoDown, so FilmFile finds either.
void DownLoadController::DownVideo(const std::string& name, const Callback<bool>& callBack) {
    if (!IsRefused(name, callBack))
        downVideoCache->Download(Order(name, DownType::Album, GetDownUrl(DownType::Album), "video"),
                                 callBack);
}

// The folder has to stay the same as the one that the video methods give to Order.
std::string DownLoadController::FilmFile(const std::string& name) {
    return GameDefine::SetDataPath() + "video/" + name;
}

void DownLoadController::DropVideo(const std::string& file) {
    // FilmFile("") is the folder with its closing slash, so a file elsewhere, or in a folder such
    // as "video2", is left alone. A failed removal is ignored.
    if (file.starts_with(FilmFile("")))
        (void)Files::RemoveFile(file);
}

// -- Bundles -------------------------------------------------------------------------------------------

void DownLoadController::Download(const std::string& name, const Callback<bool>& callBack,
                                  DownType type, bool isLoad, For whom) {
    // Bundles go by their bare file name in memory, on the device and in the Downloader. Two paths
    // that end in the same file name therefore mean the same bundle.
    std::string file = FileName(name);
    if (name.contains("://") &&
        !Downloader::IsOurs(name)) // nor is it a file of that name on the device
        return callBack(false);
    if (ResourceManager::GetInstance()->ContainsBundle(file))
        return callBack(true);
    // No task is made for such a bundle, so those who listen to LoadSizeEvent are told from here,
    // before callBack.
    if (ResourceManager::GetInstance()->IsAtHand(file)) {
        LoadWatcher::Dispatch(LoadWatcher::LoadSizeEvent, file, 0, true, true);
        return callBack(true);
    }
    if (IsRefused(file, callBack))
        return;
    auto task = Order(file, type, GetDownUrl(type), "abs");
    // A whole address is fetched as given, while the copy keeps the bare name: one that ends in
    // "/set/y.ab" is stored as "abs/y.ab".
    if (file != name)
        task->address = name;
    task->downcomtoload = isLoad;
    task->isWorn = whom == For::Avatar;
    abDown->Download(task, callBack);
}

void DownLoadController::DownLoadByList(const std::vector<std::string>& names,
                                        const Callback<bool>& callBack, DownType type) {
    auto count = Counting(names.size(), callBack);
    for (const std::string& name : names)
        Download(name, count, type, true);
}

// Download ordered the task under the bare file name, so it has to be looked up by that too.
void DownLoadController::RemoveAbHandle(const std::string& name) {
    abDown->RemoveHandle(FileName(name));
}

// The event comes after the tasks are gone. A listener that asks for a bundle anew thus starts a
// download that this call doesn't sweep away.
void DownLoadController::RemoveAllABHandle() {
    abDown->RemoveAllHandle();
    Watcher::Dispatch(BundlesGivenUp);
}

// -- Other files ---------------------------------------------------------------------------------------

void DownLoadController::DownObjFile(const std::string& name, const Callback<bool>& callBack) {
    if (ResourceManager::GetInstance()->ContainsObjPath(name))
        return callBack(true);
    if (IsRefused(name, callBack))
        return;
    // The address is put together by hand, because GetDownUrl would add the folder of the system
    // for SceneDef.
    auto task = Order(name, DownType::SceneDef, ContentServer() + "/prefab/", "Obj");
    // Whether the file is new must be settled before Download, which puts it there. In the
    // callback it would look old each time.
    const std::string path = GameDefine::SetDataPath() + task->copy;
    // A new file is read at once, to see whether it is sound.
    const bool isNew = !Files::IsFile(path);
    downobj->Download(task, [=](bool isThere) {
        auto resources = ResourceManager::GetInstance();
        if (isThere)
            resources->AddObjPath(name, path);
        // The path is entered first, since LoadObj gets the name alone. A copy from earlier is
        // reported without being read; a new one that can't be read is reported as false.
        callBack(isThere && (!isNew || resources->LoadObj(name)));
    });
}

void DownLoadController::DownObjFileByList(const std::vector<std::string>& names,
                                           const Callback<bool>& callBack) {
    auto count = Counting(names.size(), callBack);
    for (const std::string& name : names)
        DownObjFile(name, count);
}

// LoadText of the Json kind enters the text under this same name, so a later call ends at the
// first check.
void DownLoadController::DownJsonFile(const std::string& name, const Callback<bool>& callBack) {
    if (ResourceManager::GetInstance()->ContainsJsonFile(name))
        return callBack(true);
    if (!IsRefused(name, callBack))
        downJson->Download(Order(name, DownType::Json, GetDownUrl(DownType::Json), "json"),
                           callBack);
}

void DownLoadController::DownBinaryFile(const std::string& name, const Callback<bool>& callBack) {
    if (ResourceManager::GetInstance()->ContainsTextAssets(name))
        return callBack(true);
    if (!IsRefused(name, callBack))
        downBinary->Download(Order(name, DownType::binary, GetDownUrl(DownType::binary), "binary"),
                             callBack);
}

// FetchBytes calls this for each try that fails, so one address can be reported up to five times.
// Local files have no web status and pass 0.
static void TellLost(const std::string& address, const std::string& error, int status) {
    Log::Error(Format("{0}__{1}__{2}", error, address, status));
    Watcher::Dispatch(DownLoadController::ResLoadNotExit, "zip", error + address);
}

// Whatever contains "://" is fetched from the web, the rest is read as a local file. Failure is
// told through `lost`, not by empty bytes in callBack.
void DownLoadController::DownLoadBytes(const std::string& address,
                                       const Callback<std::string>& callBack, bool isScene,
                                       const Callback<>& lost) {
    std::string whole = isScene ? ContentServer() + "/scene/" + address : address;
    if (whole.contains("://")) {
        StartRoutine(FetchBytes(whole, callBack, lost));
        return;
    }
    Files::ReadLater(whole, [=](const Result<std::string>& bytes) {
        if (bytes)
            return callBack(*bytes);
        TellLost(whole, bytes.error(), 0);
        lost();
    });
}

// The parameters are taken by value because the routine goes on after DownLoadBytes has returned,
// when references to its arguments would dangle.
Routine DownLoadController::FetchBytes(std::string address, Callback<std::string> callBack,
                                       Callback<> lost) {
    constexpr int most = 5, notFound = 404;
    for (int attempts = 1; attempts <= most; ++attempts) {
        auto request = WebRequest::Get(address);
        co_await request->Send();
        if (request->Succeeded()) {
            callBack(request->Body());
            co_return;
        }
        TellLost(address, request->Error(), request->Status());
        // A file that the server doesn't have won't come by asking again, so 404 skips the
        // remaining tries.
        if (request->Status() == notFound)
            break;
        // Waits between tries only: after the fifth failure `lost` is called without a further
        // pause. Success has left the routine by then, so callBack and `lost` exclude each other.
        if (attempts < most)
            co_await RealSeconds(DownloadKind::SecondsAfter(attempts));
    }
    lost();
}

void DownLoadController::DownCfgByStreamingAssetPath(const std::string& name,
                                                     const Callback<Text>& callBack) {
    engine::Content::ReadLater(name, [=](const Result<std::string>& text) {
        if (!text)
            Log::Error(text.error());
        callBack(text ? Text(*text) : Text());
    });
}

// The writing methods return nothing, so the log is the only place where a failed write shows.
static void LogFailure(const Result<void>& written) {
    if (!written)
        Log::Error(written.error());
}

void DownLoadController::WriteAb(const std::string& path, const std::string& bytes) {
    Files::WriteLater(path, bytes, &LogFailure);
}
// The write has ended when this returns, so the file can be read straight afterwards. After
// WriteAb it may not be there yet.
void DownLoadController::WriteAB1(const std::string& path, const std::string& bytes) {
    LogFailure(Files::Write(path, bytes));
}
