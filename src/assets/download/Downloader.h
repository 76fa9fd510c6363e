// Downloader: fetches the files of one kind, a few at once, each once for all who ask, and keeps a copy
// of it for later runs. Something damaged is neither kept nor handed on; a copy that can't be read is
// replaced by a new download.
#pragma once

#include "assets/cache/statisticsType.h"
#include "assets/download/TaskInfo.h"

#include <deque>

// What tells the kinds of files apart.
struct DownloadKind {
    std::string_view labelInTaEvents = {}; // "": the name of the type
    statisticsType traffic = statisticsType::Texture;
    int atOnce = 6;
    int attempts = 1; // unless the server says that there is no such file
    // Until the next one: most failures are of a link that comes back in a moment.
    static double SecondsAfter(int attempts) { return 0.25 * (1 << (attempts - 1)); }
    // What the server lacks isn't asked for again at once, but after so many seconds:
    bool remembersMissing = false;
    static constexpr float MissingFor = 30;
    // Seconds until somebody who still wants one asks again; none: it won't come.
    static std::optional<float> PauseAfter(int timesAsked);
    bool isAnywhere = false;      // its address may be of any server
    bool mayLack = false;         // that there is none is an answer like others
    bool tellsDevice = false;     // to the content server
    bool waitsForNetwork = false; // instead of failing
    bool showsProgress = false;   // on the loading view and the spinner
    bool mayChange = false; // the server is asked each time, and the copy is for when it can't tell
    // Brings the bytes into ResourceManager. Without it, all want the file alone.
    void (*load)(const Shared<TaskInfo>& task, const std::string& bytes,
                 const Callback<Result<void>>& done) = nullptr;

    static const DownloadKind Texture, HeadIcon, Bundle, Binary, AlbumVideo, VideoCache, Music,
        Voice, IRC, Json, Obj, SceneBundle, Manifest;
};

class Downloader final : public Object {
public:
    explicit Downloader(const DownloadKind& kind) : kind_(kind) {}
    ~Downloader() override; // requests and tasks hold each other

    // Makers of scenes and people in a room name what everybody's client loads. That may be any file of the
    // content server, and nothing else.
    static bool IsOurs(const std::string& address);

    // Lives while the client hears others: they may name a thousand things, and the user's own come first all the same.
    class ForOthers {
    public:
        ForOthers() { ++count_; }
        ~ForOthers() { --count_; }
        ForOthers(const ForOthers&) = delete;
        static bool IsNow() { return count_ > 0; }

    private:
        static inline int count_ = 0;
    };

    // Joins the download of that name when there is one.
    void Download(const Shared<TaskInfo>& task, const Callback<bool>& callBack,
                  const void* who = nullptr);

    // `who` isn't called back. What nobody else waits for ends.
    void GiveUp(const void* who);
    // Ends it for everybody: in the next frame those who wait for it hear that it isn't there.
    void RemoveHandle(const std::string& name);
    void RemoveAllHandle(); // all but what the user's own avatar wears

private:
    void StartNext();
    void ReadCopy(const Shared<TaskInfo>& task);
    void Fetch(const Shared<TaskInfo>& task);
    Routine TellProgress(Shared<TaskInfo> task, Shared<engine::WebRequest> request);
    void TellSize(const TaskInfo& task, long long bytes, bool isWhole);
    void Take(const Shared<TaskInfo>& task, const std::string& bytes);
    void Fail(const Shared<TaskInfo>& task, const std::string& error, int status);
    enum class Next { TryAgain, UseCopy, End };
    Next AfterFailure(const TaskInfo& task, bool isMissing) const;
    Routine TryAgain(Shared<TaskInfo> task);
    void End(const Shared<TaskInfo>& task, bool success);
    void Forget(const Shared<TaskInfo>& task);
    std::vector<Shared<TaskInfo>> All() const;
    void Abort(const Shared<TaskInfo>& task);
    void Refuse(const std::vector<Shared<TaskInfo>>& tasks);
    bool HasRoom(const TaskInfo& task) const;

    const DownloadKind& kind_;
    Map<std::string, Shared<TaskInfo>> m_taskCallBack; // all that haven't ended, by their names
    // Each of them waits for its turn, or runs, or pauses before a further try and is in neither list.
    std::deque<Shared<TaskInfo>> m_waitDownloadTask;
    std::vector<Shared<TaskInfo>> m_curDownloadTask;
    Map<std::string, double> missing_;   // addresses, and until when, in Clock::SinceStart()
    Map<std::string, long long> unkept_; // addresses, and the sizes of what couldn't be written
};
