// The pictures that are shared with other apps: files of the device, or addresses.
#pragma once

struct PictureLocalContent final : Record {
    std::string path;

    void setPath(const std::string& value) { path = value; }
    const std::string& getPath() const { return path; }
};

struct PictureUrlContent final : Record {
    std::string url;

    void setUrl(const std::string& value) { url = value; }
    const std::string& getUrl() const { return url; }
};
