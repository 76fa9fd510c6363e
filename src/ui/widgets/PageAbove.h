// PageAbove: what plays on a page ends once another page lies over it. Behind a sheet or a question it goes on.
//
//   PageAbove::Watch(ThisNode(), {this, &VoiceCardPlayer::Stop}); // in Created
#pragma once

class PageAbove final : public Behaviour {
    DESCRIBED(PageAbove)

    static void Watch(Node& player, const Callback<>& stop);
    static bool Covers(Node& page);

protected:
    void Created() override;

private:
    void OnPageOpens(const Ref<Node>& page);
    void StopIfCovered();

    Callback<> stop_;
};
