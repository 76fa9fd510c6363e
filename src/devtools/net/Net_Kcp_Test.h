// Net_Kcp_Test: connects to the developers' game server and logs what it says.
#pragma once

namespace Network {
class Session;
struct MessageInfo;
} // namespace Network

class Net_Kcp_Test final : public Behaviour {
    DESCRIBED(Net_Kcp_Test)

    void FirstRun() override;
    void Destroyed() override { DestroyNow(mSession); }

private:
    void SendHeart();
    Ref<Network::Session> mSession;
};
