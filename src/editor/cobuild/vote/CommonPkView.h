// CommonPkView: the page of a vote: two cards, of which one is tapped, three times.
#pragma once

#include "editor/cobuild/vote/PkList.h"
#include "ui/older/AddCanvasGroupBase.h"

class CommonMaster;
namespace AnimatorEditor {
class CommonPk;
}
namespace engine {
class Label;
}

class CommonPkView final : public AddCanvasGroupBase {
    DESCRIBED(CommonPkView)
    CommonPkView() : AddCanvasGroupBase({.mPrefabPath = "PK/CommonPk", .mCovers = Covers::Pages}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

    void Begin(const bool& hasList);
    void UpdataTip(const std::string& text); // "1/3"

    Ref<AnimatorEditor::CommonPk> trial; // a vote to try out; none for a real one

private:
    enum class Pair {
        Closed,  // its pictures aren't there yet, or it is over
        Open,    // for votes
        Refused, // one vote was: it is open for a last try
        Ending,  // the next one comes soon; the other card can still be tapped
    };

    void ShowPage(int page);
    Routine ShowPair();
    void OnClick(const Ref<CommonMaster>& chosen);
    void OnNotVoted(const Ref<CommonMaster>& chosen, const Json& refusal);
    void GoOn();
    Routine Next();
    void EndEvent();
    void OnAnswer(bool isSure);
    void GoOnToNextRoom();

    Ref<CommonMaster> firstUser, secondUser;
    Ref<engine::Label> tip;
    Ref<Node> pair_, waiting_;
    Pair state_ = Pair::Closed;
};
