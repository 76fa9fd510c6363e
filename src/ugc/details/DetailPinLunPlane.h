// DetailPinLunPlane: what people say about a scene, and the field to say something. More of it comes as one scrolls.
//
//   /Comments: {use: UI/SceneModule/SceneDetail/Comments} # in a page that scrolls, beside a node inputEndMask1
//   Comments->Show(sceneId);
#pragma once

#include "core/events/Watcher.h"
#include "core/util/Latest.h"
#include "social/feed/CommentData.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Button;
class Canvas;
class InputField;
class Label;
class ScrollView;
} // namespace engine
class DTEmojiSelectList;

class DetailPinLunPlane final : public Behaviour {
    DESCRIBED(DetailPinLunPlane)

    void Show(const std::string& sceneId); // asks for the first ones
    void FaSongClick();                    // says what was typed
    void BiaoQingClick(); // shows the emoji in place of the keyboard, or the other way round
    void OnInputEnd();    // the text stays
    const std::string& SceneId() const { return sceneId_; }

    // The user has, or it was refused: the scene, the comment, and one of SaidData::Votes.
    static constexpr Event<std::string, std::string, int> Voted{"SceneCommentVoted"};

    void Created() override;
    void FirstRun() override;
    void LateFrame() override;

private:
    void CheckRequest(); // asks for more, if there are any
    void Ask();
    void AddPage(const Shared<CircleCommentList>& page);
    void OnNoPage();
    void AddPinLun(const Shared<CommentData>& comment);
    void OnNotSaid();
    void TakeVote(const std::string& sceneId, const std::string& commentId, const int& vote);
    Ref<Node> AddCell(const Shared<CommentData>& comment);
    void ShowTotal();

    void ShowFaSongBtn(const std::string& text);
    void OnSelect();
    void SetEmojiSelectListActive(bool isshow);
    void OnInputStart();

    // From the template.
    Ref<engine::Label> pinlunNum;
    // The cells, what shows without any, and their template.
    Ref<Node> pinlunGrid, tips, pingLunItem;
    Ref<engine::InputField> tMP_InputField;
    Ref<engine::Button> fasongBtn;
    Ref<DTEmojiSelectList> dTEmojiSelectList;
    Ref<engine::Canvas> bar; // lies over the mask
    Ref<Node> room; // below all, so that the field can stand higher than the keyboard and the emoji

    Ref<engine::ScrollView> page_; // that it scrolls with
    Ref<Node> inputEndMask1;       // over all of it while one writes
    std::string sceneId_, sent_;
    ListPages<CommentData> comments_;
    std::vector<Ref<Node>> cells_;
    int total = 0;
    Latest opened_{this};
    bool asks_ = false;
};
