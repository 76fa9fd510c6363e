/*
 * Gives the labels their messages and moves each label one unit left per frame, however long the
 * frame took.
 */
#include "ui/older/UIScrollText.h"

#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(UIScrollText, Behaviour, FIELDS(TextList))

void UIScrollText::InitMsg(const std::vector<std::string>& msg) {
    if (msg.empty())
        return;
    // Three labels and the messages A and B show A, B, B.
    for (std::size_t i = 0; i < TextList.size(); ++i)
        TextList[i]->SetText(msg[std::min(i, msg.size() - 1)]);
}

void UIScrollText::PerFrame() {
    for (const auto& label : TextList) {
        engine::Rectangle& place = label->ThisNode().Rectangle();
        Vector2 position = place.AnchoredPosition() - Vector2{1, 0};
        if (position.x < -place.Width())
            position.x = ThisNode().Rectangle().Width();
        place.SetAnchoredPosition(position);
    }
}
