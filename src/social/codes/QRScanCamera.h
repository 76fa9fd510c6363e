// QRScanCamera: shows what the phone's camera sees, and QRDataDecoder on the same node reads the code in its middle.
#pragma once

#include "core/util/Latest.h"
#include "engine/image/Image.h"

namespace engine {
class PhoneCamera;
class Texture;
class TexturePicture;
class Worker;
} // namespace engine

class QRScanCamera final : public Behaviour {
    DESCRIBED(QRScanCamera)

    bool StartWork(); // false when there is no camera
    void StopWork();
    bool isPlaying() const;
    engine::Image Middle() const;

protected:
    void Destroyed() override;

private:
    Ref<engine::TexturePicture> previewImage;
    Ref<engine::PhoneCamera> webcam;
};

class QRDataDecoder final : public Behaviour {
    DESCRIBED(QRDataDecoder)
    QRDataDecoder();
    ~QRDataDecoder() override;

    bool StartWork(); // false when there is no camera
    void StopWork();
    void Reset(); // tells of the next code too
    // In a photo of the album; "" when there is none.
    void DecodeByStaticPic(const engine::Image& picture, const Callback<std::string>& done);

    Callback<std::string> onQRScanFinished; // once after each Reset

protected:
    void PerFrame() override;

private:
    void OnRead(const std::string& text);

    std::unique_ptr<engine::Worker> reader_;
    int framerate = 0;
    Latest run_{this};
    bool isLooking_ = false, isReading_ = false;
};
