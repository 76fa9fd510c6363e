// ContentFiles: what the content server has: the files of content/, and what users upload.
#pragma once

class ContentFiles {
public:
    // By the path of an address: "icon/heads/03.png", "config/1.0.74/table.json".
    static Result<std::string> Read(const std::string& path);
    // "rooms/catwalk.webp" for "rooms/catwalk", or nothing.
    static std::string PictureOf(const std::string& name);
};
