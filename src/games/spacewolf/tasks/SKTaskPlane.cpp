/*
 * Shows up to three task lines and a button that floats over a place in the scene. It keeps no
 * tasks of its own: what it shows arrives through SKmessages, and LineAt() turns a line number
 * into the widgets to fill. A click goes back to SKTaskCtr, which knows the place in use.
 */
#include "games/spacewolf/tasks/SKTaskPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "player/CameraController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(SKTaskPlane, Behaviour,
         FIELDS(tasknode, lines, jiantou, taskjiantouobj, text1node, text2node, text3node, tasktip1,
                tasktip2, tasktip3, taskname1, taskname2, taskname3, taskpro1, taskpro2, taskpro3,
                taskimag1, taskimg2, taskimg3, taskBtn1, taskBtn2, taskBtn3),
         METHODS(PickUpClick))

using M = SKmessages;

void SKTaskPlane::Created() {
    // Listens first, as the panel starts hidden and it takes a message to open it.
    Listen();
    jiantou->SetActive(false);
    SetActive(false);
}

void SKTaskPlane::Listen() {
    Hearing hears(this);
    hears(M::SKtasknameandpro, &SKTaskPlane::SetTaskNameAndPro);
    hears(M::SKshowtaskplane, &SKTaskPlane::SetActive);
    hears(M::SKhidetaskcontent, &SKTaskPlane::HideAllContent);
    hears(M::SKshowfindimg, &SKTaskPlane::ShowFindImag);
    hears(M::SKshowtaskpickupjiantou, &SKTaskPlane::ShowTaskJiantou);
}

std::optional<SKTaskPlane::Line> SKTaskPlane::LineAt(int index) const {
    switch (index) {
    case 1: return Line{text1node, taskname1, taskpro1, taskimag1, tasktip1, taskBtn1};
    case 2: return Line{text2node, taskname2, taskpro2, taskimg2, tasktip2, taskBtn2};
    case 3: return Line{text3node, taskname3, taskpro3, taskimg3, tasktip3, taskBtn3};
    // Any other number gives an empty result, which callers have to check before they touch a
    // widget.
    default: return {};
    }
}

// -- The list ---------------------------------------------------------------------------------------------------------

void SKTaskPlane::SetActive(bool show) { tasknode->SetActive(show); }

void SKTaskPlane::HideAllContent() {
    // Leaves tasknode alone; SetTaskNameAndPro() turns the panel and its own line on again, one
    // line at a time.
    lines->SetActive(false);
    for (const auto& node : {text1node, text2node, text3node})
        node->SetActive(false);
}

void SKTaskPlane::SetTaskNameAndPro(int index, const std::string& name,
                                    const std::string& progress) {
    SetActive(true);
    auto line = LineAt(index);
    if (!line)
        return;
    lines->SetActive(true);
    line->node->SetActive(true);
    ShowTranslated(line->name, name);
    line->progress->SetText(progress);
    // "(0/1)" becomes "0" and "1", so the line stays open; "(1/1)" gives two equal parts and is
    // done. The parts are compared as text, and a progress without exactly two of them counts as
    // not done.
    const auto counts =
        engine::Split(engine::Replace(engine::Replace(progress, "(", ""), ")", ""), "/");
    const bool isDone = counts.size() == 2 && counts[0] == counts[1];
    line->button->SetInteractable(!isDone);
    line->tip->SetActive(!isDone);
}

void SKTaskPlane::ShowFindImag(bool show, int index, const std::string& picture) {
    auto line = LineAt(index);
    if (!line)
        return;
    // An empty name hides the picture just as show = false does, so nothing is loaded for it.
    const bool hasPicture = show && !picture.empty();
    line->image->ThisNode().SetActive(hasPicture);
    if (hasPicture)
        PictureLoader::Show(line->image, picture, DownType::Texture);
}

// -- Where something can be done --------------------------------------------------------------------------------------

void SKTaskPlane::ShowTaskJiantou(bool show, Vector3 position) {
    auto camera = CameraController::GetInstance()->GetCamera();
    // A z of 0 or less means that the place is beside or behind the camera. Projected all the
    // same, it could put the button on the screen where there is nothing.
    const bool isSeen = show && camera && camera->WorldToViewport(position).z > 0;
    taskjiantouobj->SetActive(isSeen);
    if (isSeen)
        taskjiantouobj->SetLocalPosition(Vector3(ConstantUtils::CalWorldPositionToLocalRect(
            taskjiantouobj->Parent(), position, camera)));
}

void SKTaskPlane::PickUpClick() { SKTaskCtr::Instance()->SureTask(); }
