// DateController: a wheel of entries that a finger turns; it comes to rest on one, which is larger, or on the one that
// was tapped.
// Positions count from the bottom entry, which is 0.
//
//   /Year: {use: UI/Common/Wheel, DateController: {mItemtype: _year}}
//
// Not in use yet: MoveToBefore.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {
class Label;
class ScrollView;
} // namespace engine

ENUM(ItemType, _year, _month, _day, _age, _location, reportRes)

class DateController final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(DateController)

    void MoveToPage(int targetIndex); // nothing happens when there is none
    void MoveToNext(int count);
    void MoveToBefore(int count);
    std::string GetVal() const; // of the entry that is larger now, as servers know it
    bool IsTurning() const { return mIsDrag; }
    static int PositionOf(int year);
    static int PositionOf(const std::string& country); // -1: there is none

    void OnPointerClick(const engine::PointerEvent& event) override;

    std::string LateMove; // the position to start with

protected:
    void FirstRun() override;
    void Enabled() override;
    void PerFrame() override;

private:
    std::vector<std::string> Entries() const; // from the top
    int StartPosition() const;
    int Count() const { return int(mTextList.size()); }
    int InMiddle() const; // the position that is there now
    void OnDragEnd(const engine::PointerEvent& event);
    Routine Settle(int frames);
    void Highlight(int position);

    ItemType mItemtype = ItemType::_year;
    Ref<Node> DateItem;     // the template of the entries
    bool hasPostfix = true; // years, months and days with their unit
    Ref<engine::ScrollView> Scroll;
    std::vector<std::string> entries_;         // from the top
    std::vector<Ref<engine::Label>> mTextList; // their labels
    std::vector<float> posList;                // where the scroll view is for each position
    int mCurIndex = 0;
    float mRectContentTargetPosition = 0;
    bool mIsDrag = false;
};
