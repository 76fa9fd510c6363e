// GetAndroidPhoto: a button to take a photo, and a place to show one.
#pragma once

namespace engine {
class Picture;
}

class GetAndroidPhoto final : public Behaviour {
    DESCRIBED(GetAndroidPhoto)

    void OpenLibery(); // the phone's camera
    void GetPhoto(const std::string& path);
    void FileGetTex(const std::string& path);                              // shows a file
    Routine DownloadTexture(std::string url, Ref<engine::Picture> target); // the same, elsewhere

protected:
    void FirstRun() override;

private:
    Ref<engine::Picture> rawImage;
};
