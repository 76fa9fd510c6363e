/*
 * Shows a smoothed frame rate and the time a TCP connection takes to be answered. SetActive builds
 * the label and sends the first ping; from then on PerFrame reads it, sends the next and rewrites
 * the text.
 */
#include "player/FPS.h"

#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "net/socket/Networker.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FPS, Singleton<FPS>)

void FPS::SetActive() {
    if (fpstext)
        return;
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    fpstext = engine::BuildTemplate("UI/Debug/FPS", layer)->GetBelow<engine::Label>();
    SendPing();
}

// A connection that carries nothing: each end answers it at once.
void FPS::SendPing() {
    sinceSent_ = 0;
    ping.reset();
    // If connecting fails at once, ping stays empty and ReadPing tries again after the pause.
    if (auto sent = engine::TcpStream::Connect(AppSettings::Get("ping_server")))
        ping = std::move(*sent);
}

void FPS::ReadPing() {
    constexpr float Pause = 1, Longest = 5;
    sinceSent_ += Clock::RealFrameTime();
    if (ping && !ping->Update())
        ping.reset();
    if (ping && ping->IsConnected()) {
        // Networker gets the same value. A failed ping leaves the last measured time in place.
        delayTime = *Networker::ping = float(ping->RoundTrip() * 1000);
        ping.reset();
    }
    // Counted from the sending: an answer after 0.2 seconds still waits until 1 second has passed,
    // and a ping without an answer is replaced after 5.
    if (sinceSent_ > (ping ? Longest : Pause))
        SendPing();
}

void FPS::PerFrame() {
    if (!fpstext)
        return;
    ReadPing();
    // Moves a tenth of the way to the latest frame time. It starts at 0, so the rate reads too
    // high at first: with frames of 0.02 seconds about 500, then falling towards 50.
    _nextTime += (Clock::RealFrameTime() - _nextTime) * 0.1f;
    auto account = MainAccountData::Instance();
    fpstext->SetText(Format(
        "fps:{0}  ping:{1}{2}userid:{3}   {4}", _nextTime > 0 ? int(std::ceil(1 / _nextTime)) : 0,
        int(std::round(delayTime)), *LandScapeChange::isLandscape ? " " : "\n ",
        account ? std::string(account->userBase->user_id) : "", engine::Device::Name()));
}
