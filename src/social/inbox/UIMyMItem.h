// UIMyMItem: a row of the inbox. A tap opens the chat or the list behind it, a long press the menu.
#pragma once

#include "engine/input/PointerEvent.h"
#include "engine/ui/Sprite.h"
#include "social/inbox/JsonMessageMineData.h"

namespace engine {
class Badge;
class Label;
class Picture;
} // namespace engine

class UIMyMItem final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UIMyMItem)
    using Row = Shared<JsonMessageMineList>;

    static std::string TitleOf(const JsonMessageMineList& row);
    static std::string TitleOfList(int kind); // of strangers, or of notices
    static void OpenList(int kind);

    void ShowJsonData(const Row& row);
    void OneClickBtnFun();
    void Btn_Icon(); // their page
    void OnLongPress(const engine::PointerEvent&) override;

private:
    void SetIcon();
    void SetKuang();
    void SetSub_type();

    Row row_;
    Ref<engine::Picture> Head, Frame, Thing;
    Ref<Node> Online, People, Muted, Pinned;
    Ref<engine::Label> Name, Last, Time;
    Ref<engine::Badge> New;
    std::vector<Ref<engine::Sprite>> Things; // of notices, in the order of their kinds
};
