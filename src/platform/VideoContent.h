// VideoContent: a video that is shared with other apps.
#pragma once

struct VideoContent final : Record {
    std::string description;
    std::string videoPath; // a file of the device

    void setDescription(const std::string& value) { description = value; }
    void setVideoPath(const std::string& value) { videoPath = value; }
    const std::string& getDescription() const { return description; }
    const std::string& getVideoPath() const { return videoPath; }
};
