/*
 * Runs one download for each path and tells everyone who asked for that path how it goes.
 * underWay_ holds the path's callbacks from the first request until the request ends, and later
 * callers join that entry. The range handler writes the file and raises the events, which `tell`
 * passes on to the callbacks.
 */
#include "assets/download/DownloadUtility.h"

#include "assets/download/DownloadHandlerFileRange.h"
#include "engine/files/Files.h"

DESCRIBE(DownloadUtility, CSingletion<DownloadUtility>)

using engine::Files;
using engine::WebRequest;

void DownloadUtility::Download(const std::string& path, const std::string& address,
                               const Shared<DownloadCallBack>& callBack) {
    if (auto underWay = underWay_.find(path); underWay != underWay_.end()) {
        underWay->second.waiting.push_back(callBack); // two that write into one file would spoil it
        // The common Start has gone by for a caller who joins this late, so it gets its own. One
        // who joins earlier hears it with the others.
        if (underWay->second.hasStarted)
            callBack->Start(path, address, Files::Size(path));
        return;
    }
    underWay_[path].waiting = {callBack};
    auto tell = [=, this](auto event, const auto& what) {
        for (const auto& each : std::vector(underWay_[path].waiting)) // it may grow meanwhile
            (*each.*event)(path, address, what);
    };
    auto request = WebRequest::Get(address);
    auto file = Create<DownloadHandlerFileRange>(path, *request);
    file->StartDownloadEvent.Add({this, [=, this] {
                                      underWay_[path].hasStarted = true;
                                      tell(&DownloadCallBack::Start, Files::Size(path));
                                  }});
    file->DownloadedSizeUpdateEvent.Add(
        {this, [=](long long size) { tell(&DownloadCallBack::Update, size); }});
    request->receiver = file;
    request->Send({this, [=, this](const Shared<WebRequest>& ended) {
                       file->Clean(); // whoever is told may try again at once
                       // With the entry erased before the loop, a Download of this path from a
                       // callback starts a new request instead of joining the ended one.
                       const auto waiting = underWay_[path].waiting;
                       underWay_.erase(path);
                       for (const auto& each : waiting)
                           if (ended->Succeeded())
                               each->Success(path, address, Files::Size(path));
                           else
                               each->Failure(path, address, ended->Error());
                   }});
}
