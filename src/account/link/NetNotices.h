// NetNotices: shows the user what the API and the network have to tell beside answers, and asks what to do when
// there is no answer. The start of the client makes it.
#pragma once

#include "core/Singleton.h"

class NetNotices final : public Singleton<NetNotices> {
    DESCRIBED(NetNotices)

    void Created() override;
    void GiveWay(); // to the question about the lost link, which stands for this one, too

private:
    void OnNetwork(bool isReachable);
    void AskWhatNow();
    void TryAgain();
    void Leave(); // to the page that has asked
    void Quit();

    Ref<Node> question_;
};
