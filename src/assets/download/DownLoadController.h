// DownLoadController: downloads files of the content server and keeps copies of them. What was asked
// for with a callback is in ResourceManager, under the same name, when that hears true.
//
//   DownLoadController::GetInstance()->AlAudioDown("songs/rain", {this, &Radio::OnSong}, true,
//                                                  DownType::Music);
//
// For pictures in widgets there is PictureLoader.
// Not in use yet: DownIRCDown, AlbunVideoRemoveDown, AlbunVideoRemoveAllDown, DownVideo, DownCfgByStreamingAssetPath,
// WriteAB1, EndCalByte.
#pragma once

#include "assets/download/DownType.h"
#include "core/Singleton.h"
#include "core/events/TextureLoadComWatcher.h"

class Downloader;
class TaskInfo;
namespace engine {
class Texture;
}

class DownLoadController final : public Singleton<DownLoadController> {
    DESCRIBED(DownLoadController)

    // On TextureLoadComWatcher, with the name under which something has come into ResourceManager.
    static constexpr Event<std::string> TextureLoadCom{"TextureLoadCom"};
    // On Watcher, of each download: its kind for ResDataShow, its address and bytes.
    static constexpr Event<int, std::string, double> ResLoadAmount{"ResLoadAmount"};
    // On Watcher, of each that failed: its kind, then what went wrong with its address.
    static constexpr Event<std::string, std::string> ResLoadNotExit{"ResLoadNotExit"};

    // On Watcher: nobody waits for bundles any more.
    static constexpr Event<> BundlesGivenUp{"BundlesGivenUp"};

    // Leaving a room gives up what was wanted there: whoever waits for it hears false. What the user's avatar
    // wears comes all the same.
    enum class For { Place, Avatar };

    // -- Pictures ------------------------------------------------------------------------------------
    void TextureDown(const std::string& name, const Callback<bool>& callBack, DownType type,
                     For whom = For::Place);
    // For what stands in the world. It is asked for again, less and less often, while somebody waits: what has just been
    // uploaded isn't on every content server at once.
    void TextureWhenThere(const std::string& name, const Callback<>& there, DownType type) {
        AskForTexture(name, there, type, 0);
    }
    void TextureRemove(const std::string& name); // ends its download
    void TexTureRemoveAllDown();
    void HeadIconDown(const std::string& address,
                      const Callback<Ref<engine::Texture>>& callBack); // none when it fails

    // -- Sounds: music and voices have names that end in ".mp3" there ----------------------------------
    void AlAudioDown(const std::string& name, const Callback<bool>& callBack, bool isLoad,
                     DownType type);
    void VoiceCardDown(const std::string& name, const Callback<bool>& callBack, bool isLoad,
                       DownType type); // a name as it is
    void DownLoadMusicByList(const std::vector<std::string>& names, const Callback<bool>& callBack);
    void DownIRCDown(const std::string& name, const Callback<bool>& callBack);

    // -- Videos: files in the folder "video" of the data path ------------------------------------------
    void AlbunVideoDown(const std::string& path, const Callback<bool>& callBack, DownType type);
    static std::string FilmFile(const std::string& name); // where it is then
    void AlbunVideoRemoveDown(const std::string& path);
    void AlbunVideoRemoveAllDown();
    void DownVideo(const std::string& name, const Callback<bool>& callBack);
    // What can't be played: the next who wants it fetches it anew. Only copies go, no film of the user's own.
    static void DropVideo(const std::string& file);

    // -- Bundles: with `isLoad` ResourceManager gets them too. What the client brings along is there at once
    void Download(const std::string& name, const Callback<bool>& callBack, DownType type,
                  bool isLoad, For whom = For::Place);
    void DownLoadByList(const std::vector<std::string>& names, const Callback<bool>& callBack,
                        DownType type);
    void RemoveAbHandle(const std::string& name);
    void RemoveAllABHandle();

    // -- Other files -----------------------------------------------------------------------------------
    void DownObjFile(const std::string& name, const Callback<bool>& callBack);
    void DownObjFileByList(const std::vector<std::string>& names, const Callback<bool>& callBack);
    void DownJsonFile(const std::string& name, const Callback<bool>& callBack);
    void DownBinaryFile(const std::string& name, const Callback<bool>& callBack);
    // The bytes of an address or of a local file; with `isScene`, of a scene's file by its name. They
    // aren't kept.
    void DownLoadBytes(const std::string& address, const Callback<std::string>& callBack,
                       bool isScene = false, const Callback<>& lost = {});
    // A text that the client brings along; unset when there is none.
    void DownCfgByStreamingAssetPath(const std::string& name, const Callback<Text>& callBack);

    static std::string GetDownUrl(DownType type); // "" before the content server is known
    static void WriteAb(const std::string& path, const std::string& bytes); // beside the frames
    static void WriteAB1(const std::string& path, const std::string& bytes);
    void EndCalByte() {} // for whoever measures; called after a batch of loads

    void Created() override;

private:
    Routine FetchBytes(std::string address, Callback<std::string> callBack, Callback<> lost);
    void AskForTexture(const std::string& name, const Callback<>& there, DownType type,
                       int timesAsked);

    Ref<Downloader> abDown, textureDown, videoAlbumDown, downAudio, downVoice, downHeadIcon,
        downVideoCache, downIRC, downobj, downJson, downBinary;
};
