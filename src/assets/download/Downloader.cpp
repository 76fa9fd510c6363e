/*
 * Takes each task from the queue to its end. Download joins or queues it, StartNext picks it,
 * ReadCopy or Fetch gets the bytes, Take checks and hands them on, and Fail chooses between
 * another try, the old copy and the end. m_taskCallBack holds a task until Forget, even while it
 * pauses in neither list. Reading, loading and writing finish later, possibly after Abort, so
 * their callbacks look at isabort before they go on.
 */
#include "assets/download/Downloader.h"

#include "assets/cache/PTController.h"
#include "assets/download/DownLoadController.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "core/events/Watcher.h"
#include "engine/data/Checksum.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "engine/web/WebRequest.h"
#include "net/socket/NetCheck.h"
#include "ui/stack/UILoading.h"
#include "util/GameTool.h"

using engine::Files;
using engine::WebRequest;

bool Downloader::IsOurs(const std::string& address) {
    auto account = MainAccountData::Instance();
    // The added slash keeps a longer host name that merely begins like cdn_url from matching.
    // Without an account or a cdn_url this is "" or "/", which the size test refuses, since any
    // address starts with "".
    std::string server = account ? account->cdn_url + "/" : "";
    if (server.size() <= 1 || !address.starts_with(server)) {
        Log::Warning("a download that names no file of the content server");
        return false;
    }
    // A fitting prefix isn't enough: the rest of the address mustn't lead out of the server's root
    // either.
    auto place = Files::Below(server, std::string_view(address).substr(server.size()));
    if (!place)
        Log::Error(place.error());
    return place.has_value();
}

// A file that couldn't be written isn't fetched again until there is space for it.
bool Downloader::HasRoom(const TaskInfo& task) const {
    const long long* size = unkept_.Get(task.address);
    // A task that is to be loaded passes whatever the space, because Take loads the bytes before
    // it writes them. For the file alone, a recorded size of 5000 needs at least 5000 free bytes.
    return !size || task.downcomtoload || Files::FreeSpace(Files::DataFolder()) >= *size;
}

void Downloader::Download(const Shared<TaskInfo>& wanted, const Callback<bool>& callBack,
                          const void* who) {
    // ReadCopy and Take call kind_.load without a test for null and rely on this. It also has to
    // come before HasRoom, which lets tasks with this flag pass.
    if (!kind_.load)
        wanted->downcomtoload = false;
    // The times are moments, not durations: what was found missing at second 100 is refused until
    // second 130. A refusal calls back before Download returns and leaves no task behind.
    const double* missing = missing_.Get(wanted->address);
    if ((missing && *missing > Clock::SinceStart()) || !HasRoom(*wanted) ||
        !(kind_.isAnywhere || IsOurs(wanted->address)))
        return callBack(false);
    auto copy = Files::Below(GameDefine::SetDataPath(), wanted->copy);
    if (!copy) {
        Log::Error(copy.error());
        return callBack(false);
    }
    wanted->copy = *copy;
    // If the name is known, emplace keeps the older task, and its address, copy and checksum hold
    // for the newcomer too. Just the flags and the callback of `wanted` are merged into it.
    auto [known, isNew] = m_taskCallBack.emplace(wanted->abname, wanted);
    Shared<TaskInfo> task = known->second;
    // Once the user's own request has joined, this stays false. Ordered for others it is true;
    // joined by the user it becomes (false || true) && false = false; joined by others again,
    // (false || false) && true = false.
    task->mayWait = (isNew || task->mayWait) && ForOthers::IsNow();
    task->isFileWanted |= !wanted->downcomtoload;
    task->downcomtoload |= wanted->downcomtoload;
    task->isWorn |= wanted->isWorn;
    task->m_callBacks.push_back({callBack, who});
    // A known task is already queued, running or pausing, so queueing it again would run it twice.
    if (!isNew)
        return;
    m_waitDownloadTask.push_back(task);
    StartNext();
}

void Downloader::StartNext() {
    while (!m_waitDownloadTask.empty() && int(m_curDownloadTask.size()) < kind_.atOnce) {
        // The first task that may not wait goes ahead of older ones that may. From A (may wait), B
        // and C, the order is B, C, A.
        auto next = std::ranges::find(m_waitDownloadTask, false, &TaskInfo::mayWait);
        if (next == m_waitDownloadTask.end())
            next = m_waitDownloadTask.begin();
        Shared<TaskInfo> task = *next;
        // The task changes lists before it runs, because ReadCopy may end it at once. End then
        // calls StartNext again from inside this loop and must find both lists in order.
        m_waitDownloadTask.erase(next);
        m_curDownloadTask.push_back(task);
        // The copy is tried just before the first fetch. Kinds that may change go to the server
        // first and come back to the copy through Fail.
        if (task->attempts == 0 && !kind_.mayChange && Files::IsFile(task->copy))
            ReadCopy(task);
        else
            Fetch(task);
    }
}

static bool IsWhole(const TaskInfo& task, const std::string& bytes) {
    return !task.checksum || engine::Checksum(bytes) == *task.checksum;
}

// Some networks answer everything with their own page until one has signed in there.
static bool IsPage(const std::string& bytes) {
    // The first 256 bytes are enough, and a large file isn't copied for the test. Trimming and
    // lower case let "\n<!DOCTYPE HTML>" match as well.
    const std::string start = engine::ToLower(engine::Trim(bytes.substr(0, 256)));
    return start.starts_with("<!doctype html") || start.starts_with("<html");
}

void Downloader::ReadCopy(const Shared<TaskInfo>& task) {
    // Whoever calls this has found or written the file, so with nothing to load and no checksum to
    // compare it needn't be read.
    if (!task->downcomtoload && !task->checksum)
        return End(task, true);
    // Reading, checking and loading all report here, so there is one place that decides between
    // the end and a new download.
    Callback<Result<void>> used(this, [=, this](const Result<void>& result) {
        if (task->isabort)
            return;
        if (result)
            return End(task, true);
        Log::Warning(task->copy + " is replaced: " + result.error());
        if (kind_.mayChange) // the server has been asked already
            End(task, false);
        else
            Fetch(task);
    });
    Files::ReadLater(task->copy, {this, [=, this](const Result<std::string>& bytes) {
                                      if (task->isabort)
                                          return;
                                      if (!bytes)
                                          return used(engine::Failure(bytes.error()));
                                      TellSize(*task, (long long)bytes->size(), true);
                                      if (!IsWhole(*task, *bytes))
                                          used(engine::Failure("it is old or damaged"));
                                      else if (task->downcomtoload)
                                          kind_.load(task, *bytes, used);
                                      else
                                          used({});
                                  }});
}

Routine Downloader::TellProgress(Shared<TaskInfo> task, Shared<WebRequest> request) {
    // Compared with its own request and not with null, so this routine also stops when a further
    // try has put another request in its place. Both arguments are taken by value to live as long
    // as the routine.
    while (task->webRequest == request) {
        if (auto spinner = UILoading::Instance())
            spinner->ShowProgress(request->Progress());
        TellSize(*task, request->ReceivedBytes(), false);
        co_await RealSeconds(0.05);
    }
    if (auto spinner = UILoading::Instance())
        spinner->HideProgress();
}

void Downloader::TellSize(const TaskInfo& task, long long bytes, bool isWhole) {
    if (kind_.showsProgress)
        LoadWatcher::Dispatch(LoadWatcher::LoadSizeEvent, task.abname, int(bytes), false, isWhole);
}

void Downloader::Fetch(const Shared<TaskInfo>& task) {
    // Counted before the request is sent: from now on StartNext fetches instead of reading the
    // copy, and SecondsAfter gets at least 1.
    ++task->attempts;
    double start = Clock::SinceStart();
    // The device's query goes into the request alone. task->address stays without it, as it is the
    // key of missing_ and unkept_.
    task->webRequest = WebRequest::Get(
        task->address + (kind_.tellsDevice ? "?UUID=" + GameTool::GetAndroidPhoneUnid() : ""));
    task->webRequest->Send({this, [=, this](const Shared<WebRequest>& request) {
                                // Stops TellProgress and lets go of the request, whose callback
                                // holds the task in turn.
                                task->webRequest = nullptr;
                                if (!request->Succeeded())
                                    return Fail(task, request->Error(), request->Status());
                                PTController::Instance()->DownLoadstatistics(
                                    task->address, int(request->Body().size()),
                                    float(Clock::SinceStart() - start), kind_.traffic);
                                Take(task, request->Body());
                            }});
    if (kind_.showsProgress)
        DownLoadController::GetInstance()->StartRoutine(TellProgress(task, task->webRequest));
}

void Downloader::Take(const Shared<TaskInfo>& task, const std::string& bytes) {
    // Status 200 tells Fail that the file exists, so damaged bytes lead to another try and not to
    // an entry in missing_.
    if (!IsWhole(*task, bytes) || IsPage(bytes))
        return Fail(task, "it came damaged", 200);
    const auto size = (long long)bytes.size();
    TellSize(*task, size, true);
    // Noted before the write begins, because somebody who joins during it may set downcomtoload.
    // `kept` then sends the task through ReadCopy, which loads it from the new file.
    const bool isLoaded = task->downcomtoload;
    Callback<Result<void>> kept(this, [=, this](const Result<void>& written) {
        // Comes before the look at isabort, since the record belongs to the address and also
        // serves later tasks.
        written ? void(unkept_.erase(task->address)) : void(unkept_[task->address] = size);
        if (task->isabort)
            return;
        if (written && !isLoaded) // somebody may want it loaded by now
            return ReadCopy(task);
        if (!written)
            Log::Error(written.error());
        End(task, written.has_value());
    });
    if (!isLoaded)
        return Files::WriteLater(task->copy, bytes, kept);
    kind_.load(task, bytes, {this, [=, this](const Result<void>& loaded) {
                                 if (task->isabort)
                                     return;
                                 if (!loaded)
                                     return Fail(task, loaded.error(), 200);
                                 // Who wants the file must not hear of it before it is written.
                                 // Otherwise End follows without waiting for the result of
                                 // WriteAb.
                                 if (task->isFileWanted)
                                     return Files::WriteLater(task->copy, bytes, kept);
                                 DownLoadController::WriteAb(task->copy, bytes);
                                 End(task, true);
                             }});
}

std::optional<float> DownloadKind::PauseAfter(int timesAsked) {
    constexpr int most = 5;
    if (timesAsked >= most)
        return {};
    // Gives 31, 62, 124, 248 and 496 seconds for 0 to 4 earlier asks, then none. The added second
    // puts the next ask just past MissingFor, within which Download would refuse it.
    return (MissingFor + 1) * float(1 << timesAsked);
}

void Downloader::Fail(const Shared<TaskInfo>& task, const std::string& error, int status) {
    constexpr int notFound = 404, forbidden = 403; // some servers say so when they lack a file
    // 404 means missing for every kind, 403 just for those with mayLack. Elsewhere a 403 is an
    // ordinary failure and may be tried again.
    const bool isMissing = status == notFound || (kind_.mayLack && status == forbidden);
    const bool isAnswer = isMissing && kind_.mayLack;
    const std::string line = Format("{0}__{1}__{2}", error, task->address, status);
    isAnswer ? Log::Info(line) : Log::Error(line);
    Watcher::Dispatch(DownLoadController::ResLoadNotExit,
                      std::string(kind_.labelInTaEvents.empty() ? EnumName(task->downType)
                                                                : kind_.labelInTaEvents),
                      error + task->address);
    if (isMissing && kind_.remembersMissing)
        missing_[task->address] = Clock::SinceStart() + DownloadKind::MissingFor;
    switch (AfterFailure(*task, isMissing)) {
    case Next::TryAgain:
        Log::Info("下载失败  ...重新下载");
        DownLoadController::GetInstance()->StartRoutine(TryAgain(task));
        // The task stays in m_taskCallBack while it pauses, so newcomers still join it and Abort
        // still finds it.
        std::erase(m_curDownloadTask, task); // makes room for others until then
        return StartNext();
    case Next::UseCopy:
        task->checksum.reset(); // it is that of the newer file
        return ReadCopy(task);
    // With mayLack, a missing file ends as a success, so `true` doesn't prove that there is a
    // copy.
    case Next::End: return End(task, isAnswer);
    }
}

// An old copy is better than nothing. Of what may change, it is also better than to wait for a further try.
Downloader::Next Downloader::AfterFailure(const TaskInfo& task, bool isMissing) const {
    const bool hasCopy = Files::IsFile(task.copy);
    if (hasCopy && kind_.mayChange)
        return Next::UseCopy;
    // Counts the tries already made: with kind_.attempts = 3, the first and second failure lead to
    // another try, the third doesn't.
    if (!isMissing && task.attempts < kind_.attempts)
        return Next::TryAgain;
    // With a checksum the copy may just be older than what the server has now. Fail clears the
    // checksum before it reads the copy, so a task can't come this way twice.
    return hasCopy && task.checksum ? Next::UseCopy : Next::End;
}

Routine Downloader::TryAgain(Shared<TaskInfo> task) {
    // Waits 0.25 seconds after the first try, 0.5 after the second, 1 after the third.
    co_await RealSeconds(DownloadKind::SecondsAfter(task->attempts));
    // isabort must be tested first: the destructor sets it, and kind_ can't be reached once the
    // Downloader is gone. Setting attempts to 1 keeps the looks 0.25 seconds apart, while 0 would
    // send the task back to its copy.
    while (!task->isabort && kind_.waitsForNetwork && !NetCheck::getcurNetimmediately()) {
        task->attempts = 1; // tries without a network don't count
        co_await RealSeconds(DownloadKind::SecondsAfter(task->attempts));
    }
    // A pausing task is in neither list, so this flag is all that keeps an aborted one from being
    // queued again.
    if (task->isabort)
        co_return;
    m_waitDownloadTask.push_back(task);
    StartNext();
}

// An error of one mustn't keep the others waiting.
static void Tell(TaskInfo& task, bool success) {
    // The list is emptied before the first call, so nobody is called twice and a callback can't
    // change what the loop runs over.
    for (const auto& waiting : std::exchange(task.m_callBacks, {}))
        engine::Guarded("who waits for " + task.abname, [&] { waiting.done(success); });
}

// It is forgotten first, so whoever asks again from a callback gets a new answer.
void Downloader::End(const Shared<TaskInfo>& task, bool success) {
    Forget(task);
    // The free place is filled before the callbacks run, so a slow one doesn't hold up the queue.
    StartNext();
    Tell(*task, success);
}

// `task` mustn't refer to an element of these containers, as the first erase could destroy it
// while it is still needed. Callers pass a pointer of their own.
void Downloader::Forget(const Shared<TaskInfo>& task) {
    m_taskCallBack.erase(task->abname);
    std::erase(m_waitDownloadTask, task);
    std::erase(m_curDownloadTask, task);
}

// -- Giving up -----------------------------------------------------------------------------------------

std::vector<Shared<TaskInfo>> Downloader::All() const {
    // A list of its own, since Abort erases from m_taskCallBack while callers loop.
    std::vector<Shared<TaskInfo>> tasks;
    for (const auto& [name, task] : m_taskCallBack)
        tasks.push_back(task);
    return tasks;
}

// Tells nobody and starts nothing. The callbacks stay in the task for Refuse to answer, and
// callers run StartNext after their last Abort, so that no task about to be aborted gets started.
void Downloader::Abort(const Shared<TaskInfo>& task) {
    task->isabort = true;
    if (auto request = std::exchange(task->webRequest, nullptr))
        request->Abort();
    Forget(task);
}

Downloader::~Downloader() {
    for (const auto& task : All())
        Abort(task);
}

void Downloader::GiveUp(const void* who) {
    // Whoever ordered without a `who` is stored under nullptr, so passing nullptr drops all of
    // those together.
    for (const auto& task : All())
        if (std::erase_if(task->m_callBacks, [=](const auto& one) { return one.who == who; }) > 0 &&
            task->m_callBacks.empty())
            Abort(task);
    StartNext();
}

// Later, since whoever gives them up is in the middle of leaving a place.
static Routine TellFailed(std::vector<Shared<TaskInfo>> tasks) {
    // Uses nothing of the Downloader, which may be gone by then. The tasks are already forgotten,
    // so a new order for the same name in the meantime isn't told of this failure.
    co_await NextFrame();
    for (const auto& task : tasks)
        Tell(*task, false);
}

void Downloader::Refuse(const std::vector<Shared<TaskInfo>>& tasks) {
    for (const auto& task : tasks)
        Abort(task);
    StartNext();
    if (!tasks.empty())
        DownLoadController::GetInstance()->StartRoutine(TellFailed(tasks));
}

void Downloader::RemoveHandle(const std::string& name) {
    // `task` points into the map, so its pointer is copied into the list before Abort erases the
    // entry.
    if (const Shared<TaskInfo>* task = m_taskCallBack.Get(name))
        Refuse({*task});
}

void Downloader::RemoveAllHandle() {
    auto tasks = All();
    // Spares what is worn and was asked for by the user. Worn things ordered only for others still
    // have mayWait set and go too.
    std::erase_if(tasks, [](const auto& task) { return task->isWorn && !task->mayWait; });
    Refuse(tasks);
}
