// DownloadUtility: downloads a large file to its place on the device, going on where an earlier try broke
// off, and tells how far it is.
//
//   auto film = Create<DownloadCallBack>();
//   film->Success = {this, &Cinema::OnFilm};
//   DownloadUtility::Instance()->Download(path, address, film);
#pragma once

#include "core/Singleton.h"

// Each hears the file's full path and its address.
class DownloadCallBack final : public Record {
public:
    // With the bytes that are there.
    Callback<std::string, std::string, long long> Start, Update, Success;
    Callback<std::string, std::string, std::string> Failure; // with what went wrong
};

class DownloadUtility final : public CSingletion<DownloadUtility> {
    DESCRIBED(DownloadUtility)
    // Who wants a file that is on its way already waits for the same download.
    void Download(const std::string& path, const std::string& address,
                  const Shared<DownloadCallBack>& callBack);

private:
    struct UnderWay {
        std::vector<Shared<DownloadCallBack>> waiting;
        bool hasStarted = false;
    };
    Map<std::string, UnderWay> underWay_; // by path
};
