/*
 * Serves the bundles of the content folder and their logs as downloads, or writes them to a
 * folder. Answer takes the path from the address and has Read pack the bundle; Send then passes
 * the bytes on piece by piece. What /trouble/updates sets is shared by all requests: Read counts
 * it down under the mutex and notes in the File how the download is to go, so Send needs no lock.
 */
#include "localserver/Updates.h"

#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "engine/files/PackageWriter.h"

#include <httplib.h>

#include <chrono>
#include <mutex>
#include <thread>

using engine::PackageWriter;

namespace {

// While this is empty, Package takes the content folder. ServeFrom sets it without the mutex, so
// that call belongs before the server starts to answer.
std::string servedFrom;

std::mutex mutex; // several clients ask at once
struct {
    int rate = 0;
    int breakAt = 0, damageAt = 0; // counted down by each bundle; 0: never
    bool isBroken = false;
} trouble;

struct File {
    Result<std::string> bytes;
    int rate = 0;
    bool breaks = false;
};

PackageWriter Package(const std::string& name) {
    return {servedFrom.empty() ? engine::Files::ContentFolder() : servedFrom, name};
}

// "Main/VersionLogs.txt", "Main/pictures/goods.ab"
File Read(const std::string& path) {
    std::lock_guard held(mutex);
    std::size_t slash = path.find('/');
    PackageWriter package = Package(path.substr(0, slash));
    std::string name = slash == path.npos ? "" : path.substr(slash + 1);
    if (name == "VersionLogs.txt")
        return {package.VersionLogs()};
    if (name == "FileLogs.txt")
        return {package.FileLogs()};
    if (name == "DependLogs.txt" || name == "GroupLogs.txt")
        return {std::string()}; // each bundle stands for itself
    File file{package.Pack(engine::Replace(name, "/", "\\")), trouble.rate};
    if (!file.bytes)
        return file;
    // With breakAt at 2 the first bundle comes whole, the second breaks off, and so do all after
    // it until the trouble is set anew, as isBroken stays. Logs have returned above and don't
    // count.
    trouble.isBroken |= trouble.breakAt > 0 && --trouble.breakAt == 0;
    file.breaks = trouble.isBroken;
    // Unlike a break this hits one bundle only, and changes a single bit of its middle byte.
    if (trouble.damageAt > 0 && --trouble.damageAt == 0)
        (*file.bytes)[file.bytes->size() / 2] ^= 1;
    return file;
}

void Send(File file, httplib::Response& response) {
    std::size_t size = file.bytes->size();
    // The provider runs after this function has returned, so it has to own the file; size is taken
    // before the move.
    response.set_content_provider(
        size, "application/octet-stream",
        [file = std::move(file), size](std::size_t start, std::size_t, httplib::DataSink& sink) {
            // Of 100 bytes, 50 go out and then this ends the download. At a slow rate the pieces
            // go on until half is reached.
            if (file.breaks && start >= size / 2)
                return false;
            constexpr int steps = 20; // a second
            // A rate of 50000 gives 2500 bytes every 50 milliseconds. Below 20 the division gives
            // 0, so at least one byte goes out to get on at all.
            std::size_t length = file.rate > 0 ? std::max(1, file.rate / steps) : size;
            if (file.breaks)
                length = std::min(length, size - size / 2);
            if (file.rate > 0)
                std::this_thread::sleep_for(std::chrono::milliseconds(1000 / steps));
            return sink.write(file.bytes->data() + start, std::min(length, size - start));
        });
}

} // namespace

void Updates::ServeFrom(const std::string& folder) { servedFrom = folder; }

Result<void> Updates::WriteTo(const std::string& folder) {
    for (const char* name : {"Main", "ruv_ud_idoda", "rarororo"}) {
        PackageWriter package = Package(name);
        std::vector<std::string> files = {"FileLogs.txt", "DependLogs.txt", "GroupLogs.txt"};
        for (const auto& [bundle, packed] : package.Bundles())
            files.push_back(engine::Replace(bundle, "\\", "/"));
        files.push_back("VersionLogs.txt"); // last: clients look at it first
        for (const std::string& file : files) {
            // Requests go through Read as well, so the folder gets the same bytes that clients
            // would be served.
            auto bytes = Read(std::string(name) + "/" + file).bytes;
            auto written =
                bytes ? engine::Files::Write(Format("{0}/{1}/{2}", folder, name, file), *bytes)
                      : engine::Failure(bytes.error());
            if (!written)
                return written;
        }
    }
    return {};
}

void Updates::Answer(httplib::Server& server) {
    server.Get("/trouble/updates", [](const httplib::Request& request, httplib::Response&) {
        auto number = [&](const char* name) {
            return engine::ToInt(request.get_param_value(name));
        };
        std::lock_guard held(mutex);
        trouble = {number("rate"), number("break"), number("damage"), false};
    });
    server.Get("/content/updates/(?:Android|IOS)/DLC/(.*)",
               [](const httplib::Request& request, httplib::Response& response) {
                   File file = Read(request.matches[1]);
                   if (!file.bytes)
                       response.status = 404;
                   else if (file.bytes->empty())
                       response.set_content("", "text/plain");
                   else
                       Send(std::move(file), response);
               });
}
