#include "assets/download/DownloadUtility.h"

#include "assets/download/DownloadHandlerFileRange.h"
#include "engine/files/Files.h"

DESCRIBE(DownloadUtility, CSingletion<DownloadUtility>)

using engine::Files;
using engine::WebRequest;

void DownloadUtility::Download(const std::string& path, const std::string& address,
                               const Shared<DownloadCallBack>& callBack) {
    auto request = WebRequest::Get(address);
    auto file = Create<DownloadHandlerFileRange>(path, *request);
    file->StartDownloadEvent.Add([=] { callBack->Start(path, address, Files::Size(path)); });
    file->DownloadedSizeUpdateEvent.Add(
        [=](long long size) { callBack->Update(path, address, size); });
    request->receiver = file;
    request->Send([=](const Shared<WebRequest>& ended) {
        if (ended->Succeeded())
            callBack->Success(path, address, Files::Size(path));
        else
            callBack->Failure(path, address, ended->Error());
    });
}
