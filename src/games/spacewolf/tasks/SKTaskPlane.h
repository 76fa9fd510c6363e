// SKTaskPlane: shows the user's tasks on the ship, and a button over the place where one of them can be done.
#pragma once

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

class SKTaskPlane final : public Behaviour {
    DESCRIBED(SKTaskPlane)

    void SetActive(bool show);
    void HideAllContent();
    // Lines are 1 to 3; the progress is "(0/1)".
    void SetTaskNameAndPro(int index, const std::string& name, const std::string& progress);
    void ShowFindImag(bool show, int index, const std::string& picture); // of what one carries
    void ShowTaskJiantou(bool show, Vector3 position);
    void PickUpClick();

protected:
    void Created() override;

private:
    struct Line {
        Ref<Node> node;
        Ref<engine::Label> name, progress;
        Ref<engine::Picture> image;
        Ref<Node> tip; // to do
        Ref<engine::Button> button;
    };
    std::optional<Line> LineAt(int index) const;
    void Listen();

    // From the template.
    Ref<Node> tasknode, jiantou, taskjiantouobj;
    Ref<Node> lines; // the panel: without any there is none
    Ref<Node> text1node, text2node, text3node, tasktip1, tasktip2, tasktip3;
    Ref<engine::Label> taskname1, taskname2, taskname3, taskpro1, taskpro2, taskpro3;
    Ref<engine::Picture> taskimag1, taskimg2, taskimg3;
    Ref<engine::Button> taskBtn1, taskBtn2, taskBtn3;
};
