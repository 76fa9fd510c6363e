// DownloadHandlerFileRange: receives a large file straight into its place on the device, and goes on where an
// earlier try broke off.
//
//   auto request = WebRequest::Get(address);
//   auto film = Create<DownloadHandlerFileRange>(path, *request);
//   request->receiver = film;
//   co_await request->Send();
//
// Not in use yet: FileSize, DownloadProgress.
#pragma once

#include "engine/web/WebRequest.h"

#include <fstream>

class DownloadHandlerFileRange final : public engine::WebReceiver {
public:
    // Asks for what is missing in the file of that full path.
    DownloadHandlerFileRange(std::string path, engine::WebRequest& request);

    Listeners<> StartDownloadEvent;                 // the size is known
    Listeners<long long> DownloadedSizeUpdateEvent; // the bytes in the file now

    float Speed() const;                                 // kilobytes a second, with two digits
    long long FileSize() const { return TotalFileSize; } // of the whole; 0 until it is known
    float DownloadProgress() const;                      // 0 to 1, with what was there before

    void Clean(); // closes the file

    void OnLength(long long length) override;
    bool OnData(std::string_view block) override;
    void OnComplete() override { Clean(); }

private:
    std::string Path;
    std::ofstream FileStream;
    engine::WebRequest& webRequest; // holds this one, and alone calls it
    long long CurFileSize = 0, TotalFileSize = 0;
    double LastTime = 0;
    long long LastDataSize = 0;
    double DownloadSpeed = 0; // bytes a second
};
