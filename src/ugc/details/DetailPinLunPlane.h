// DetailPinLunPlane: what people say about a scene, and the field to say something. More of it comes as one scrolls.
//
//   /Comments: {use: UI/SceneModule/SceneDetail/Comments} # in a page that scrolls
//   Comments->Show(sceneId);
#pragma once

namespace engine {
class Button;
class InputField;
class Label;
class ScrollView;
} // namespace engine
class CircleCommentList;
class CommentData;

class DetailPinLunPlane final : public Behaviour {
    DESCRIBED(DetailPinLunPlane)

    void Show(const std::string& sceneId); // asks for the first ones
    void FaSongClick();                    // says what was typed
    const std::string& SceneId() const { return sceneId_; }

    void Created() override;
    void FirstRun() override;

private:
    void OnScrolled(const Vector2&);
    bool CheckRequest(); // asks for more, if there are any
    void Ask();
    void AddPage(const Shared<CircleCommentList>& page);
    void AddPinLun(const Shared<CommentData>& comment);
    Ref<Node> AddCell(const Shared<CommentData>& comment);
    void ShowTotal();
    void ShowFaSongBtn(const std::string& text);

    // From the template.
    Ref<engine::Label> pinlunNum;
    Ref<Node> pinlunGrid, tips,
        pingLunItem; // the cells, what shows without any, and their template
    Ref<engine::InputField> tMP_InputField;
    Ref<engine::Button> fasongBtn;

    Ref<engine::ScrollView> page_; // that it scrolls with
    std::string sceneId_;
    List<std::string> shown_; // ids of comments
    int total = 0;
    int curPage = 1;
    bool asks_ = false;
};
