/*
 * Brings a package up to the server's version and makes its files available. Check fetches the
 * version text and has a worker compare it with the device; Download then fetches the bundles, a
 * few at once, and Complete fetches the lists and finishes the package folder. Open shows the
 * result. The routines go on frame by frame and share the version text, the difference and
 * failure_, so Check has to come before Download.
 */
#include "assets/update/PackageUpdate.h"

#include "engine/base/Worker.h"
#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "engine/templates/Template.h"
#include "engine/web/WebRequest.h"

DESCRIBE(PackageUpdate, Record)

using engine::Content;
using engine::WebRequest;

constexpr int AtOnce = 4, Attempts = 4, MostLists = 4;

static engine::Worker& FileWorker() {
    static engine::Worker worker;
    return worker;
}

// "pictures\goods.ab" ends as "/pictures/goods.ab": the parts are encoded one by one so that the
// slashes between them stay. The package name follows server_ directly, so server_ must end with
// its own separator.
std::string PackageUpdate::AddressOf(const std::string& name) const {
    std::string address = server_ + package_;
    for (const std::string& part : engine::Split(name, "\\"))
        address += "/" + engine::UrlEncode(part);
    return address;
}

// -- The check ---------------------------------------------------------------------------------------

Routine PackageUpdate::Check(bool checkCRC) {
    auto request = WebRequest::Get(AddressOf(PackageFolder::Versions));
    request->timeout = 15;
    co_await request->Send();
    auto version = request->Succeeded() ? PackageVersion::Parse(request->Body())
                                        : engine::Failure(request->Error());
    if (!version) {
        Log::Warning(request->Address() + ": " + version.error());
        co_return;
    }
    versions_ = request->Body();
    remoteVersion = version->version;
    // The worker gets copies and the callback its own share of the result, so neither depends on
    // this object while the comparison runs.
    auto found = std::make_shared<std::optional<PackageFolder::Difference>>();
    FileWorker().Run([package = package_, versions = versions_,
                      checkCRC] { return PackageFolder(package).Compare(versions, checkCRC); },
                     [found](const PackageFolder::Difference& difference) { *found = difference; });
    while (!*found)
        co_await NextFrame();
    difference_ = **found;
    localVersion = difference_.localVersion;
    // An older server version only earns a warning; whether to update is decided by what differs,
    // not by the numbers.
    if (remoteVersion < localVersion)
        Log::Warning(Format("the server has version {0} of {1}, older than {2} here", remoteVersion,
                            package_, localVersion));
    needUpdate = !difference_.isNone;
    countToDownload = int(difference_.toDownload.size());
    // Bundles that came in an earlier round stay in the total. With 30 MB arrived and 10 MB still
    // to come it is 40 MB, and the progress goes on instead of starting anew.
    sizeToDownload = arrived_;
    for (const PackageVersion::Bundle& bundle : difference_.toDownload)
        sizeToDownload += bundle.size;
}

// -- The download ------------------------------------------------------------------------------------

void PackageUpdate::TryAgain(Item& item, const std::string& error) {
    Log::Warning(AddressOf(item.bundle.name) + ": " + error);
    // The first three errors put the bundle off by 1, 2 and 3 seconds; the fourth sets failure_,
    // which ends the whole round.
    if (++item.attempts >= Attempts)
        failure_ = error;
    item.startsAt = Clock::SinceStart() + item.attempts;
    item.written = nullptr; // last, since `error` may lie in there
}

// A phone that changes its network may never hear that the old connection is gone. Sleep doesn't count.
bool PackageUpdate::IsSilent(Item& item) {
    constexpr float patience = 10;
    const long long received = item.request->ReceivedBytes();
    // Any change in the count since the last look sets the silence back to zero, also the drop
    // when a new request begins.
    const bool comes = received != std::exchange(item.received, received);
    item.silence = comes ? 0 : item.silence + Clock::FrameTime();
    return item.silence > patience;
}

// Takes a bundle one step further and returns false only once it is written. With `written` set it
// is at the worker, with a request it is on its way, and with neither it waits for its next start.
// An error leads back to waiting.
bool PackageUpdate::GoOn(Item& item) {
    if (item.written) {
        if (!*item.written)
            return true;
        if (**item.written) {
            arrived_ += item.bundle.size;
            return false;
        }
        TryAgain(item, (*item.written)->error());
    } else if (!item.request) {
        if (Clock::SinceStart() < item.startsAt)
            return true;
        item.request = WebRequest::Get(AddressOf(item.bundle.name));
        item.request->maxSize = item.bundle.size;
        item.request->Send();
        item.silence = 0;
    } else if (item.request->IsDone()) {
        auto request = std::exchange(item.request, nullptr);
        if (!request->Succeeded()) {
            TryAgain(item, request->Error());
            return true;
        }
        item.written = std::make_shared<std::optional<Result<void>>>();
        // The job holds copies and a share of `written`, so it can end properly even if the item
        // is dropped meanwhile.
        FileWorker().Run(
            [package = package_, bundle = item.bundle, bytes = request->Body()] {
                return PackageFolder(package).Take(bundle, bytes);
            },
            [written = item.written](const Result<void>& result) { *written = result; });
    } else if (IsSilent(item)) {
        std::exchange(item.request, nullptr)->Abort();
        TryAgain(item, "nothing comes any more");
    }
    return true;
}

void PackageUpdate::Measure(const std::vector<Item>& items, double& since, long long& before) {
    long long now = arrived_;
    for (const Item& item : items)
        now += item.request ? item.request->ReceivedBytes() : item.written ? item.bundle.size : 0;
    // A failed attempt takes its bytes out of `now`, so the larger figure is kept and the display
    // never runs backwards.
    sizeDownloaded = std::max(sizeDownloaded, std::min(now, sizeToDownload));
    if (double seconds = Clock::SinceStart() - since; seconds >= 0.5) {
        speed = int(double(std::max(0ll, now - before)) / seconds);
        since = Clock::SinceStart();
        before = now;
    }
    float percent =
        sizeToDownload ? 100 * float(double(sizeDownloaded) / double(sizeToDownload)) : 100;
    // A new list can raise the total: 90 of 100 MB is 90 percent, 90 of 150 only 60, and 90 stays
    // on show.
    progress(percent_ = std::max(percent_, percent));
}

Routine PackageUpdate::Download() {
    std::string list;
    // Another round makes sense only with another list. If the check after a failure brings the
    // same text, or none, `list` equals versions_ and the loop ends.
    for (int lists = 0; lists < MostLists && needUpdate && list != versions_; ++lists) {
        list = versions_;
        failure_.clear();
        co_await DownloadBundles();
        if (failure_.empty())
            co_await Complete();
        if (failure_.empty())
            co_return;
        co_await Check(true); // the server may have got newer ones since
    }
    if (needUpdate)
        Log::Error("the update of " + package_ + " breaks off: " + failure_);
}

Routine PackageUpdate::DownloadBundles() {
    using engine::Files;
    if (Files::FreeSpace(Files::DataFolder()) < sizeToDownload - arrived_) {
        // Otherwise each bundle would be tried again and again.
        failure_ = "the phone has no room for it";
        co_return;
    }
    std::vector<Item> items;
    double since = Clock::SinceStart();
    long long before = 0;
    for (std::size_t next = 0; next < difference_.toDownload.size() || !items.empty();) {
        while (items.size() < AtOnce && next < difference_.toDownload.size())
            items.emplace_back().bundle = difference_.toDownload[next++];
        std::erase_if(items, [this](Item& item) { return !GoOn(item); });
        Measure(items, since, before);
        // One bundle given up ends the round for the others too. Those already taken stay in the
        // incoming folder, where the next comparison finds them.
        if (!failure_.empty()) {
            for (const Item& item : items)
                if (item.request)
                    item.request->Abort();
            co_return;
        }
        co_await NextFrame();
    }
}

Routine PackageUpdate::Complete() {
    std::vector<std::string> names;
    if (!PackageVersion::Parse(versions_)->isOfPlainFiles)
        names.assign(std::begin(PackageFolder::Lists), std::end(PackageFolder::Lists));
    names.push_back(PackageFolder::Versions);
    std::map<std::string, std::string> lists;
    // Each success adds one entry, so the size of `lists` is also the index of the next name. The
    // count starts again at 1 for each name; after failures 1 to 3 it waits as many seconds, and
    // the fourth gives up.
    for (int attempts = 1; lists.size() < names.size(); ++attempts) {
        const std::string& name = names[lists.size()];
        auto request = WebRequest::Get(AddressOf(name));
        request->timeout = 60;
        co_await request->Send();
        if (request->Succeeded()) {
            lists[name] = request->Body();
            attempts = 0;
        } else if (attempts < Attempts) {
            Log::Warning(request->Address() + ": " + request->Error());
            co_await RealSeconds(attempts);
        } else {
            Log::Error(request->Address() + ": " + request->Error());
            co_return;
        }
    }
    // The version text was fetched again after the lists. If it changed meanwhile, the lists may
    // belong to a newer package than the bundles.
    if (lists.extract(PackageFolder::Versions).mapped() != versions_) {
        failure_ = "the lists are of other bundles";
        co_return;
    }
    auto completed = PackageFolder(package_).Complete(difference_, lists, versions_);
    if (!completed)
        Log::Error("the update of " + package_ + " can't be finished: " + completed.error());
    isDone = completed.has_value();
    progress(100);
}

// -- Use ---------------------------------------------------------------------------------------------

// A download may have replaced damaged bundles of the version that shows already.
static void Show(const std::string& package, bool evenIfOlder = false, bool hasNewFiles = false) {
    static engine::PerWorld<std::map<std::string, Content::Source>> open;
    Content::Source& shown = (*open)[package];
    auto source = PackageFolder(package).Open(evenIfOlder);
    // Repaired bundles leave the version text, and so the identity, as it was; hasNewFiles forces
    // the exchange then.
    bool isSame = source && shown && source->Identity() == shown->Identity();
    if (source == shown || (isSame && !hasNewFiles))
        return;
    Content::Remove(shown);
    if (source)
        Content::Add(source, Content::Place::BeforeInstalled);
    shown = source;
    engine::ForgetTemplates();
}

// Passes evenIfOlder only when the folder agrees with the server's list, after a finished download
// or when nothing differed. After one that broke off, the comparison with the installed version
// decides.
void PackageUpdate::Open() {
    // What the server has now is right, even where the installed files are younger.
    Show(package_, remoteVersion >= 0 && (isDone || !needUpdate), isDone);
}

// Needs no check beforehand: it shows what earlier runs left on the device, and a package whose
// identity is unchanged stays as it is.
void PackageUpdate::OpenAll() {
    for (const char* package : {"Main", "ruv_ud_idoda", "rarororo"})
        Show(package);
}
