// QRCodeScanController: finds somebody by the code on their card, through the phone's camera or in a photo of it.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class MasterData;
class QRDataDecoder;

class QRCodeScanView final : public brask::uikit::BaseView {
    DESCRIBED(QRCodeScanView)
    QRCodeScanView()
        : BaseView({.mPrefabPath = "QRCode/QRcodeScanView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void OnActive() override;

private:
    void Play(const Callback<>& failed = {});
    void Allow();
    void Stop();
    void Leave();
    void OnSeen(const std::string& text); // by the camera
    void OnCode(const std::string& text);
    void OnUser(const Shared<MasterData>& user);
    static void ClosePagesBefore();
    void FromAlbum();
    void OnPhoto(const std::string& path);

    Ref<QRDataDecoder> e_qrController;
    std::string refused_; // the last code that was nobody's
    double askAgain_ = 0; // for the same
};

class QRCodeScanController final : public brask::uikit::BaseController {
    DESCRIBED(QRCodeScanController)

    static Ref<QRCodeScanController> Instance() { return instance; }

    void Init() override;
    void Open();
    void Close();

private:
    Ref<QRCodeScanView> qRCodeScanView;
    static inline Ref<QRCodeScanController> instance;
};
