// DetailPinLunPlane: what people say about a scene, at the end of its page, and the field to say something.
#pragma once

namespace engine {
class Button;
class InputField;
class Label;
} // namespace engine
class CircleCommentList;
class CommentData;

class DetailPinLunPlane final : public Behaviour {
    DESCRIBED(DetailPinLunPlane)

    void Show();         // asks for the first ones
    bool CheckRequest(); // asks for more, if there are any
    void FaSongClick();  // says what was typed

    void Created() override;

private:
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

    List<std::string> shown_; // ids of comments
    int total = 0;
    int curPage = 1;
    bool asks_ = false;
};
