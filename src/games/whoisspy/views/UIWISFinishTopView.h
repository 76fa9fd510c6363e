// UIWISFinishTopView: after the game both words, each with the people who had it.
#pragma once

#include "games/whoisspy/views/UIWISPanel.h"
#include "proto/undercover.pb.h"

namespace engine {
class Label;
}

class UIWISFinishTopView final : public UIWISPanel {
    DESCRIBED(UIWISFinishTopView)

    void Show(const std::string& title, const std::vector<Protos::UUser>& users);

private:
    Ref<engine::Label> Title, GoodWord, BadWord, BadNames; // from the template
    Ref<Node> GoodHeads, BadHeads, Head;
};
