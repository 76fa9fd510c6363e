// ChatColours: the colours in which one may say something to a room: white, and what the VIP levels bring. It
// stands at the top of the chat panel.
#pragma once

class MasterData;
struct CFG_vantor_VIP_Prerogative;

class ChatColours final : public Behaviour {
    DESCRIBED(ChatColours)

    void RefershDanmuColorItem(); // once more, with what the user may have now
    void DanmuColorSelect(const Shared<CFG_vantor_VIP_Prerogative>& entry);
    Colour Chosen() const;

protected:
    void Created() override;

private:
    void OnStanding(const bool& isOwn, const Shared<MasterData>&);

    Ref<Node> danmu, colour;                    // the bar, and the sample of a colour
    Shared<CFG_vantor_VIP_Prerogative> chosen_; // null: white
};
