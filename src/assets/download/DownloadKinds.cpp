// How each kind of file is downloaded, and how it comes into ResourceManager.
#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Downloader.h"
#include "assets/scenebundle/ABManifestManager.h"
#include "engine/data/Zip.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Frame.h"
#include "engine/sound/SoundClip.h"

using Loaded = Callback<Result<void>>;

// Whatever fails there, the download ends.
static void TellLoaded(const std::string& name) {
    // Guarded keeps a failing listener from stopping the loader, which still has to call done.
    engine::Guarded("telling of " + name, [&] {
        TextureLoadComWatcher::Dispatch(DownLoadController::TextureLoadCom, name);
    });
}

// The texture arrives later, and by then the task may have been aborted or the name filled by
// another download. An aborted task ends silently, without done. A picture that can't be decoded
// is a failure. A name already filled counts as success, and the earlier texture stays.
static void LoadPicture(const Shared<TaskInfo>& task, const std::string& bytes,
                        const Loaded& done) {
    auto cache = ResourceManager::GetInstance();
    auto take = [=](const Result<Ref<engine::Texture>>& texture) {
        // Settled once, before AddTexture, because afterwards the cache would contain the name and
        // the answer would change.
        const bool isNew = !task->isabort && !cache->ContainsTexture(task->abname);
        // The cache won't take this texture, so it has to be destroyed here; nobody else holds it.
        if (texture && !isNew)
            Destroy(*texture);
        if (task->isabort)
            return;
        if (!texture)
            return done(engine::Failure(texture.error()));
        if (isNew)
            cache->AddTexture(task->abname, *texture, task->downType);
        TellLoaded(task->abname);
        done({});
    };
    // The lambda holds its own copy of the bytes, since decoding may happen after this function
    // has returned and the reference has ended.
    engine::MakeTextureLater([bytes] { return engine::Image::Decode(bytes); }, {.mipMaps = true},
                             {cache, take});
}

// Decodes on the spot, so done is called before this returns. Listeners to TextureLoadCom are not
// told of sounds.
static void LoadSound(const Shared<TaskInfo>& task, const std::string& bytes, const Loaded& done) {
    auto clip = engine::SoundClip::Decode(task->abname, bytes);
    if (!clip)
        return done(engine::Failure(clip.error()));
    ResourceManager::GetInstance()->AddAudio(task->abname, *clip);
    done({});
}

// Parsing is only a test: the parsed form is dropped and the text itself is stored. Broken text
// ends as a failure and doesn't get into ResourceManager.
static void LoadText(const Shared<TaskInfo>& task, const std::string& bytes, const Loaded& done) {
    if (auto json = Json::Parse(bytes); !json)
        return done(engine::Failure(json.error()));
    ResourceManager::GetInstance()->AddJsonFile(task->abname, bytes);
    done({});
}

// Takes the bytes as they are and so can't fail. As with pictures, they are stored before
// listeners hear the name, so that these find them.
static void LoadBytes(const Shared<TaskInfo>& task, const std::string& bytes, const Loaded& done) {
    ResourceManager::GetInstance()->AddTextAssets(task->abname, bytes);
    TellLoaded(task->abname);
    done({});
}

// For what has just come and no manifest tells of: every file in an archive has a checksum.
static Result<void> CheckFiles(const std::string& bytes) {
    // The contents are read only to have their checksums compared, and are then dropped. The first
    // file that can't be read ends the check with its error.
    auto archive = engine::ZipReader::Open(bytes);
    if (!archive)
        return engine::Failure(archive.error());
    for (std::size_t i = 0; i < archive->Entries().size(); ++i)
        if (auto file = archive->Read(i); !file)
            return engine::Failure(file.error());
    return {};
}

// A task with no attempts behind it reads a copy from the device, which isn't checked file by file
// again. With attempts at 1 and no checksum, CheckFiles runs; with a checksum, or with attempts at
// 0, the bundle is opened directly. An error from the check is carried into `bundle`, so both
// kinds of failure leave by the same return.
static void LoadBundle(const Shared<TaskInfo>& task, const std::string& bytes, const Loaded& done) {
    bool isNew = task->attempts > 0;
    auto whole = isNew && !task->checksum ? CheckFiles(bytes) : Result<void>();
    auto bundle = whole ? AssetBundle::TryOpen(bytes) : engine::Failure(whole.error());
    if (!bundle)
        return done(engine::Failure(bundle.error()));
    ResourceManager::GetInstance()->AddSceneBundle(task->abname, *bundle);
    done({});
}

// Unlike the other loaders this one fills ABManifestManager, not ResourceManager, and only once
// the manifest has been parsed.
static void LoadManifest(const Shared<TaskInfo>& task, const std::string& bytes,
                         const Loaded& done) {
    auto manifest = ManifestFormat::Parse(bytes);
    if (!manifest)
        return done(engine::Failure(manifest.error()));
    ABManifestManager::Instance()->AddManifest(task->abname, *manifest);
    done({});
}

const DownloadKind DownloadKind::Texture = {
    .attempts = 5, .remembersMissing = true, .tellsDevice = true, .load = &LoadPicture};
// Shares LoadPicture with Texture, so both fill the same cache. Faces may have whole addresses of
// other servers, hence isAnywhere.
const DownloadKind DownloadKind::HeadIcon = {.labelInTaEvents = "头像",
                                             .atOnce = 11,
                                             .attempts = 5,
                                             .isAnywhere = true,
                                             .load = &LoadPicture};
const DownloadKind DownloadKind::Bundle = {.traffic = statisticsType::AB,
                                           .atOnce = 4, // one that crawls holds nobody up
                                           .attempts = 5,
                                           .tellsDevice = true,
                                           .waitsForNetwork = true,
                                           .showsProgress = true,
                                           .load = &LoadBundle};
// Loaded just like Bundle, but with 20 at once instead of 4, one attempt more, and no progress
// shown.
const DownloadKind DownloadKind::SceneBundle = {.traffic = statisticsType::AB,
                                                .atOnce = 20,
                                                .attempts = 6,
                                                .tellsDevice = true,
                                                .waitsForNetwork = true,
                                                .load = &LoadBundle};
const DownloadKind DownloadKind::Manifest = {.traffic = statisticsType::AB,
                                             .atOnce = 20,
                                             .attempts = 6,
                                             .mayLack = true, // older bundles have none
                                             .tellsDevice = true,
                                             .waitsForNetwork = true,
                                             .mayChange = true,
                                             .load = &LoadManifest};
const DownloadKind DownloadKind::Binary = {
    .attempts = 5, .remembersMissing = true, .tellsDevice = true, .load = &LoadBytes};
// Has no loader: films stay files on the device and are played from there.
const DownloadKind DownloadKind::AlbumVideo = {.traffic = statisticsType::Video, .atOnce = 4};
const DownloadKind DownloadKind::VideoCache = {
    .labelInTaEvents = "video", .traffic = statisticsType::Video, .atOnce = 4};
const DownloadKind DownloadKind::Music = {.labelInTaEvents = "Music",
                                          .traffic = statisticsType::Music,
                                          .attempts = 5,
                                          .load = &LoadSound};
// Must stay below Music. Statics of one source file are initialised in the order in which they
// stand, and a copy made earlier could be of an empty kind. Voices also take over the label
// "Music".
const DownloadKind DownloadKind::Voice = DownloadKind::Music;
const DownloadKind DownloadKind::IRC = {
    .labelInTaEvents = "IRC", .traffic = statisticsType::Music, .attempts = 5, .load = &LoadSound};
const DownloadKind DownloadKind::Json = {
    .labelInTaEvents = "Json", .traffic = statisticsType::obj, .attempts = 5, .load = &LoadText};
// Has no loader here, because DownObjFile enters the path and reads a new file in its own
// callback.
const DownloadKind DownloadKind::Obj = {
    .labelInTaEvents = "obj", .traffic = statisticsType::obj, .atOnce = 4, .attempts = 5};
