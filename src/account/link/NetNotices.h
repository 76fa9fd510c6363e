// NetNotices: shows the user what the API and the network have to tell beside answers, and asks what to do when
// there is no answer. The start of the client makes it.
#pragma once

#include "core/Singleton.h"

class NetNotices final : public Singleton<NetNotices> {
    DESCRIBED(NetNotices)

    void Created() override;
    void GiveWay(); // closes its question, since the one about the lost link stands for both

private:
    void OnNetwork(bool isReachable);
    void AskWhatNow();
    void TryAgain();
    void Leave(); // gives up, and goes back to the page that has asked
    void Quit();

    Ref<Node> question_;
};
