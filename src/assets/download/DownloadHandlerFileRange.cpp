/*
 * Appends the body of a web answer to a file, asking only for the bytes after those it already
 * holds. The handler must be made before the request is sent, as its constructor sets the Range
 * header. OnLength then settles the sizes, OnData writes each block, and Clean closes the file.
 * CurFileSize follows the bytes in the file throughout.
 */
#include "assets/download/DownloadHandlerFileRange.h"

#include "engine/base/Numbers.h"
#include "engine/files/Files.h"

using engine::Files;

DownloadHandlerFileRange::DownloadHandlerFileRange(std::string path, engine::WebRequest& request)
    : Path(std::move(path)), webRequest(request), CurFileSize(std::max(0ll, Files::Size(Path))) {
    if (auto made = Files::MakeFolder(Path.substr(0, Path.rfind('/'))); !made)
        Log::Error(made.error());
    FileStream.open(Path, std::ios::binary | std::ios::app);
    request.SetHeader("Range", "bytes=" + ToText(CurFileSize) + "-");
}

constexpr int WholeFile = 200, PartOfIt = 206;

void DownloadHandlerFileRange::OnLength(long long length) {
    if (webRequest.Status() != WholeFile && webRequest.Status() != PartOfIt)
        return; // this is the length of an error's text
    // Some servers know no ranges.
    if (webRequest.Status() == WholeFile && CurFileSize > 0) {
        // The answer starts from byte 0 again, so the old bytes must go or the file would hold
        // them twice.
        FileStream.close();
        FileStream.open(Path, std::ios::binary | std::ios::trunc);
        CurFileSize = 0;
    }
    // For a part, the length is that of the rest: 300 bytes here and 700 to come make 1000. An
    // unknown length is negative and becomes 0.
    TotalFileSize = length < 0 ? 0 : length + CurFileSize;
    LastTime = Clock::SinceStart();
    LastDataSize = CurFileSize;
    StartDownloadEvent();
}

bool DownloadHandlerFileRange::OnData(std::string_view block) {
    bool isFile = webRequest.Status() == WholeFile || webRequest.Status() == PartOfIt;
    if (!isFile || !FileStream.write(block.data(), std::streamsize(block.size())).flush()) {
        Log::Warning(
            Format("{0} can't go on after {1} bytes: {2}", Path, CurFileSize, webRequest.Status()));
        Clean();
        return false;
    }
    CurFileSize += (long long)block.size();
    if (double time = Clock::SinceStart() - LastTime; time >= 1) {
        DownloadSpeed = double(CurFileSize - LastDataSize) / time;
        LastTime = Clock::SinceStart();
        LastDataSize = CurFileSize;
    }
    DownloadedSizeUpdateEvent(CurFileSize);
    return true;
}

void DownloadHandlerFileRange::Clean() {
    DownloadSpeed = 0;
    FileStream.close();
}

float DownloadHandlerFileRange::Speed() const {
    return float(std::trunc(DownloadSpeed / 1024 * 100) / 100);
}

float DownloadHandlerFileRange::DownloadProgress() const {
    return TotalFileSize > 0 ? float(double(CurFileSize) / double(TotalFileSize)) : 0;
}
