/*
 * Shows the camera's picture and looks for a code in its middle. PerFrame takes a still now and
 * then and hands it to a worker, whose answer comes back through a callback; the first text found
 * stops the search until Reset. Starting or stopping moves `run_` on, which makes answers from
 * before count for nothing. Photos use the same worker but pass by these flags.
 */
#include "social/codes/QRScanCamera.h"

#include "engine/base/Worker.h"
#include "engine/device/PhoneCamera.h"
#include "engine/image/QrCode.h"
#include "engine/ui/Picture.h"

DESCRIBE(QRScanCamera, Behaviour, FIELDS(previewImage))
DESCRIBE(QRDataDecoder, Behaviour)

// -- The camera --------------------------------------------------------------------------------------------------

bool QRScanCamera::StartWork() {
    // Made at the first start and kept through stops; Destroyed gets rid of it.
    if (!webcam)
        webcam = Create<engine::PhoneCamera>();
    bool isThere = webcam->Start();
    previewImage->SetTexture(webcam->Picture());
    return isThere;
}

void QRScanCamera::StopWork() {
    previewImage->SetTexture({});
    if (webcam)
        webcam->Stop();
}

bool QRScanCamera::isPlaying() const { return webcam && webcam->IsPlaying(); }
// Call it only while isPlaying() is true: before the first start there is no webcam.
engine::Image QRScanCamera::Middle() const { return webcam->Middle(); }
void QRScanCamera::Destroyed() { Destroy(webcam); }

// -- Reading -----------------------------------------------------------------------------------------------------

QRDataDecoder::QRDataDecoder() : reader_(std::make_unique<engine::Worker>()) {}
QRDataDecoder::~QRDataDecoder() = default;

static std::string TextIn(const engine::Image& picture) {
    return engine::ReadQrCode(picture).value_or("");
}

// An answer still on its way belongs to the old run and is dropped, so it can't end the new
// search.
void QRDataDecoder::Reset() {
    run_.Next();
    isLooking_ = true;
}

bool QRDataDecoder::StartWork() {
    Reset();
    return Get<QRScanCamera>()->StartWork();
}

void QRDataDecoder::StopWork() {
    run_.Next();
    isLooking_ = false;
    Get<QRScanCamera>()->StopWork();
}

void QRDataDecoder::DecodeByStaticPic(const engine::Image& picture,
                                      const Callback<std::string>& done) {
    // The worker gets a copy, as the caller's picture may be gone before it is read.
    reader_->Run([picture] { return TextIn(picture); }, done);
}

// Four times a second, and never two at once.
void QRDataDecoder::PerFrame() {
    constexpr int Pause = 15, SmallestSide = 100;
    auto camera = Get<QRScanCamera>();
    // The counter goes up on every frame, even when nothing is looked for, so the turns are frames
    // 0, 15, 30 and so on: four a second at 60 frames.
    if (framerate++ % Pause != 0 || !isLooking_ || isReading_ || !camera->isPlaying())
        return;
    auto middle = camera->Middle();
    if (middle.Width() < SmallestSide)
        return;
    isReading_ = true;
    auto read = [this, isWanted = run_.StillWanted()](const std::string& text) {
        // Cleared even for an answer nobody wants any more; otherwise no further still would be
        // taken.
        isReading_ = false;
        if (!text.empty() && isWanted())
            OnRead(text);
    };
    reader_->Run([middle = std::move(middle)] { return TextIn(middle); },
                 Callback<std::string>(this, read));
}

void QRDataDecoder::OnRead(const std::string& text) {
    // Before the callback, because that may call Reset to go on looking, and setting it afterwards
    // would undo this.
    isLooking_ = false;
    onQRScanFinished(text);
}
